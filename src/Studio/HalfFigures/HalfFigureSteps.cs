using System.Text;
using Lanelight.Engine.Deforming;
using Lanelight.Engine.Formats;
using Lanelight.Studio.Pictures;

namespace Lanelight.Studio.HalfFigures;

/// <summary>
/// The bundles of the half-figures. "deform/model" has the motions, expressions and physics of all; "deform/member/001" a person's
/// head and hands; "deform/chara/001_casual" the costume's pictures, the rig to measure, and the list of where the rest lies.
/// </summary>
public static class HalfFigureSteps
{
    public const string Folder = "assets/figures/half";

    const string BaseBundle = "deform/model", Layers = "layers";

    /// <summary>A pixel for a pixel on a screen 1080 high, and small enough to be sent to the graphics card within a step.</summary>
    const float Scale = 1.6f;

    public static string[] MotionNames => [.. Entries(Folder, "motion").Keys];

    public static string[] ExpressionNames => [.. Entries(Folder, "expression").Keys];

    public static IEnumerable<IStep> All(string folder = Folder, string people = "assets/pictures/members")
    {
        var rig = Line.Read($"{folder}/rig.txt");
        var parameters = RigReader.ParametersIn(rig);
        var acting = new ActingReader(parameters, Line.Read($"{folder}/poses.txt"));
        var (shared, build) = SharedAssets(folder, acting);
        foreach (var step in shared)
            yield return step;

        foreach (var home in Subfolders(people).Select(person => $"{person}/half").Where(Directory.Exists))
        {
            var id = home.Split('/')[^2].Split('_')[0];
            var (measures, resting) = Figure(Line.Read($"{home}/figure.txt"), parameters, acting);
            var member = new AtlasStep($"deform/member/{id}", Layers, Drawings(home), Scale);
            yield return member;
            foreach (var costume in Subfolders(home))
            {
                var model = RigReader.Read($"{folder}/rig.txt", rig, resting, measures,
                    (slot, picture) => File.Exists($"{(slot == RigReader.MemberSlot ? home : costume)}/{picture}.svg"));
                foreach (var step in CostumeSteps($"deform/chara/{id}_{Path.GetFileName(costume)}", costume, member.Bundle, model, build))
                    yield return step;
            }
        }
    }

    static IStep[] CostumeSteps(string bundle, string costume, string memberBundle, DeformRig model, VaskDeformBuildData shared)
    {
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
    static (List<IStep>, VaskDeformBuildData) SharedAssets(string folder, ActingReader acting)
    {
        var steps = new List<IStep>();
        BundlePathData Add(string asset, byte[] data)
        {
            steps.Add(new ReadyStep(BaseBundle, asset, AssetType.Data, data));
            return new(BaseBundle, asset);
        }

        var motions = Entries(folder, "motion");
        var transitions = File.Exists($"{folder}/transitions.txt") ? Line.Read($"{folder}/transitions.txt") : [];
        return (steps, new(
            model: new(),
            physics: Add("physics", acting.Physics(Line.Read($"{folder}/physics.txt")).ToBytes()),
            textures: [],
            transition: transitions is [] ? new() : Add("transitions", ActingReader.Transitions(transitions, motions.Keys).ToBytes()),
            motions: [.. motions.Select(motion => Add($"{motion.Key}.motion", acting.Motion(motion.Value).ToBytes()))],
            expressions: [.. Entries(folder, "expression").Select(face => Add($"{face.Key}.face", acting.ExpressionJson(face.Value)))]));
    }

    /// <summary>A person's measures, and the parameters with the arms resting in the person's stance.</summary>
    static (Dictionary<string, float>, RigParameter[]) Figure(List<Line> lines, RigParameter[] parameters, ActingReader acting)
    {
        var (measures, rests) = (new Dictionary<string, float>(), new Dictionary<string, float>());
        foreach (var line in lines)
        {
            if (line.Words is ["stance", var left, var right])
                rests = acting.Pose(line, left, "L").Concat(acting.Pose(line, right, "R")).ToDictionary();
            else
                measures[line.Name] = (float)line.Double(1);
        }
        return (measures, [.. parameters.Select(each => each with { Rest = rests.GetValueOrDefault(each.Name, each.Rest) })]);
    }

    static OrderedDictionary<string, Line> Entries(string folder, string kind) => ActingReader.ByName(Line.Read($"{folder}/{kind}s.txt"), kind);

    static string[] Subfolders(string folder) => Sorted(Directory.EnumerateDirectories(folder));

    static string[] Drawings(string folder) => Sorted(Directory.EnumerateFiles(folder, "*.svg"));

    static string[] Sorted(IEnumerable<string> paths) => [.. paths.Select(path => path.Replace('\\', '/')).Order(StringComparer.Ordinal)];
}
