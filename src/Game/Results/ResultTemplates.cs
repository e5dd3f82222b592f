using System.Numerics;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Play;

namespace Lanelight.Results;

/// <summary>What the screens after a play have in common.</summary>
public static class ResultTemplates
{
    /// <summary>The middle and the width of the plates at the right side of a result.</summary>
    public const float SheetX = 399, SheetWidth = 472;

    /// <summary>A picture of the play's own atlases: "PlayAtlas", "RankAtlas", "ResultAtlas".</summary>
    public static Sprite PlayPicture(string name, string atlas, string image, float scale = 1)
    {
        var sprite = Group(name).Put(new Sprite { Atlas = PlayArt.Atlas($"Atlas/Play/{atlas}"), ImageName = image }).AtNaturalSize();
        sprite.Size *= scale;
        return sprite;
    }

    /// <summary>Parts that are placed as at 16:9 and keep their distance from the lower edge in a higher window.</summary>
    public static SceneObject OnFloor(string name, params SceneObject[] parts) =>
        Group(name, Group("Parts", parts).At(0, ScreenManager.ACTIVE_HEIGHT_16_9 / 2))
            .Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Bottom });

    /// <summary>The button that leads on, at the same place on every screen.</summary>
    public static VaskUIButton NextButton() => PopButton("Next", Look.Primary, "result_nextButton", 525);

    /// <summary>A hidden button at the lower edge, which pops up whenever it is switched on.</summary>
    public static VaskUIButton PopButton(string name, Look look, string key, float x)
    {
        var button = Button(name, look, Word(key), 220, 64).At(x, -323).Hidden();
        var pop = new Clip("pop", 0.2f).Scale("", (0, 0.6f), (0.2f, 1, Ease.BackOut));
        button.Object.Add(new Animator { Controller = new AnimatorController(pop) });
        return button;
    }

    /// <summary>A pink label with a white rim, for good news.</summary>
    public static SceneObject Tag(string name, Phrase words, float width = 108) => Group(name,
        Picture("Rim", "leaning_small", width + 7, 32),
        Picture("Face", "leaning_small", width, 26).Tinted(Palette.Pink),
        Label("Text", Type.Strong.Sized(15).In(Palette.Paper), words.Text).Within(width - 20));

    /// <summary>A difficulty's plate with its word; <see cref="ShowDifficulty"/> colours both.</summary>
    public static Sprite DifficultyPlate(Label word)
    {
        (word.Effect, word.EffectDistance) = (TextEffect.Outline, 1);
        var rim = Picture("Difficulty", "leaning_small", 104, 26);
        rim.Object.AddChildren(Picture("Face", "leaning_small", 101, 23), word);
        return rim;
    }

    /// <summary>The face has the colour that the difficulty has everywhere; only the rim shines brighter.</summary>
    public static void ShowDifficulty(Sprite plate, Label word, DifficultyType difficulty)
    {
        plate.Color = DifficultyManager.GetDifficultyColor(difficulty);
        plate.Object.Child("Face")!.Get<Sprite>()!.Color = Palette.OfDifficulty($"{difficulty}");
        (word.EffectColor, word.Text) = (DifficultyManager.GetDifficultyBorderColor(difficulty), DifficultyManager.GetDifficultyWord(difficulty));
    }

    /// <summary>Pops up the child "Tag".</summary>
    public static Clip TagPop(string state) => new Clip(state, 0.3f).Scale("Tag", (0, 0), (0.3f, 1, Ease.BackOut));

    /// <summary>For a number that is filled with zeros. It is white, since the colour marks in its text tint it.</summary>
    public static Label Digits(string name, float size) => Label(name, Type.Page.Sized(size).In(Palette.Paper));

    /// <summary>Experience gained: "+ 1,240".</summary>
    public static LabelNumber Gain(string name, Color color) => Number(name, Type.Strong.Sized(19).In(color), "+ #,##0");

    /// <summary>Experience still needed; it ends at its place.</summary>
    public static LabelNumber Rest(string name)
    {
        var rest = Number(name, Type.Strong.Sized(16).In(Palette.Ink2));
        rest.Label.ToTheLeft();
        return rest;
    }

    /// <summary>What a climb still lacks for its next level after the word for it; at the cap, "MAX" on the full gauge.</summary>
    public static void ShowRest(ExpClimb climb, Label word, LabelNumber rest)
    {
        word.Enabled = !climb.IsCapped;
        if (!climb.IsCapped)
        {
            rest.SetNumber(climb.Rest);
            return;
        }
        rest.ShowMax();
        rest.Label.Pivot = new(0.5f);
        rest.Object.Position = climb.Gauge.Position;
    }

    public static void ShowMax(this LabelNumber number)
    {
        SceneObjectUtility.ChangeLabelEffect(number.Label, TextEffect.Outline, Color.White, ColorUtility.GetVaskBlack(), 1.5f);
        number.Label.Text = Word("word_max");
    }

    /// <summary>Switches an animator on and plays a state from its start.</summary>
    public static void Start(this Animator animator, string state)
    {
        animator.Enabled = true;
        animator.Play(state);
    }

    /// <summary>Lets a part that has a panel fade in while it comes to its place from an offset.</summary>
    public static Clip Enter(this Clip clip, string path, Vector2 place, Vector2 offset, float seconds = 0.3f) => clip
        .Move(path, (0, place + offset), (seconds, place, Ease.CubicOut))
        .Fade(path, (0, 0), (seconds * 0.6f, 1));
}
