/*
 * Builds the scene objects that NoteManager's pools hand out: heads, ends, bodies and sync lines.
 * The atlas and the two line textures are fetched once per instance and shared by what it makes.
 * Each factory method creates a component with its drawables, and Put joins them into one object
 * under the parent and switches it off. What a pool receives is therefore complete but inactive,
 * and has to be activated by its user.
 */
using System.Numerics;

namespace Lanelight.Play;

/// <summary>Builds the notes' objects in a skin. They sleep at the origin of the manager's object.</summary>
sealed class NoteTemplates(SceneObject parent, int skin)
{
    /// <summary>What lies over what: later ones lie in front.</summary>
    const int BodyOrder = 60, SyncLineOrder = 66, NoteOrder = 70;

    readonly NoteSprites sprites = new(PlayArt.Atlas($"{SkinPath(skin)}RhythmGameSprites"));
    readonly Texture longNoteTexture = PlayArt.Picture($"{SkinPath(skin)}longNoteLine").Texture;
    readonly Texture syncLineTexture = PlayArt.Picture($"{SkinPath(skin)}simultaneous_line").Texture;

    public NoteSprites Sprites => sprites;

    /// <summary>
    /// Pads the number to two digits, so skin 3 gives "Images/BMS/Skin03/".
    /// </summary>
    public static string SkinPath(int skin) => $"Images/BMS/Skin{skin:00}/";

    /// <summary>A plain note of a skin, as a picture of its own for the menus.</summary>
    public static SpriteImage SampleOf(int skin) => PlayArt.Picture($"{SkinPath(skin)}Sprites/note_normal_3");

    public NoteNormal Normal(string name) => Put(name, new NoteNormal { CachedSprite_ = Head() });

    public NoteFlick Flick(string name) => Put(name, new NoteFlick { CachedSprite_ = Head(), FlickIcon = FlickIcon() });

    public NoteLong Long(string name)
    {
        var effects = new HoldEffects { Flash = Flash() };
        var note = Put(name, new NoteLong { CachedSprite_ = Head(), Effects = effects }, effects.Flash);
        // Added after Put, which takes a single component. It has to sit on the note's own object,
        // because NoteManager looks it up there with Get to fade the held sound.
        note.Object.Add(effects);
        // The flash has a switch of its own, so waking the note doesn't by itself set it blinking.
        effects.Flash.Object.Active = false;
        return note;
    }

    public NoteSlide Slide(string name)
    {
        var effects = new HoldEffects { Flash = Flash() };
        var keep = LaneTemplates.Effect("tapKeep", "tap_hold", loops: true);
        var note = Put(name, new NoteSlide { CachedSprite_ = Head(), Effects = effects, KeepEffect = keep }, effects.Flash, keep);
        note.Object.Add(effects);
        effects.Flash.Object.Active = false;
        return note;
    }

    public NoteAfterNormal LongEnd(string name) => Put(name, new NoteAfterNormal { CachedSprite_ = Head() });

    public NoteAfterNormal FlickEnd(string name) => Put(name, new NoteFlickAfter { CachedSprite_ = Head(), FlickIcon = FlickIcon() });

    public NoteSlideAfter SlideNote(string name) => Put(name, new NoteSlideAfter { CachedSprite_ = Head(), FlickIcon = FlickIcon() });

    public NoteMesh Body(string name)
    {
        // The row count must match the loop in NoteMesh.ExecUpdate, which writes two points and
        // one alpha for each of these rows.
        var strip = new StripMesh(NoteMesh.Rows) { Texture = longNoteTexture, Order = BodyOrder };
        return Put(name, strip, new NoteMesh { Mesh = strip });
    }

    public NoteSyncLine SyncLine(string name)
    {
        var line = new Line { Texture = syncLineTexture, Order = SyncLineOrder };
        return Put(name, line, new NoteSyncLine { LineRenderer = line });
    }

    /// <summary>
    /// A flick icon becomes the first child, so it must already be set in the note's initializer
    /// when this runs.
    /// </summary>
    T Put<T>(string name, T note, params SceneObject[] children) where T : NoteBase =>
        Put(name, note.CachedSprite_, note, note.FlickIcon is { } icon ? [icon, .. children] : children);

    /// <summary>All of it wakes here, so that nothing is left to do when it is first seen.</summary>
    T Put<T>(string name, Drawable picture, T part, params SceneObject[] children) where T : Component
    {
        var made = new SceneObject(name, picture, part).AddChildren(children);
        made.SetParent(parent);
        made.Active = false;
        return part;
    }

    static SpriteRenderer Head() => new() { Order = NoteOrder, UnitSize = PlayField.Unit };

    /// <summary>The arrow that hops above a flick.</summary>
    SpriteRenderer FlickIcon()
    {
        // The arrow swings between 44 and 44 + 12 = 56 units: up by 0.2 seconds, back by 0.4. It
        // ends where it began, so the loop shows no jump.
        const float Rest = 44 * PlayField.Unit, Hop = 12 * PlayField.Unit;
        var arrow = new SpriteRenderer { Image = sprites.FlickArrow, Order = NoteOrder, UnitSize = PlayField.Unit };
        arrow.Pivot = new Vector2(0.5f, 40 / 96f);
        // The new object needs no variable, since the renderer that is returned leads to it
        // through its Object property.
        _ = new SceneObject("FlickIcon", arrow, new Animator
        {
            Controller = new AnimatorController(new Clip("FlickNoteIcon", 0.4f, loops: true)
                .Move("", (0, new Vector2(0, Rest)), (0.2f, new Vector2(0, Rest + Hop), Ease.QuadInOut),
                    (0.4f, new Vector2(0, Rest), Ease.QuadInOut))),
        }).At(0, Rest, -0.01f);
        return arrow;
    }

    /// <summary>Blinks over a held head.</summary>
    static SpriteRenderer Flash()
    {
        // It shares the head's order, so the small depth offset below sets the two apart. Being
        // additive, it adds nothing at alpha 0, where each round of 0.25 seconds starts and ends;
        // it peaks at 0.125.
        var flash = new SpriteRenderer { Order = NoteOrder, UnitSize = PlayField.Unit, Blend = Blend.Additive };
        _ = new SceneObject("Flash", flash, new Animator
        {
            Controller = new AnimatorController(new Clip("LongNoteFlash", 0.25f, loops: true).Fade("", (0, 0), (0.125f, 1), (0.25f, 0))),
        }).At(0, 0, -0.005f);
        return flash;
    }
}
