using System.Runtime.InteropServices;

namespace Lanelight.Engine.Desktop;

/// <summary>
/// The terminal that the program was started from. Windows opens none beside a program with a window of its own, and doesn't
/// connect it with the one that is there either.
/// </summary>
public static partial class Terminal
{
    const int Output = -11, Unknown = 0, ParentProcess = -1;

    /// <summary>Lets everything printed from now on appear there, unless it is redirected.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows() && GetFileType(GetStdHandle(Output)) == Unknown)
            AttachConsole(ParentProcess);
    }

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int number);

    [LibraryImport("kernel32")]
    private static partial int GetFileType(nint file);

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
