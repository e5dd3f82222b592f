using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Story;

namespace Lanelight.Home;

/// <summary>The strip above a page that names the song which is about to be played, and its level.</summary>
public sealed class SongPlate : Component
{
    readonly UITextureLoader jacket = LoadedPicture("Jacket", 64, 64);
    readonly Label musicTitleLabel = Label("Title", Type.Heading).ToTheRight();
    readonly Label bandLabel = Label("Band", Type.Strong.Sized(17)).ToTheRight();
    readonly MusicLevelController musicLevelController = MusicLevelController.Template();
    readonly Sprite difficultySprite = Picture("Difficulty", "button_difficulty_easy_on");

    /// <summary>1286 by 84. The title begins at -540, the difficulty at 236.</summary>
    public static SongPlate Template(float titleWidth = 640)
    {
        var plate = new SongPlate();
        return Group("Song",
            Plate("Plate", 1286, 84),
            StoryTemplates.Framed(plate.jacket.Texture).At(-591, 0),
            plate.musicTitleLabel.Within(titleWidth).At(-540, 13),
            plate.bandLabel.At(-540, -18),
            plate.difficultySprite.At(306, 0),
            plate.musicLevelController.At(400, 0)).Put(plate);
    }

    public void Show(MusicData song, DifficultyType difficulty)
    {
        musicTitleLabel.Text = song.Title;
        bandLabel.ShowBandOf(song);
        jacket.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        ShowLevel(song, difficulty);
    }

    public void ShowLevel(MusicData song, DifficultyType difficulty)
    {
        musicLevelController.SetMusicLevel(MasterMusicUtil.GetMusicDifficultyList(song.MusicId), difficulty);
        difficultySprite.ImageName = MasterMusicUtil.GetDifficultySpriteName(MasterMusicUtil.ConvertToString(difficulty));
    }
}
