/*
 * Builds a driver from the arguments, attaches the optional observers to its steps, then plays the
 * script or hands over to Friend.Follow. The exit code is 0 on success, 1 for a ScriptException,
 * and 2 for a FormatException or a missing file, which also prints the help.
 */
using Lanelight.Drive;

try
{
    var options = DriveOptions.Parse(args);
    // Reading comes before the driver is made, so a missing script ends the run without one.
    var script = options.Script == Friend.Script ? null : File.ReadAllLines(options.Script);
    using var driver = new Driver(options);
    // Observers subscribe before anything is played, or they would miss its first steps.
    if (options.Steps is { } file)
        driver.Stepped += new LongSteps(driver, file).Look;
    if (options.Report is { } folder)
        driver.Stepped += new Report(driver, folder).Look;
    if (options.Out != null)
        ShownClasses.Watch(driver);
    if (script == null)
        Friend.Follow(driver);
    else
        driver.Play(script);
    return 0;
}
catch (ScriptException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
catch (Exception e) when (e is FormatException or FileNotFoundException)
{
    Console.Error.WriteLine($"""
        {e.Message}

        {DriveOptions.Help}

        One command a line; # begins a remark. A TARGET is a PATH or a "text" that is shown, in which * stands for anything.
        A PATH names objects or their components' classes and may leave levels out: TakeoverInputDialog/Password.

        {Command.Help}
        """);
    return 2;
}
