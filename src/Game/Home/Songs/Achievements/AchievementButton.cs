using System.Collections;

namespace Lanelight.Home;

/// <summary>One goal of a song: what it asks, its reward, and a mark once it is reached.</summary>
public sealed class AchievementButton : Component
{
    const float Width = 164, Height = 120, EffectTime = 0.5f;

    readonly Sprite achievementMarkObj = Picture("Mark", "achievement_mark", 40, 40).At(Width / 2 - 22, -19).Hidden();

    public required VaskUIButton Button { get; init; }

    readonly Label notes = Label("Notes", Type.Strong.Sized(18).In(Palette.Ink2)).Within(44).At(54, 38);

    public required SceneObject Sign { get; init; }

    public SceneObject RewardRoot { get; } = Group("Reward").At(0, -19).Sized(1.12f);

    /// <summary>The object is named after the type of its achievement.</summary>
    public static AchievementButton Template(string type, SceneObject sign)
    {
        var pressed = Picture("Pressed", "tray_chosen", Width, Height).Hidden();
        var button = new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 };
        var made = new AchievementButton { Sign = sign.At(0, 38), Button = button };
        return Picture(type, "tray", Width, Height).Object
            .AddChildren(pressed, sign, made.notes, made.RewardRoot, made.achievementMarkObj)
            .Add(new BoxCollider()).Add(made.Button).Put(made);
    }

    public void Init()
    {
        SetMarkDeactivate();
        Button.OnClickEvent = null;
        RewardRoot.DestroyChildrenNow();
    }

    /// <summary>Says beside the sign how many notes a combo takes.</summary>
    public void ShowNotes(uint count)
    {
        Sign.X = -23;
        notes.Text = $"{count}";
    }

    /// <summary>With animation it is stamped on, and a ring spreads from it.</summary>
    public void SetMarkActive(bool isAnimation)
    {
        achievementMarkObj.Object.Active = true;
        if (isAnimation)
            achievementMarkObj.Object.Sized(1.5f).ScaleTo(1, EffectTime, Ease.QuintIn).Then(() => StartRoutine(Spread()));
    }

    public void SetMarkDeactivate() => achievementMarkObj.Hidden();

    IEnumerator Spread()
    {
        yield return null;
        var ring = Picture("Ring", achievementMarkObj.ImageName, 40, 40).Tinted(Color.White.WithAlpha(0.5f)).Object;
        achievementMarkObj.Object.AddChild(ring.SetLayerBelow(Object.Layer));
        ring.FadeTo(0, EffectTime, Ease.Linear);
        ring.ScaleTo(1.75f, EffectTime, Ease.CircOut).Then(ring.Destroy);
    }
}
