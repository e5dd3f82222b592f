using System.Collections;

namespace Lanelight.Engine;

/// <summary>
/// Steps of one thing that takes several frames. A routine may yield null (one frame), <see cref="Wait"/> objects,
/// another routine, or the steps of one, which then runs as part of it.
/// </summary>
public sealed class Routine
{
    IEnumerator? steps;
    Routine? awaited;
    Wait? wait;
    bool isRunning;
    long steppedIn = -1;

    internal Routine(Component owner, IEnumerator steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    public bool HasEnded { get; private set; }

    internal Component Owner { get; }

    /// <summary>Ends the routine, and those that it waits for. A step that runs at this moment still finishes.</summary>
    public void Stop()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        awaited?.Stop();
        if (!isRunning)
            Release();
    }

    internal void Step()
    {
        // One that was started in this frame goes on in the next one at the earliest.
        if (HasEnded || isRunning || steppedIn == Time.Frame)
            return;

        isRunning = true;
        try
        {
            if (!IsWaiting())
                TakeStep();
        }
        catch (Exception e)
        {
            HasEnded = true;
            Log.Error($"A routine of {Owner} failed", e);
        }
        isRunning = false;
        if (HasEnded)
            Release();
    }

    /// <summary>A handle that is kept after the end must not keep all that the steps referred to.</summary>
    void Release()
    {
        (steps as IDisposable)?.Dispose();
        (steps, wait) = (null, null);
    }

    void TakeStep()
    {
        steppedIn = Time.Frame;
        if (steps!.MoveNext())
            StartWaiting(steps.Current);
        else
            HasEnded = true;
    }

    bool IsWaiting()
    {
        if (awaited != null)
        {
            if (!awaited.HasEnded)
                return true;
            awaited = null;
        }
        if (wait == null || wait.IsOver())
        {
            wait = null;
            return false;
        }
        return true;
    }

    void StartWaiting(object? target)
    {
        if (HasEnded)
            return;
        wait = target as Wait;
        awaited = target switch
        {
            Routine routine => routine,
            IEnumerator nested => Scene.Routines.Start(Owner, nested),
            _ => null,
        };
    }
}

/// <summary>Something a routine can wait for. It is asked once a frame, from the next one on.</summary>
public abstract class Wait
{
    protected internal abstract bool IsOver();

    /// <summary>Waits for so many seconds of game time; 0 seconds still let a frame pass.</summary>
    public static Wait Seconds(float seconds) => new Summed(seconds);

    public static Wait Until(Func<bool> condition) => new Condition(condition);

    public static Wait While(Func<bool> condition) => new Condition(() => !condition());

    sealed class Summed(float seconds) : Wait
    {
        double passed;

        protected internal override bool IsOver()
        {
            if (passed >= seconds - 1e-6)
                return true;
            passed += Time.Delta;
            return false;
        }
    }

    sealed class Condition(Func<bool> condition) : Wait
    {
        protected internal override bool IsOver() => condition();
    }
}

/// <summary>All routines, in the order in which they were started.</summary>
sealed class Routines
{
    readonly List<Routine> running = [];

    public Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        if (owner.Owner is not { IsAwake: true })
        {
            if (owner.Exists())
                Log.Error($"{owner} is off and can't start a routine");
            routine.Stop();
            return routine;
        }
        running.Add(routine);
        routine.Step();
        return routine;
    }

    public void Run()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
            running[i].Step();
        running.RemoveAll(static routine => routine.HasEnded);
    }

    public void StopAll(Component owner)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].Owner == owner)
                running[i].Stop();
    }
}
