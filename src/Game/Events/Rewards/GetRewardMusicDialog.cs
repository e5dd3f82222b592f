/*
 * Announces one song with its jacket and a line of text. Template builds the window, and
 * SetupRewards looks the song up by its id and fills both.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Events;

/// <summary>Shows a song that the player has been given.</summary>
public sealed class GetRewardMusicDialog : RewardDialog, ITemplate, IRewardNotice<uint>
{
    public required UITextureLoader JacketLoader { get; init; }

    public static new SceneObject Template()
    {
        var jacket = LoadedPicture("Jacket", 176, 176);
        var text = Label("Text", Type.Body).Within(540, 2);
        var contents = Group("Contents",
            Rays("Rays", 280).At(0, 36),
            Framed(jacket.Texture).At(0, 36),
            text.At(0, -100));
        return Window(new GetRewardMusicDialog { JacketLoader = jacket, ContentsText = text },
            DialogSize.M, "word_reward", contents, "dialog_button_ok");
    }

    public void SetupRewards(uint musicId)
    {
        // An unknown id is logged and leaves the jacket and the text unfilled, but does not throw.
        if (MasterMusicUtil.GetMusicData(musicId) is not { } song)
        {
            Log.Error($"[SetupRewards] music data not exist > music id : {musicId}");
            return;
        }
        JacketLoader.Load(MasterMusicUtil.GetJacketAssetBundleName(musicId), MasterMusicUtil.JACKET_THUMB_NAME);
        // Template sets ContentsText, so it is not null for a dialog built there.
        ContentsText!.Text = Word("dialog_rewardMusic_message", song.Title);
    }
}
