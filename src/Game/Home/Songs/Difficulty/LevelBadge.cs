using Lanelight.Client;

namespace Lanelight.Home;

/// <summary>A chart's level on a small plate in its difficulty's colour.</summary>
public sealed class LevelBadge : Component
{
    readonly Sprite plate = SongArt.LeaningBack(Picture("Plate", "level_easy"));
    readonly Label number = Label("Number", Type.Strong.Sized(22).In(Palette.Paper));

    public static LevelBadge Template()
    {
        var badge = new LevelBadge();
        return Group("Level", badge.plate, badge.number).Put(badge);
    }

    /// <summary>A dash for a chart that the song lacks.</summary>
    public static string TextOf(MusicData song, DifficultyType difficulty) =>
        song.Has(difficulty) ? $"{song.GetPlayLevel(difficulty)}" : "-";

    public void Show(MusicData song, DifficultyType difficulty) =>
        (plate.ImageName, number.Text) = ($"level_{difficulty}", TextOf(song, difficulty));
}
