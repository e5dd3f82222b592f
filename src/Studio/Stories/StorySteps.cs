/*
 * Builds the steps that put the plays into the game's bundles. All reads the vocabulary, then
 * Compile matches the scripts in the folder with the bookings from Programme and has Director turn
 * each pair into a scene. From the same scenes come the script assets and, grouped by voice
 * bundle, the lists of stocks that their talks use. The built-in scenes take a shorter way,
 * without bookings and without a list of stocks, and StockStep makes the stocks themselves.
 */
using System.Text;
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Stories;

/// <summary>
/// What the game gets of the plays: the scenes, the members' stocks of phrases, and for each chapter or group of talks a voice
/// bundle that only names the stocks it depends on.
/// </summary>
public static class StorySteps
{
    const string BuiltInFile = "assets/stories/rehearsal.txt";

    public static IEnumerable<IStep> All()
    {
        var known = Vocabulary.Read();
        var scenes = Compile("assets/stories", Programme.Read("assets/world"), known);
        return
        [
            .. scenes.Select(each => SceneStep(each.Booking, each.Scene)),
            .. CompileBuiltIn(known).Select(BuiltInStep),
            .. scenes.GroupBy(each => each.Booking.VoiceBundle, each => each.Scene).Select(VoicesStep),
            .. known.Roles.Values.Where(role => role.HasFigure)
                .Select(role => new StockStep(new(VoiceStock.BundleOf(role.Id), VoiceStock.Of(role)))),
        ];
    }

    /// <exception cref="BadAssetsException">Lines that can't be played, scripts that are missing, scripts that nothing names.</exception>
    public static List<(Booking Booking, ScenarioSceneData Scene)> Compile(string folder, IEnumerable<Booking> programme, Vocabulary known)
    {
        var faults = new Faults();
        var scripts = ReadScripts(folder, faults);
        // Stops before the matching, or a script in a file that can't be read would be reported a
        // second time as unwritten.
        faults.Stop();

        var scenes = new List<(Booking, ScenarioSceneData)>();
        foreach (var booking in programme)
        {
            // Taking the script out does two jobs: what is left at the end is what no table names,
            // and an id can be booked only once, since a second booking finds nothing.
            if (scripts.Remove(booking.Id, out var script))
                faults.Try(() => scenes.Add((booking, Director.Compile(script, known))));
            else
                faults.Add(booking.NamedBy.Fault($"nobody has written '{booking.Id}' in {folder}"));
        }
        foreach (var script in scripts.Values)
            faults.Add(script.Heading.Wrong($"no table of the world names '{script.Id}'"));
        faults.Stop();
        return scenes;
    }

    /// <summary>Scenes for developers, which ship with the program and which no table names.</summary>
    static IEnumerable<ScenarioSceneData> CompileBuiltIn(Vocabulary known) =>
        Script.Parse(BuiltInFile, File.ReadAllText(BuiltInFile)).Select(script => Director.Compile(script, known));

    static Dictionary<string, Script> ReadScripts(string folder, Faults faults)
    {
        var scripts = new Dictionary<string, Script>();
        // The fixed order decides which of two scripts with the same id is kept, the first, and
        // which is reported, so the result doesn't hang on how the disk lists its files.
        foreach (var file in Directory.EnumerateFiles(folder, "*.play", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            faults.Try(() =>
            {
                foreach (var script in Script.Parse(file, File.ReadAllText(file)))
                    if (!scripts.TryAdd(script.Id, script))
                        faults.Add(script.Heading.Wrong($"'{script.Id}' is already written in {scripts[script.Id].Heading.File}"));
            });
        return scripts;
    }

    static ReadyStep SceneStep(Booking booking, ScenarioSceneData scene) =>
        new(booking.Bundle, $"Scenario{booking.Id}", AssetType.Data, new QovSerializer().Serialize(scene));

    static ReadyStep BuiltInStep(ScenarioSceneData scene) =>
        new("builtin/scenario", $"Scenario/Scenario{scene.scenarioSceneId}", AssetType.Data, new QovSerializer().Serialize(scene));

    /// <summary>
    /// Talks 600 and 619 of the map share group30, for example, so the speakers of both go into one
    /// list.
    /// </summary>
    static ReadyStep VoicesStep(IGrouping<string, ScenarioSceneData> scenes)
    {
        var voices = scenes.SelectMany(scene => scene.talkData).SelectMany(talk => talk.voices);
        // Each speaker is named once and in order of id, so the bytes stay the same when lines or
        // scenes change places.
        var stocks = voices.Select(voice => VoiceStock.SpeakerOf(voice.voiceId)).Distinct().Order().Select(VoiceStock.BundleOf);
        return new(scenes.Key, Bundle.DependenciesAsset, AssetType.Text, Encoding.UTF8.GetBytes(string.Join('\n', stocks)));
    }
}

/// <summary>A member's stock: what is said once serves pages of every length.</summary>
sealed record StockStep(VoiceStep Phrases) : IStep
{
    public string Bundle => Phrases.Bundle;

    public string Asset => Phrases.Asset;

    public AssetType Type => Phrases.Type;

    public IReadOnlyList<string> Inputs => Phrases.Inputs;

    public string Settings => Phrases.Settings;

    public IEnumerable<Type> Tools => [typeof(VoiceStep)];

    /// <summary>
    /// Has the inner step make the phrases, then replaces each cue with those that
    /// VoiceStock.ForPages derives from it. The other members pass on the inner step's values,
    /// except Tools, which names its type.
    /// </summary>
    public byte[] Build() => new CueSheet([.. CueSheet.Read(Phrases.Build()).Cues.SelectMany(VoiceStock.ForPages)]).ToBytes();
}
