using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Lanelight.Server;

/// <summary>This program as its user's shell and the system handle it: in the background, back in the foreground, asked to end.</summary>
public static partial class ShellJob
{
    /// <summary>They last as long as the process, whose saving is not to be cut short by another signal.</summary>
    static PosixSignalRegistration[] endSignals = [];
    static bool isEnding;

    /// <summary>
    /// Keeps the program running in the background, where a shell stops whatever uses the terminal. With the signals for that ignored, only
    /// reading fails. But .NET sets up the terminal on file 0 whenever a stopped program goes on, and ignores them no longer. So the terminal
    /// gets another number, before .NET first looks for it.
    /// </summary>
    /// <returns>What is typed or piped in.</returns>
    public static TextReader Begin()
    {
        const int SIGTTIN = 21, SIGTTOU = 22, SIG_IGN = 1;
        if (OperatingSystem.IsWindows())
            return Console.In;
        signal(SIGTTIN, SIG_IGN);
        signal(SIGTTOU, SIG_IGN);
        if (Console.IsInputRedirected)
            return Console.In;
        var terminal = new FileStream(new SafeFileHandle(dup(0), ownsHandle: true), FileAccess.Read);
        using var nothing = File.OpenHandle("/dev/null", share: FileShare.ReadWrite);
        dup2((int)nothing.DangerousGetHandle(), 0);
        return new StreamReader(terminal);
    }

    /// <summary>
    /// Ctrl+C, a closed terminal, a log-out and a plain kill let the program end by itself. If it still runs 5 s later, the signal ends it.
    /// </summary>
    /// <param name="end">Called on another thread.</param>
    public static void EndBy(Action end)
    {
        PosixSignal[] signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];
        endSignals = [.. signals.Select(signal => PosixSignalRegistration.Create(signal, Obey))];

        void Obey(PosixSignalContext signal)
        {
            // A log-out sends several.
            signal.Cancel = Interlocked.Exchange(ref isEnding, true);
            if (signal.Cancel)
                return;
            end();
            Thread.Sleep(TimeSpan.FromSeconds(5));
        }
    }

    [LibraryImport("libc")]
    private static partial nint signal(int number, nint handler);

    [LibraryImport("libc")]
    private static partial int dup(int file);

    [LibraryImport("libc")]
    private static partial int dup2(int file, int number);
}
