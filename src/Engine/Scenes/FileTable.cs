using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>
/// The system's table of this process's open files. Linux enlarges it in the middle of an opening, which then takes up to several
/// steps: all cores have to be done with the old table first.
/// </summary>
public static partial class FileTable
{
    /// <summary>The libraries of the program alone keep 200 files open.</summary>
    const int Size = 1024;

    /// <summary>Enlarges the table once and for all, beside the main thread.</summary>
    public static void Enlarge()
    {
        if (OperatingSystem.IsLinux())
            Background.Run(static () => Close(Duplicate(0, Size - 1)));
    }

    [LibraryImport("libc", EntryPoint = "dup2")]
    private static partial int Duplicate(int file, int number);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int file);
}
