using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Offers to go on from where the life ran out, and shows how far that is and what it leaves of the player's stars.</summary>
public sealed class RhythmGameContinueDialog : SelectableCommonDialog, ITemplate
{
    static readonly DialogSize Size = new(640, 550);

    public static long Stars => UserDataManager.Instance?.UserInfo?.Stars ?? 0;

    /// <summary>Where the song is shown.</summary>
    public required SceneObject SongPlace { get; init; }

    public required Label BeforeLabel { get; init; }

    public required Label AfterLabel { get; init; }

    /// <summary>Fingers that still beat on the lanes when the window comes shall neither pay nor give up.</summary>
    protected override float SecondsToLetGo => 0.6f;

    public static new SceneObject Template()
    {
        var message = Label("Text", Type.Body, Word("dialog_rhythmgameGameOver_message", GameDefine.CONTINUE_STAR)).Within(540, 2);
        var dialog = new RhythmGameContinueDialog
        {
            SongPlace = Group("SongPlace").At(0, 86),
            BeforeLabel = Label("Before", Type.Page).ToTheLeft().Within(110).At(26, 0),
            AfterLabel = Label("After", Type.Page.In(Palette.Pink)).ToTheRight().Within(120).At(134, 0),
        };
        var stars = LiveBoostLackDialog.AmountRow("dialog_liveBoost_stars", dialog.BeforeLabel)
            .AddChildren(PlayerRankUpDialog.Chevrons("Chevrons").At(80, 0), dialog.AfterLabel);
        var contents = Group("Contents", dialog.SongPlace, message.At(0, -28), stars.At(0, -110));
        // The word stands above the window, and comes and goes with it.
        contents.AddChild(Group("Word").At(0, 312).Sized(0.66f).Put(new Sprite { Image = PlayTemplates.Image("word_game_over") })
            .AtNaturalSize());
        return Window(dialog, Size, "dialog_rhythmgameGameOver_title", contents,
            "dialog_rhythmgameGameOver_continue", "dialog_rhythmgameGameOver_giveUp");
    }

    public void Setup(MusicManager music) => SongPlace.AddChild(PauseDialog.SongSoFar(music).SetLayerBelow(SongPlace.Layer));

    protected override void OnEnable() => (BeforeLabel.Text, AfterLabel.Text) = ($"{Stars:N0}", $"{Stars - GameDefine.CONTINUE_STAR:N0}");
}
