/*
 * Collects the options the game starts with, and changes or restarts a running one. The opening
 * commands replace driver.Program with an extended copy, mostly through Add, so each builds on
 * what the lines before it have set. Resize and Demo act on the running game inside a step, and
 * Restart calls driver.Start again.
 */
namespace Lanelight.Drive;

/// <summary>Commands that say how the game starts.</summary>
static class StartCommands
{
    [Command("player NAME", "starts in the menus, logged in as regular or newcomer of assets/world", IsOpening = true)]
    static void Player(Driver driver, string name) => Add(driver, "--player", name);

    [Command("tutorial STATE", "the player begins in that state: start, live, read_story_1, area_talk, read_story_2", IsOpening = true)]
    static void Tutorial(Driver driver, string state) => Add(driver, "--tutorial", state);

    [Command("scene NAME", "starts with another scene than the title", IsOpening = true)]
    static void Scene(Driver driver, string name) => Add(driver, "--scene", name);

    [Command("song ID DIFFICULTY", "starts with the play of a song", IsOpening = true)]
    static void Song(Driver driver, string id, string difficulty) => Add(driver, "--song", id, "--difficulty", difficulty);

    /// <summary>
    /// The count stays text here; reading it is left to ProgramOptions, as with the other values
    /// passed to Add.
    /// </summary>
    [Command("players COUNT", "makes the song a co-op play of so many, without a network", IsOpening = true)]
    static void Players(Driver driver, string count) => Add(driver, "--players", count);

    /// <summary>
    /// This is set on the record directly, without going through an option's text as Add does.
    /// </summary>
    [Command("developer", "shows the debug buttons", IsOpening = true)]
    static void Developer(Driver driver) => driver.Program = driver.Program with { IsDeveloper = true };

    [Command("splash", "starts with the splash, which scripts otherwise skip", IsOpening = true)]
    static void Splash(Driver driver) => Add(driver, "--splash", "on");

    [Command("size SIZE", "of the window: 4:3, or 1600x900", IsOpening = true)]
    static void Size(Driver driver, string size) => Add(driver, "--size", size);

    [Command("resize SIZE", "pulls the window to another size while the game runs")]
    static void Resize(Driver driver, string size)
    {
        // The copy only serves to read SIZE by the same rules as the start option. It is not
        // stored, so driver.Program keeps its earlier size.
        var wanted = driver.Program.With(["--size", size]);
        driver.StepWith(() => driver.Session.Window.Resize(wanted.Width, wanted.Height));
        driver.Step(2);
    }

    [Command("demo NAME", "leaves the present scene for that demo")]
    static void Demo(Driver driver, string name)
    {
        // Engine is written out because Scene alone would mean the command method of that name in
        // this class.
        driver.StepWith(() => Engine.Scene.Load(name));
        driver.Step(2);
    }

    [Command("restart", "ends the game and starts it again with the same files")]
    static void Restart(Driver driver) => driver.Start();

    /// <summary>
    /// With returns new options and leaves the old ones alone, so the result must be assigned back
    /// or the option would be lost.
    /// </summary>
    static void Add(Driver driver, params string[] options) => driver.Program = driver.Program.With(options);
}
