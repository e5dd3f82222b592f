namespace Lanelight.Engine;

/// <summary>The running program: where its files lie, and its end.</summary>
public static class App
{
    /// <summary>The folder for what must last: account, settings, downloads.</summary>
    public static string DataFolder { get; set; } = Path.Combine(UserFolder(Environment.SpecialFolder.LocalApplicationData), "Lanelight");

    /// <summary>The folder for what may be lost.</summary>
    public static string CacheFolder { get; set; } = Path.Combine(UserCacheFolder(), "Lanelight");

    public static bool IsEnding { get; private set; }

    public static int ExitCode { get; private set; }

    /// <summary>Whether the screen is kept from dimming and sleeping, for what runs without a hand: loading, a story.</summary>
    public static bool StaysAwake { get; set; }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit(int exitCode = 0) => (IsEnding, ExitCode) = (true, exitCode);

    /// <summary>One logic step: the clock moves on by 1/60 s. It takes the touches and keys up to a moment.</summary>
    public static void Step(double touchesUntil = double.PositiveInfinity)
    {
        Time.Advance();
        TextureMemory.Step();
        Mixer.Main.BeginStep(Time.RealTime);
        Scene.Step(touchesUntil);
        Mixer.Main.EndStep();
    }

    /// <summary>Resets all static state of a game that ran before in this process, so that another can start.</summary>
    public static void Begin()
    {
        Scene.Reset();
        Input.Reset();
        Time.Reset();
        Display.Reset();
        TextureMemory.KeepsAll = false;
        Mixer.Main = new Mixer();
        (IsEnding, ExitCode, StaysAwake) = (false, 0, false);
    }

    /// <summary>Also one that doesn't exist yet, which would otherwise come as an empty path: the working folder.</summary>
    static string UserFolder(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Only on Linux is the temporary folder shared with other users.</summary>
    static string UserCacheFolder() => !OperatingSystem.IsLinux() ? Path.GetTempPath()
        : Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is ['/', ..] named ? named
        : Path.Combine(UserFolder(Environment.SpecialFolder.UserProfile), ".cache");
}
