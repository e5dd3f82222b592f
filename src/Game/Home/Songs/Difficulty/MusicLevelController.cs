using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>A chart's level as a number and a row of stars: a big one for every five, small ones for the rest.</summary>
public sealed class MusicLevelController : Component
{
    const uint BIG_ICON_PLAY_LEVEL = 5;
    const float ICON_DISTANCE = 2, PLAY_LEVEL_ICON_BIG_OFFSET_X = 7, PLAY_LEVEL_ICON_SMALL_OFFSET_X = 2;
    const float BigIcon = 24, SmallIcon = 13;

    public required Label PlayLevelLabel { get; init; }

    public required SceneObject PlayLevelIconRoot { get; init; }

    /// <summary>It runs from its place to the right: 30 high and, at level 29, 220 wide.</summary>
    public static MusicLevelController Template(Color? ink = null)
    {
        var level = new MusicLevelController
        {
            PlayLevelLabel = Label("Level", Type.Heading.In(ink ?? Palette.Ink)).At(46, 0),
            PlayLevelIconRoot = Group("Icons").At(73, -11),
        };
        var name = Label("Name", Type.Strong.Sized(17).In(ink ?? Palette.Ink2), Word("musicSelect_levelShort")).ToTheRight().At(0, -3);
        return Group("MusicLevel", name, level.PlayLevelLabel, level.PlayLevelIconRoot).Put(level);
    }

    /// <summary>Level 0 for a difficulty that isn't among the charts.</summary>
    public void SetMusicLevel(IEnumerable<MasterMusicDifficultyGetResponse> charts, DifficultyType difficulty) =>
        SetMusicLevel(charts.FirstOrDefault(chart => chart.difficulty == difficulty.ToString())?.playLevel ?? 0);

    public void SetMusicLevel(uint playLevel)
    {
        PlayLevelIconRoot.DestroyChildrenNow();
        PlayLevelLabel.Text = $"{playLevel}";
        var x = 0f;
        for (var i = 0; i < playLevel / BIG_ICON_PLAY_LEVEL; i++)
            x = AddIcon(x, BigIcon) - PLAY_LEVEL_ICON_BIG_OFFSET_X;
        for (var i = 0; i < playLevel % BIG_ICON_PLAY_LEVEL; i++)
            x = AddIcon(x, SmallIcon) - PLAY_LEVEL_ICON_SMALL_OFFSET_X;
    }

    /// <summary>Returns where the next icon would begin.</summary>
    float AddIcon(float left, float size)
    {
        WidgetUtil.InstantiateTemplate(() => Picture("Icon", "level_icon", size, size), PlayLevelIconRoot, "PlayLevelIcon")
            .At(left + size / 2, size / 2);
        return left + size + ICON_DISTANCE;
    }
}
