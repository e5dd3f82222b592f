/*
 * Lists the build steps of the half-figures from their texts and drawings. All first checks the
 * menu texts, then yields the steps of the shared bundle, then for each person an atlas of head
 * and hands, followed by the steps of each costume. Motions, physics and rigs are computed while
 * the steps are listed and travel as finished bytes. A mistake in a text is therefore thrown out
 * of the enumeration and ends it.
 */
using System.Text;
using Lanelight.Engine.Deforming;
using Lanelight.Engine.Formats;
using Lanelight.Studio.Pictures;
using Lanelight.Studio.World;

namespace Lanelight.Studio.HalfFigures;

/// <summary>
/// The bundles of the half-figures. "deform/model" has the motions, expressions and physics of all; "deform/member/001" a person's
/// head and hands; "deform/chara/001_casual" the costume's pictures, the rig to measure, and the list of where the rest lies.
/// </summary>
public static class HalfFigureSteps
{
    /// <summary>
    /// Paths are relative, so the program must run from the folder that holds "assets".
    /// </summary>
    const string Folder = "assets/figures/half", People = "assets/pictures/members";
    /// <summary>
    /// Layers names the atlas in the member's bundle as well as in the costume's; the build data
    /// finds both by it.
    /// </summary>
    const string BaseBundle = "deform/model", Layers = "layers";

    /// <summary>Begins the names of the costumes with which a figure has nothing on its head.</summary>
    const string Bareheaded = "bareheaded";

    /// <summary>A pixel for a pixel on a screen 1080 high, and small enough to be sent to the graphics card within a step.</summary>
    const float Scale = 1.6f;

    /// <summary>
    /// Reads the file again at each call, so keep the result where it is needed in a loop.
    /// </summary>
    public static string[] MotionNames => [.. Entries("motion").Keys];

    public static string[] ExpressionNames => [.. Entries("expression").Keys];

    /// <summary>What the half-figures can wear, as in "016_lantern".</summary>
    public static string[] CostumeKeys => [.. Homes.SelectMany(home => Subfolders(home).Select(costume => KeyOf(home, costume)))];

    /// <summary>
    /// A person without a folder "half" has no half-figure and is passed over.
    /// </summary>
    static IEnumerable<string> Homes => Subfolders(People).Select(person => $"{person}/half").Where(Directory.Exists);

    /// <summary>
    /// From ".../001_name/half" takes the last folder but one and of that the part before "_",
    /// which is "001".
    /// </summary>
    static string IdOf(string home) => home.Split('/')[^2].Split('_')[0];

    static string KeyOf(string home, string costume) => $"{IdOf(home)}_{Path.GetFileName(costume)}";

    public static IEnumerable<IStep> All()
    {
        CheckMenuLines();
        var rig = Line.Read($"{Folder}/rig.txt");
        var parameters = RigReader.ParametersIn(rig);
        var acting = new ActingReader(parameters, Line.Read($"{Folder}/poses.txt"));
        var (shared, build) = SharedAssets(acting);
        foreach (var step in shared)
            yield return step;

        foreach (var home in Homes)
        {
            // Only the rests differ between people. Number and order of the parameters stay, as
            // the rig's factors refer to them by index.
            var (measures, resting) = Figure(Line.Read($"{home}/figure.txt"), parameters, acting);
            // Made once for a person; all their costumes refer to its bundle.
            var member = new AtlasStep($"deform/member/{IdOf(home)}", Layers, Drawings(home), Scale);
            yield return member;
            foreach (var costume in Subfolders(home))
            {
                var isBareheaded = Path.GetFileName(costume).StartsWith(Bareheaded, StringComparison.Ordinal);
                // The rig's text is parsed once but read anew for each costume, since measures and
                // pictures decide its numbers and parts. For a bareheaded costume a picture such
                // as "worn_hat" counts as absent even if its file exists, so parts that show one
                // must be optional in the rig.
                var model = RigReader.Read($"{Folder}/rig.txt", rig, resting, measures,
                    (slot, picture) => File.Exists($"{(slot == RigReader.MemberSlot ? home : costume)}/{picture}.svg")
                        && !(isBareheaded && picture.StartsWith("worn_", StringComparison.Ordinal)));
                foreach (var step in CostumeSteps($"deform/chara/{KeyOf(home, costume)}", costume, member.Bundle, model, build))
                    yield return step;
            }
        }
    }

    /// <summary>
    /// The menus name motions and expressions by text. Checked here, a renamed motion stops the
    /// build at the first line that still has the old name.
    /// </summary>
    static void CheckMenuLines()
    {
        (string Column, string[] Known)[] columns = [("motion", MotionNames), ("expression", ExpressionNames)];
        foreach (var line in new Table("assets/world/menu_lines.csv").Entries.Concat(new Table("assets/world/profile_lines.csv").Entries))
            foreach (var (column, known) in columns)
                if (!known.Contains(line[column]))
                    throw line.Fault($"'{line[column]}' is no {column}; there are: {string.Join(", ", known)}");
    }

    /// <summary>
    /// The list of dependencies names the two other bundles, one on each line, because the build
    /// data points into both.
    /// </summary>
    static IStep[] CostumeSteps(string bundle, string costume, string memberBundle, DeformRig model, VaskDeformBuildData shared)
    {
        // The order of the textures is that of RigReader's slots, 0 for the member and 1 for the
        // costume. Change one only with the other. The rest of the build data is the same for all
        // figures.
        var build = shared with { model = new(bundle, "model"), textures = [new(memberBundle, Layers), new(bundle, Layers)] };
        return
        [
            new AtlasStep(bundle, Layers, Drawings(costume), Scale),
            new ReadyStep(bundle, build.model.fileName, AssetType.Data, model.ToBytes()),
            new ReadyStep(bundle, VaskDeformBuildData.AssetName, AssetType.Data, build.ToBytes()),
            new ReadyStep(bundle, Bundle.DependenciesAsset, AssetType.Text, Encoding.UTF8.GetBytes($"{BaseBundle}\n{memberBundle}")),
        ];
    }

    /// <summary>The base bundle, and build data that names all of it.</summary>
    static (List<IStep>, VaskDeformBuildData) SharedAssets(ActingReader acting)
    {
        var steps = new List<IStep>();
        // Adds the step and returns the path to its asset in one go, so that the build data names
        // just what the bundle gets.
        BundlePathData Add(string asset, byte[] data)
        {
            steps.Add(new ReadyStep(BaseBundle, asset, AssetType.Data, data));
            return new(BaseBundle, asset);
        }

        var motions = Entries("motion");
        // The file may be absent; the build data then holds an empty path for the transitions.
        var transitions = File.Exists($"{Folder}/transitions.txt") ? Line.Read($"{Folder}/transitions.txt") : [];
        // The list of steps fills up while these arguments are worked out. Model and textures stay
        // empty here, as CostumeSteps sets them for each costume.
        return (steps, new(
            model: new(),
            physics: Add("physics", acting.Physics(Line.Read($"{Folder}/physics.txt")).ToBytes()),
            textures: [],
            transition: transitions is [] ? new() : Add("transitions", ActingReader.Transitions(transitions, motions.Keys).ToBytes()),
            motions: [.. motions.Select(motion => Add($"{motion.Key}.motion", acting.Motion(motion.Value).ToBytes()))],
            expressions: [.. Entries("expression").Select(face => Add($"{face.Key}.face", acting.ExpressionJson(face.Value)))]));
    }

    /// <summary>A person's measures, and the parameters with the arms resting in their stance; "-" leaves the rig's rest.</summary>
    static (Dictionary<string, float>, RigParameter[]) Figure(List<Line> lines, RigParameter[] parameters, ActingReader acting)
    {
        var (measures, rests) = (new Dictionary<string, float>(), new Dictionary<string, float>());
        foreach (var line in lines)
        {
            line.RefuseInner();
            // "stance LEFT RIGHT" names a pose for each arm; any other line is a measure with its
            // number. Columns at rest are dropped, so that those parameters keep the rest from the
            // rig.
            if (line.Words is ["stance", var left, var right])
                rests = acting.Pose(line, left, "L").Concat(acting.Pose(line, right, "R"))
                    .Where(rest => !float.IsNaN(rest.Value)).ToDictionary();
            else
                measures[line.Name] = (float)line.Double(1);
        }
        return (measures, [.. parameters.Select(each => each with { Rest = rests.GetValueOrDefault(each.Name, each.Rest) })]);
    }

    static OrderedDictionary<string, Line> Entries(string kind) => ActingReader.ByName(Line.Read($"{Folder}/{kind}s.txt"), kind);

    static string[] Subfolders(string folder) => Sorted(Directory.EnumerateDirectories(folder));

    static string[] Drawings(string folder) => Sorted(Directory.EnumerateFiles(folder, "*.svg"));

    /// <summary>
    /// The same order and slashes on every system: IdOf splits at "/", and the steps come in the
    /// order of these paths.
    /// </summary>
    static string[] Sorted(IEnumerable<string> paths) => [.. paths.Select(path => path.Replace('\\', '/')).Order(StringComparer.Ordinal)];
}
