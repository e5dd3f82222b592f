namespace Lanelight.Engine;

/// <summary>One of an animator's layers as it runs.</summary>
sealed class AnimatorLayer(Animator animator, Clip? defaultClip)
{
    /// <summary>What each clip moves and calls, looked up when it is first played, so that playing costs nothing.</summary>
    readonly Dictionary<Clip, (Action<float>?[] Tracks, Action[] Calls)> bound = [];
    Action<float>?[] tracks = [];
    Action[] calls = [];
    int nextCall;
    int round;
    double time;
    long startFrame;
    bool isStopped;

    /// <summary>Played while the animator was off: it comes up with this state instead of the default.</summary>
    bool wasAskedFor;

    public Animator Animator => animator;

    public Clip? Clip { get; private set; }

    public bool IsMoving => Clip != null && !isStopped && (Clip.Loops || time < Clip.Seconds);

    public float NormalizedTime
    {
        get
        {
            if (Clip == null || time == 0)
                return 0;
            return Clip.Seconds > 0 ? (float)(time / Clip.Seconds) : 1 + (float)time;
        }
    }

    public void Start(Clip clip, float from)
    {
        (tracks, calls) = Bound(clip);
        (Clip, time, isStopped) = (clip, from * clip.Seconds, false);
        (startFrame, wasAskedFor) = (Time.Frame, !animator.IsLive);
        (round, nextCall) = (clip.RoundAt(time), 0);
        while (nextCall < calls.Length && clip.Calls[nextCall].Time < clip.TimeInRound(time))
            nextCall++;
        ShowPose(clip);
        animator.Object.Jump();
    }

    public void StartDefault()
    {
        if (!wasAskedFor && defaultClip != null)
            Start(defaultClip, 0);
        wasAskedFor = false;
    }

    public void Stop() => isStopped = true;

    /// <summary>
    /// Moves the layer on in time, makes the calls that are due and goes on to the next state. A new state rests for its first frame.
    /// </summary>
    public void Advance(double seconds)
    {
        if (Clip is not { } clip || isStopped || startFrame == Time.Frame)
            return;

        // At its end a clip lets go of what it has moved.
        var isMoving = IsMoving;
        time += seconds;
        if (isMoving)
            ShowPose(clip);
        if (clip.RoundAt(time) > round)
        {
            if (!MakeCalls(clip, clip.Seconds))
                return;
            (round, nextCall) = (clip.RoundAt(time), 0);
            animator.Object.Jump();
        }
        if (MakeCalls(clip, clip.TimeInRound(time)))
            GoOn(clip);
    }

    public (Action<float>?[] Tracks, Action[] Calls) Bound(Clip clip)
    {
        if (!bound.TryGetValue(clip, out var ends))
            bound[clip] = ends = EndsOf(clip);
        return ends;
    }

    (Action<float>?[] Tracks, Action[] Calls) EndsOf(Clip clip) => (
        [.. clip.Tracks.Select(track => track(animator.Object))],
        [.. clip.Calls.Select(call => ClipCalls.Bind(animator.Object, clip, call))]);

    void ShowPose(Clip clip)
    {
        var moment = (float)clip.TimeInRound(time);
        foreach (var track in tracks)
            track?.Invoke(moment);
    }

    /// <summary>Makes the calls that are due; false when one of them has started another state.</summary>
    bool MakeCalls(Clip clip, double until)
    {
        while (nextCall < calls.Length && clip.Calls[nextCall].Time <= until + 1e-5)
        {
            calls[nextCall++]();
            if (startFrame == Time.Frame)
                return false;
        }
        return true;
    }

    void GoOn(Clip clip)
    {
        foreach (var (next, flag) in clip.Nexts)
            if (flag == null ? time >= clip.Seconds : animator.TakeFlag(flag))
            {
                animator.Play(next);
                return;
            }
    }
}
