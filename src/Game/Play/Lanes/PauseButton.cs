using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Stops the play and asks whether to go on. The back key presses it too, and so does who leaves the window.</summary>
public sealed class PauseButton : ButtonBase
{
    const int FlashFrames = 2;
    const float FaintPicture = 0.4f;

    string reason = "";
    int flash;

    public bool IsEnabled { get; private set; } = true;

    public required Sprite Picture { get; init; }

    /// <summary>In interface units.</summary>
    public required float Radius { get; init; }

    /// <summary>Tints the button while it is touched, and for good when it is disabled.</summary>
    public required Sprite CoverSprite { get; init; }

    public bool IsHit(Vector2 inputPos)
    {
        var place = InGameManager_.UICamera_.ToScreen(Object.WorldPosition);
        return Vector2.Distance(new Vector2(place.X, place.Y), inputPos) <= Radius * Display.Width / Display.ManualWidth;
    }

    public override void ExecTouchBegan(Vector2 inputPos, int fingerId)
    {
        if (!IsEnabled)
        {
            InGameManager_.UIManager_.Notice.Tell(reason);
            return;
        }
        Pause();
        Offer();
        SoundManager.Instance.PlaySEOneShot("decide_1");
        flash = FlashFrames;
        Cover(Color.White);
    }

    /// <summary>Whatever state it was, the play goes back to just that one.</summary>
    public void Pause()
    {
        var state = InGameManager_.GameStateCurrent_;
        if (!state.IsPlaying())
            return;
        InGameManager_.ChangeGameState(state.Paused());
        SoundManager.Instance.Pause(true);
    }

    /// <param name="why">Tells it to who asks for a pause in vain.</param>
    public void DisableButton(Phrase why)
    {
        (IsEnabled, reason, Picture.Alpha) = (false, why.Text, FaintPicture);
        Cover(Color.Black);
    }

    protected override void OnWake()
    {
        CoverSprite.Alpha = 0;
        if (RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi)
            DisableButton("rhythmgame_noPause_together");
    }

    protected override void OnUpdate()
    {
        if (flash > 0 && --flash == 0 && IsEnabled)
            CoverSprite.Alpha = 0;
    }

    void Offer() => Dialogs.Show<PauseDialog>(ResumeButtonPushed, RetireButtonPushed).Setup(InGameManager_);

    void ResumeButtonPushed()
    {
        InGameManager_.MusicManager_.ResumeAfterPause();
        InGameManager_.ChangeGameState(InGameManager_.GameStateCurrent_.Resumed());
    }

    void RetireButtonPushed() => Dialogs.Ask("dialog_rhythmgameGameOverRetire_title", "dialog_rhythmgameGameOverRetire_message",
        Leave, Offer, "dialog_button_yes", "dialog_button_no");

    void Leave()
    {
        InGameManager_.NoteManager_.StopLongNoteSound();
        InGameManager_.EscapeGame();
    }

    void Cover(Color tint) => CoverSprite.Color = tint.WithAlpha(0.5f);
}
