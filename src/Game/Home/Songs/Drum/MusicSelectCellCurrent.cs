/*
 * Shows the centred song with more detail than a row: its description, the range of its levels and
 * six bars that follow the music. SetupForMulti fills these after the base has done its part, and
 * stores the chorus cue. OnUpdate compares that cue with the music now playing, so the bars sink
 * to their lowest height when something else is heard.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Home;

/// <summary>The large cell in the middle of the song drum. Its bars dance while the song's chorus plays.</summary>
public sealed class MusicSelectCellCurrent : MusicSelectCell
{
    const float LowestBar = 6, HighestBar = 30;

    readonly Label quoteSourceLabel = Label("Description", Type.Caption.Sized(15)).ToTheRight().Within(298).At(-114, -37);
    readonly Label minLevelLabel = Label("MinLevel", Type.Strong.Sized(16).In(Palette.Ink2)).ToTheLeft();
    readonly Label maxLevelLabel = Label("MaxLevel", Type.Strong.Sized(16).In(Palette.Ink2)).ToTheRight();
    /// <summary>
    /// Bars 6 wide stand 10 apart, which leaves gaps of 4.
    /// </summary>
    readonly Image[] bars = [.. Enumerable.Range(0, 6).Select(i => Fill("Bar", Palette.Pink, 6, LowestBar).At(i * 10, 0))];
    string chorus = "";

    public Sprite BackgroundSprite { get; } = Picture("Background", "song_row_current", 664, 134);

    public static new SceneObject Template()
    {
        var (mark, level) = (Picture("Clear", "icon_clear").At(222, -28), LevelBadge.Template().At(278, -28));
        mark.Object.Sized(0.8f);
        level.Object.Sized(1.25f);
        var cell = new MusicSelectCellCurrent
        {
            JacketLoader = SongArt.LeaningJacket("song_window_current", 148, 108).At(-206, 0),
            MusicTitleLabel = Label("Title", Type.Page.Sized(29)).ToTheRight().Within(352).At(-126, 32),
            BandNameLabel = Label("Band", Type.Strong.Sized(18)).ToTheRight().Within(140).At(-34, -6),
            SingleModeObject = Group("SingleMode", mark, level),
            ClearSprite = mark,
            Level = level,
            LockObject = Lock(60).At(-206, 0),
        };
        cell.Tag.At(-82, -6);
        // With the pivot on an edge, a change of height moves one end of the bar and not both.
        foreach (var bar in cell.bars)
            bar.Pivot = new(0.5f, 0);
        var levels = Group("Levels",
            Label("Name", Type.Strong.Sized(13).In(Palette.Ink3), Word("musicSelect_levelShort")).ToTheLeft().At(-22, -1),
            cell.minLevelLabel.At(-5, 0),
            Fill("Dash", Palette.Ink3, 6, 2),
            cell.maxLevelLabel.At(5, 0));
        return cell.Assemble(cell.BackgroundSprite, cell.quoteSourceLabel, levels.At(154, -6),
            Group("Bars", [.. cell.bars.Select(bar => bar.Object)]).At(240, 16));
    }

    public override void SetupForMulti(MusicData song)
    {
        base.SetupForMulti(song);
        (quoteSourceLabel.Text, chorus) = (song.Description, song.BgmChorousId);
        // Levels 5, 12 and 26 give 5 and 26. Without any difficulty, lowest stays at its huge
        // start value, and the Min below turns both labels to 0.
        var (lowest, highest) = (uint.MaxValue, 0u);
        foreach (var difficulty in song.GetDifficultyTypeList())
            (lowest, highest) = (Math.Min(lowest, song.GetPlayLevel(difficulty)), Math.Max(highest, song.GetPlayLevel(difficulty)));
        (minLevelLabel.Text, maxLevelLabel.Text) = ($"{Math.Min(lowest, highest)}", $"{highest}");
    }

    /// <summary>
    /// Changes only the image, so the scale of 0.8 from Template isn't overwritten as the base
    /// method would do.
    /// </summary>
    protected override void setClearMark(PlayResultType result) => ClearSprite.ImageName = MarkName(result, "icon_notclear_active");

    protected override void OnUpdate()
    {
        var sound = SoundManager.Instance;
        var level = sound.CurrentPlayingBGMName == chorus && sound.CurrentBGMResource is { } music ? music.source.Level : 0;
        // The root lifts quiet passages: a level of 0.04 gives 0.4, and from 0.25 upwards it is 1.
        var loudness = Math.Min(1, 2 * MathF.Sqrt(level));
        for (var i = 0; i < bars.Length; i++)
        {
            // Swings between 0.2 and 1. The bars' speeds are 7, 12, 11, 10, 9 and 8, and i also
            // shifts the phase, so they don't move in step.
            var swing = 0.6f + 0.4f * (float)Math.Sin(Time.RealTime * (7 + i * 5 % 6) + i);
            // Covers 35% of the remaining way at each update, which smooths jumps in loudness.
            bars[i].Height = Between.At(bars[i].Height, Between.At(LowestBar, HighestBar, loudness * swing), 0.35f);
        }
    }
}
