namespace Lanelight.Play;

/// <summary>Hands each finger's touches to the button on which it came down, wherever it goes from there.</summary>
public sealed class InputManager : PlayComponent
{
    readonly ButtonBase?[] buttonWithFingerIdArray = new ButtonBase?[BMSDefine.FingerIdMax];

    /// <summary>For each finger, whether it came down while the notes stood still and has done nothing since.</summary>
    readonly bool[] cameInPause = new bool[BMSDefine.FingerIdMax];

    long lastInputFrame = -1;

    ButtonPlayManager ButtonManager_ => InGameManager_.ButtonManager_;

    public void ExecInput() => Dispatch(isInPass: true);

    /// <summary>Fingers also come and go in frames without a pass: in a pause, or behind a continue's dialogs.</summary>
    protected override void OnLateUpdate()
    {
        if (lastInputFrame != Time.Frame)
            Dispatch(isInPass: false);
    }

    void Dispatch(bool isInPass)
    {
        lastInputFrame = Time.Frame;
        foreach (ref readonly var touch in Touches.Now)
        {
            if (touch.FingerId >= BMSDefine.FingerIdMax)
                continue;
            if (isInPass && InGameManager_.GameStateCurrent_.HasSound())
                inputPlaying(touch);
            else
                inputPause(touch);
        }
    }

    void inputPlaying(in Touch touch)
    {
        ref var button = ref buttonWithFingerIdArray[touch.FingerId];
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                Forget(touch.FingerId);
                if (ReturnToHold(touch))
                    break;
                button = touch.IsExact ? ButtonManager_.Nearest(touch.Position) : ButtonManager_.GetButton(touch.Position);
                button?.ExecTouchBegan(touch.Position, touch.FingerId);
                break;
            case TouchPhase.Moved:
                if (cameInPause[touch.FingerId] && !ReturnToHold(touch))
                    button = ButtonManager_.Nearest(touch.Position);
                button?.ExecTouchMoved(touch.Position, touch.FingerId);
                break;
            case TouchPhase.Ended:
                button?.ExecTouchEnded(touch.Position, touch.FingerId);
                break;
        }
        cameInPause[touch.FingerId] = false;
    }

    void inputPause(in Touch touch)
    {
        if (touch.Phase == TouchPhase.Moved)
            return;
        Forget(touch.FingerId);
        cameInPause[touch.FingerId] = touch.Phase == TouchPhase.Began;
    }

    /// <summary>What the finger held when it went unseen waits for the next one on its lane, whatever that one's number.</summary>
    void Forget(int fingerId)
    {
        (buttonWithFingerIdArray[fingerId] as GamePlayButton)?.GetTouchBeganNote(fingerId)?.LeaveUnattended();
        buttonWithFingerIdArray[fingerId] = null;
    }

    /// <summary>Whether the finger goes on with an unattended hold. A touch for another note of the lane doesn't.</summary>
    bool ReturnToHold(in Touch touch)
    {
        if (ButtonManager_.Nearest(touch.Position) is not { } lane)
            return false;
        var isForAnother = touch.Phase == TouchPhase.Began &&
            InGameManager_.NoteManager_.GetMoveEndTimeNearestZeroNote(lane.ButtonType_) is { IsUnattended: false };
        if (isForAnother || !lane.TakeUnattendedNote(touch.Position, touch.FingerId))
            return false;
        buttonWithFingerIdArray[touch.FingerId] = lane;
        return true;
    }
}
