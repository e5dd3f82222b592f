/*
 * Guards the layering of the source by reading project files and source text. One test compares
 * the references of each project with a list of allowed ones. The other searches the files of each
 * folder under Game for names that belong to another folder, and asks MayKnow whether that is
 * permitted. A new folder is covered without a change here, and ranks above the foundations unless
 * it is added to them.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Lanelight.Game.Tests;

/// <summary>Who may know whom, as docs/architecture.md draws it.</summary>
public sealed partial class ArrowTests
{
    static readonly string[] Foundations = ["Frame", "Client", "Content"];

    static readonly string Sources = Path.Combine(Repository.Root, "src");

    [Theory]
    [InlineData("Engine")]
    [InlineData("Protocol", "Protocol.Generator")]
    [InlineData("Studio", "Engine", "Protocol")]
    [InlineData("Server", "Protocol")]
    [InlineData("Game", "Engine", "Protocol", "Server")]
    public void Projects_refer_only_to_those_below_them(string project, params string[] allowed)
    {
        // References that only order the build, marked with ReferenceOutputAssembly="false", do
        // not count as knowing the other project.
        var references = XDocument.Load(Path.Combine(Sources, project, $"{project}.csproj")).Descendants("ProjectReference")
            .Where(reference => (string?)reference.Attribute("ReferenceOutputAssembly") != "false")
            .Select(reference => Path.GetFileNameWithoutExtension((string)reference.Attribute("Include")!));

        // Only surplus references fail; an allowed one that the project does not use passes.
        Assert.Empty(references.Except(allowed));
    }

    [Fact]
    public void Subsystems_know_only_those_that_they_may()
    {
        var game = Path.Combine(Sources, "Game");
        var subsystems = Directory.GetDirectories(game).Select(folder => Path.GetFileName(folder)).ToList();
        var types = typeof(Boot.Session).Assembly.GetTypes().Select(type => type.FullName).ToHashSet();

        // "Lanelight.Play" points to Play by its second word. "Play.NoteManager" points to Play
        // only if Lanelight.Play.NoteManager is a real type, so a property that shares a folder's
        // name raises no alarm. Comments and strings are searched too, as the files are read as
        // plain text.
        var faults =
            from subsystem in subsystems
            from file in Directory.EnumerateFiles(Path.Combine(game, subsystem), "*.cs", SearchOption.AllDirectories)
            from name in DottedName().Matches(File.ReadAllText(file))
            let first = name.Groups["first"].Value
            let other = first == "Lanelight" ? name.Groups["second"].Value : types.Contains($"Lanelight.{name}") ? first : null
            where (other == "Server" || subsystems.Contains(other)) && !MayKnow(subsystem, other)
            select $"{Path.GetRelativePath(game, file)} knows {other}";

        Assert.Empty(faults.Distinct());
    }

    /// <summary>
    /// Cards may know Play, and both may know Client, but Client may not know Cards: a foundation
    /// knows only foundations. Server and DevTools are open to Boot alone, apart from DevTools
    /// knowing itself.
    /// </summary>
    static bool MayKnow(string subsystem, string other) => subsystem == other || other switch
    {
        "Server" or "DevTools" => subsystem == "Boot",
        _ => Foundations.Contains(other) || !Foundations.Contains(subsystem),
    };

    /// <summary>"Lanelight.Play" in a using or a namespace, and "Play.NoteManager" without one.</summary>
    [GeneratedRegex(@"(?<![\w.])(?<first>[A-Z]\w+)\.(?<second>[A-Z]\w+)")]
    private static partial Regex DottedName();
}
