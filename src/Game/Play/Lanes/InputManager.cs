using System.Numerics;

namespace Lanelight.Play;

/// <summary>Hands each finger's touches to the button on which it came down, wherever it goes from there.</summary>
public sealed class InputManager : PlayComponent
{
    readonly ButtonBase?[] buttonWithFingerIdArray = new ButtonBase?[BMSDefine.FingerIdMax];

    ButtonPlayManager ButtonManager_ => InGameManager_.ButtonManager_;

    public void ExecInput()
    {
        foreach (ref readonly var touch in Touches.Now)
        {
            if (touch.FingerId >= BMSDefine.FingerIdMax)
                continue;
            if (InGameManager_.GameStateCurrent_.HasSound())
                inputPlaying(touch);
            else if (InGameManager_.GameStateCurrent_.IsPaused())
                inputPause(touch);
        }
    }

    void inputPlaying(in Touch touch)
    {
        ref var button = ref buttonWithFingerIdArray[touch.FingerId];
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                button = ButtonManager_.GetButton(touch.Position);
                // The finger comes back to what it held when the play was paused.
                if (button is not GamePlayButton lane || lane.GetTouchBeganNote(touch.FingerId) is null or NoteSlide)
                    button?.ExecTouchBegan(touch.Position, touch.FingerId);
                break;
            case TouchPhase.Moved:
                button?.ExecTouchMoved(touch.Position, touch.FingerId);
                break;
            case TouchPhase.Ended:
                button?.ExecTouchEnded(touch.Position, touch.FingerId);
                break;
        }
    }

    /// <summary>A finger may be put back where it held a note; one that presses a button of the dialog is not for the lanes.</summary>
    void inputPause(in Touch touch)
    {
        if (touch.Phase != TouchPhase.Began)
            return;
        ref var button = ref buttonWithFingerIdArray[touch.FingerId];
        button = IsOnDialogButton(touch.Position) ? null : ButtonManager_.GetButton(touch.Position) ?? button;
    }

    static bool IsOnDialogButton(Vector2 position) => Scene.ObjectAt(position)?.Get<VaskUIButton>() != null;
}
