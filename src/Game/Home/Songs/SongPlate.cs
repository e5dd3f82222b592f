using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Home;

/// <summary>The dark strip in the header's row that names the song which is about to be played, and its level.</summary>
public sealed class SongPlate : Component
{
    readonly UITextureLoader jacket = LoadedPicture("Jacket", 88, 88);
    readonly Label musicTitleLabel = Label("Title", Type.Strong.In(Palette.Paper)).ToTheRight().Within(280);
    readonly MusicLevelController musicLevelController = MusicLevelController.Template(Palette.Paper);
    readonly Sprite difficultySprite = Picture("Difficulty", "button_difficulty_easy_on");

    /// <summary>372 wide, at <paramref name="x"/> between the header's title and its buttons.</summary>
    public static SongPlate Template(float x = -116)
    {
        var plate = new SongPlate();
        return Group("Song",
            Picture("Plate", "tray", 372, 68).Tinted(Palette.Night.WithAlpha(0.72f)),
            Framed(plate.jacket.Texture).At(-150, 0).Sized(0.55f),
            plate.musicTitleLabel.At(-110, 15),
            plate.difficultySprite.At(-64, -15).Object.Sized(0.66f),
            plate.musicLevelController.At(-8, -14).Object.Sized(0.78f)).At(x, 329).KeepsTop().Put(plate);
    }

    public void Show(MusicData song, DifficultyType difficulty)
    {
        musicTitleLabel.Text = song.Title;
        jacket.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        ShowLevel(song, difficulty);
    }

    public void ShowLevel(MusicData song, DifficultyType difficulty)
    {
        musicLevelController.SetMusicLevel(MasterMusicUtil.GetMusicDifficultyList(song.MusicId), difficulty);
        difficultySprite.ImageName = MasterMusicUtil.GetDifficultySpriteName(MasterMusicUtil.ConvertToString(difficulty));
    }
}
