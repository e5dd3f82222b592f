using Lanelight.Boot;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(ProgramOptions.Help);
    return 0;
}

try
{
    using var session = new Session(ProgramOptions.Parse(args));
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
