namespace Lanelight.Engine;

/// <summary>
/// Work beside the main thread that the game waits for: requests, downloads, decoding. It is counted, so that a
/// script that runs the game faster than time doesn't outrun it.
/// </summary>
public static class Background
{
    static readonly Lock Gate = new();
    static TaskCompletionSource idle = Finished();
    static int running;

    public static Task Run(Action work) => Track(Task.Run(work));

    public static Task<T> Run<T>(Func<T> work)
    {
        var task = Task.Run(work);
        Track(task);
        return task;
    }

    /// <summary>Counts a task as background work for as long as it runs.</summary>
    public static Task Track(Task task)
    {
        lock (Gate)
        {
            if (running++ == 0)
                idle = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        }
        task.ContinueWith(static _ => End(), TaskContinuationOptions.ExecuteSynchronously);
        return task;
    }

    /// <summary>Waits until nothing runs, or until this time has passed.</summary>
    public static void WaitForIdle(TimeSpan atMost) => idle.Task.Wait(atMost);

    static void End()
    {
        lock (Gate)
        {
            if (--running == 0)
                idle.SetResult();
        }
    }

    static TaskCompletionSource Finished()
    {
        var source = new TaskCompletionSource();
        source.SetResult();
        return source;
    }
}
