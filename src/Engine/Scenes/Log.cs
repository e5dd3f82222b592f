namespace Lanelight.Engine;

public enum LogLevel { Information, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Text, Exception? Cause)
{
    public override string ToString() => Cause == null ? Text : $"{Text}: {Cause.GetType().Name}: {Cause.Message}";
}

/// <summary>What the program reports about itself. May be called from any thread; listeners are called on that thread.</summary>
public static class Log
{
    static int errors;

    public static event Action<LogEntry>? Written;

    /// <summary>Error lines since the start.</summary>
    public static int Errors => Volatile.Read(ref errors);

    public static void Information(string text) => Write(new LogEntry(LogLevel.Information, text, null));

    public static void Warning(string text) => Write(new LogEntry(LogLevel.Warning, text, null));

    public static void Error(string text, Exception? cause = null)
    {
        Interlocked.Increment(ref errors);
        Write(new LogEntry(LogLevel.Error, text, cause));
    }

    static void Write(LogEntry entry)
    {
        if (entry.Level != LogLevel.Information)
            Print(entry);
        Written?.Invoke(entry);
    }

    /// <summary>What is wrong with a file is said in one line; where the program noticed it helps nobody.</summary>
    static void Print(LogEntry entry)
    {
        try
        {
            Console.Error.WriteLine(entry.Cause is null or IOException ? entry.ToString() : $"{entry}\n{entry.Cause.StackTrace}");
        }
        catch (IOException)
        {
            // The disk that holds the output is full. That ends no game.
        }
    }
}
