using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Stops the play and asks whether to go on. The back key presses it too, and so does who leaves the window.</summary>
public sealed class PauseButton : ButtonBase
{
    const int FlashFrames = 2;

    bool isDisable;
    int flash;

    /// <summary>In interface units.</summary>
    public required float Radius { get; init; }

    /// <summary>Tints the button while it is touched, and for good when it is disabled.</summary>
    public required Sprite CoverSprite { get; init; }

    public bool CanPause => !isDisable && InGameManager_.GameStateCurrent_.IsPlaying();

    public bool IsHit(Vector2 inputPos)
    {
        var place = InGameManager_.UICamera_.ToScreen(Object.WorldPosition);
        return Vector2.Distance(new Vector2(place.X, place.Y), inputPos) <= Radius * Display.Width / Display.ManualWidth;
    }

    public override void ExecTouchBegan(Vector2 inputPos, int fingerId)
    {
        if (isDisable)
            return;
        Pause();
        Dialogs.Show<PauseDialog>(ResumeButtonPushed, RetireButtonPushed).Setup(InGameManager_);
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

    /// <summary>For the rest of the play.</summary>
    public void DisableButton()
    {
        isDisable = true;
        Cover(Color.Black);
    }

    protected override void OnWake()
    {
        CoverSprite.Alpha = 0;
        if (RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi)
            DisableButton();
    }

    protected override void OnUpdate()
    {
        if (flash > 0 && --flash == 0 && !isDisable)
            CoverSprite.Alpha = 0;
    }

    void ResumeButtonPushed()
    {
        InGameManager_.MusicManager_.ResumeAfterPause();
        InGameManager_.ChangeGameState(InGameManager_.GameStateCurrent_.Resumed());
    }

    void RetireButtonPushed()
    {
        InGameManager_.NoteManager_.StopLongNoteSound();
        InGameManager_.EscapeGame();
    }

    void Cover(Color tint) => CoverSprite.Color = tint.WithAlpha(0.5f);
}
