namespace Lanelight.Client;

/// <summary>The developers' front of the log, and the lines that the developer tools show.</summary>
public static class Debug
{
    const int HistoryLength = 500;

    /// <summary>The oldest first.</summary>
    public static List<string> debugLogHistoryList { get; } = [];

    public static void Log(string message) => Engine.Log.Information(message);

    public static void LogWarning(string message) => Engine.Log.Warning(message);

    public static void LogError(string message) => Engine.Log.Error(message);

    public static void LogException(Exception exception) => Engine.Log.Error("", exception);

    public static void Log_ErrorWhenObjectIsNull(string message, object? target)
    {
        if (target == null)
            LogError($"{message} is null.");
    }

    /// <summary>A line for the developer tools alone.</summary>
    public static void PrintLog(string message, object? obj = null)
    {
        var now = DateTime.Now;
        debugLogHistoryList.Add($"{now.Second}.{now.Millisecond} {(obj == null ? "" : $"<b>{obj.GetType().Name}</b>  ")}{message}");
        if (debugLogHistoryList.Count > HistoryLength)
            debugLogHistoryList.RemoveAt(0);
    }

    public static void Assert(bool f, string s = "")
    {
        if (!f)
            throw new InvalidOperationException(s);
    }

    public static string ConvertToString<T>(T[] array) => string.Join(", ", array);

    public static string ConvertToString(List<int>? list) => list == null ? "{}" : $"count = [{list.Count}], {string.Join(", ", list)}";
}
