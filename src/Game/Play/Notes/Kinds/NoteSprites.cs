namespace Lanelight.Play;

/// <summary>A skin's pictures by what they show and, where they lean with the floor, by lane. Looking one up costs nothing.</summary>
public sealed class NoteSprites
{
    public const string Normal = "note_normal";
    public const string OffBeat = "note_normal_16";
    public const string Long = "note_long";
    public const string LongFlash = "note_long_flash";
    public const string Flick = "note_flick";
    public const string Skill = "note_skill";
    public const string SlideAmong = "note_slide_among";
    public const string FlickTop = "note_flick_top";

    readonly Dictionary<string, SpriteImage?[]> images = [];

    public NoteSprites(SpriteAtlas atlas)
    {
        foreach (var key in (string[])[Normal, OffBeat, Long, LongFlash, Flick, Skill, SlideAmong])
            images[key] = [.. Enumerable.Range(0, BMSDefine.GameButtonCount).Select(lane => atlas[$"{key}_{lane}"])];
        FlickArrow = atlas[FlickTop];
    }

    public SpriteImage? FlickArrow { get; }

    public SpriteImage? Find(string key, ButtonType lane) => images[key][(int)lane];
}
