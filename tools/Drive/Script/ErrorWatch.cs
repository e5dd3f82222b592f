using System.Collections.Concurrent;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>Listens to the log for error lines that the script hasn't announced.</summary>
sealed class ErrorWatch : IDisposable
{
    readonly ConcurrentQueue<string> unread = [];
    readonly List<string> allowed = [];

    public ErrorWatch() => Log.Written += Hear;

    /// <summary>Raised on the main thread with each error line that was announced.</summary>
    public event Action<string>? Allowed;

    /// <summary>The number of error lines so far, allowed ones too.</summary>
    public int Count { get; private set; }

    public void Allow(string fragment) => allowed.Add(fragment);

    public void ThrowIfUnexpected()
    {
        while (unread.TryDequeue(out var line))
        {
            Count++;
            if (!allowed.Any(line.Contains))
                throw new ScriptException($"An error was logged: {line}");
            Allowed?.Invoke(line);
        }
    }

    public void Dispose() => Log.Written -= Hear;

    void Hear(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            unread.Enqueue(entry.ToString());
    }
}
