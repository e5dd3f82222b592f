/*
 * Turns the command line into one session and its outcome into an exit code: 0 for help or the
 * scene list, 2 for an unknown scene or a FormatException, 3 for an unsupported platform,
 * otherwise what Run returns.
 */
using Lanelight.Boot;
using Lanelight.Engine.Desktop;
using Lanelight.Server;

Terminal.Join();
ShellJob.Begin();
if (args is ["--help" or "-h"])
{
    Console.WriteLine(ProgramOptions.Help);
    return 0;
}

try
{
    var options = ProgramOptions.Parse(args);
    if (Scenes.ListUnlessKnown(options.Scene) is { } demos)
    {
        Console.WriteLine(options.Scene == "list" ? demos : $"There is no scene '{options.Scene}', but these:\n{demos}");
        return options.Scene == "list" ? 0 : 2;
    }
    using var session = new Session(options);
    return session.Run();
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message}\n\n{ProgramOptions.Help}");
    return 2;
}
catch (PlatformNotSupportedException e)
{
    Console.Error.WriteLine(e.Message);
    return 3;
}
