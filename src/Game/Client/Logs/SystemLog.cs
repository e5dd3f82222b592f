using System.Globalization;
using System.Text;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>
/// What went wrong on this device, for support: every error that the program reports, and lines that features add. There
/// is an enciphered file for each day, and the newest are kept. Logging never fails for whoever logs.
/// </summary>
public sealed class SystemLog : SingletonComponent<SystemLog>
{
    public enum eLogType { Log, LogWarning, LogError }

    const int DEFAULT_LOG_FILE_MAX_COUNT = 14;

    /// <summary>What a mail can carry.</summary>
    const int ATTACH_FILE_SIZE_LIMIT_BYTE = 30_000_000;

    readonly Lock gate = new();
    readonly Lazy<AESCrypt> crypt = new(() => Ciphers.Logs);
    LogFile? logFile;

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    public static string LogDirectory => Path.Combine(App.DataFolder, "log");

    public static string[] LogFileList => Directory.Exists(LogDirectory) ? Directory.GetFiles(LogDirectory, "log-*-*-*.log") : [];

    public void PrintLog(eLogType logType, string message) => printToFile($"{logType}:\n{message}");

    /// <summary>Writes the texts of all days, the newest day first.</summary>
    public void CollectLog(Stream outputStream)
    {
        var written = 0;
        foreach (var path in LogFileList.OrderDescending(StringComparer.Ordinal))
        {
            if (written >= ATTACH_FILE_SIZE_LIMIT_BYTE)
                return;
            try
            {
                Collect(path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                // The other days can still help.
            }
        }

        void Collect(string path)
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            Write(Encoding.UTF8.GetBytes($"*** Log Start : {path}\n"));
            foreach (var text in LogFile.Read(file, crypt.Value))
            {
                Write(text);
                if (written < ATTACH_FILE_SIZE_LIMIT_BYTE)
                    continue;
                Write("SystemLog.CollectLog > log file size limit over"u8.ToArray());
                break;
            }
            Write(Encoding.UTF8.GetBytes($"*** Log End: {path}\n"));
        }

        void Write(byte[] text)
        {
            outputStream.Write(text);
            written += text.Length;
        }
    }

    protected override void OnEnable() => Log.Written += OnReport;

    protected override void OnDisable()
    {
        Log.Written -= OnReport;
        // Another thread may be writing its line.
        lock (gate)
        {
            logFile?.Dispose();
            logFile = null;
        }
    }

    /// <summary>May come from any thread.</summary>
    void OnReport(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            printToFile($"{(entry.Cause == null ? "Error" : "Exception")}:\n{entry}\n{entry.Cause?.StackTrace}".TrimEnd());
    }

    void printToFile(string message)
    {
        try
        {
            lock (gate)
            {
                var now = Clock.GetLocalNow().DateTime;
                if (logFile?.Date != now.Date)
                    OpenFileOf(now.Date);
                logFile!.AppendLog(now, message);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Reporting it would lead here again.
        }
    }

    void OpenFileOf(DateTime date)
    {
        logFile?.Dispose();
        logFile = null;
        RemoveOld();
        logFile = new(Path.Combine(LogDirectory, $"log-{date:yyyy-MM-dd}.log"), date, crypt.Value);
    }

    /// <summary>Names that are no dates stay.</summary>
    static void RemoveOld()
    {
        var days = LogFileList
            .Where(path => DateTime.TryParseExact(Path.GetFileName(path), "'log-'yyyy-MM-dd'.log'", CultureInfo.InvariantCulture,
                DateTimeStyles.None, out _))
            .Order(StringComparer.Ordinal)
            .ToList();
        foreach (var path in days.SkipLast(DEFAULT_LOG_FILE_MAX_COUNT))
        {
            try
            {
                File.Delete(path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // One log too many is better than none for today.
            }
        }
    }
}
