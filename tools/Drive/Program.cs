using Lanelight.Drive;

const string Help = """
    drive SCRIPT [--out FOLDER] [--data FOLDER] [--realtime] [-- program options]

    Plays the real game from a script, without a screen. One command a line:
      wait 1.5              seconds of game time
      wait for PATH         until the object is there and active
      wait end              until the program has ended by itself
      tap PATH|"text"       touches an object, or what shows a text
      hold N PATH           finger N comes down and stays; release N lifts it
      drag PATH dx dy       by interface units
      key Escape
      type TEXT             into the field that has the focus
      expect PATH "text"    a label at or below it reads so
      gone PATH             no active object of that path
      perform perfect|great|miss|MILLISECONDS    plays the running song with that error
      shot NAME             a picture, NAME.png in the --out folder
      record NAME           the game's sound from here to the end, NAME.wav in the --out folder
      server ORDER          makes the game's own server fail, as in "server off"; its --help lists the orders
      tree                  prints the live objects
      errors 0              so many error lines since the start
    """;

try
{
    var options = DriveOptions.Parse(args);
    using var driver = new Driver(options);
    driver.Play(File.ReadAllLines(options.Script));
    return 0;
}
catch (ScriptException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
catch (Exception e) when (e is FormatException or FileNotFoundException)
{
    Console.Error.WriteLine($"{e.Message}\n\n{Help}");
    return 2;
}
