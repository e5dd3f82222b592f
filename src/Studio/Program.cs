// Turns assets/, which people edit, into the bundles that the game loads. Run it in the repository's root;
// every build of the game does, and only what changed is made again.
//
//   assets/areas      the areas of the town: grids, scenery, spots
//   assets/fonts      the fonts, also for words in pictures
//   assets/pictures   drawings as SVG; bundles.txt says which bundle and asset each goes to
//   assets/skeletons  bones and motions of the small figures and the town's things
//   assets/songs      scores, their recordings, charts
//   assets/sounds     effects and voices
//   assets/stories    the scenes, as plays
//   assets/texts      what players read
//   assets/world      the tables of the demo world
//
//   artifacts/content/NAME.bundle   one file for each bundle, NAME as the game asks for it ("thumb/common");
//                                   what ships with the game instead of being downloaded is in "builtin/…"
//   artifacts/content/catalogue.bin   what can be downloaded, and when: see Catalogue
//   artifacts/content/world         the messages that the server hands out
//
//   --sheets FOLDER   also draws a contact sheet of every picture and atlas
//   render SONG, chart SONG, look SONG FOLDER   work on a song instead; see assets/songs/README.md

using System.Diagnostics;
using Lanelight.Studio;
using Lanelight.Studio.ActionSets;
using Lanelight.Studio.Areas;
using Lanelight.Studio.HalfFigures;
using Lanelight.Studio.Pictures;
using Lanelight.Studio.Skeletons;
using Lanelight.Studio.Songs;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.Stories;
using Lanelight.Studio.Texts;
using Lanelight.Studio.World;
using SkiaSharp;

const string Output = "artifacts/content";

var time = Stopwatch.StartNew();
// Without it, Skia paints with the instructions that every processor has, at two thirds of the speed.
SKGraphics.Init();
try
{
    if (args is [not "--sheets", ..])
        return SongCommands.Run(args);
    foreach (var song in SongFolder.Find().Where(song => !song.IsListed))
        Console.WriteLine($"{song.Name} is left out of the game: assets/world/songs.csv has no line with its id");

    IEnumerable<IStep>[] areas =
    [
        PictureSteps.All(), HalfFigureSteps.All(), SkeletonSteps.All(), SongSteps.All(), SoundSteps.All(),
        StorySteps.All(), TextSteps.All(),
        AreaSteps.All(), ActionSetSteps.All(),
    ];
    var steps = areas.SelectMany(area => area).ToList();
    // What doesn't fit together is said before the long work.
    ShownPictures.Check(new Tables("assets/world"), steps);
    var built = WorldFiles.Build(Output);
    built += new Builder(Output) { Progress = percent => Console.WriteLine($"content: {percent} %") }.Build(steps);
    Catalogue.Write(Output);

    if (args is ["--sheets", var folder])
        ContactSheets.Draw(Output, folder);
    if (built > 0)
        Console.WriteLine($"content: {built} assets built in {time.Elapsed.TotalSeconds:0.0} s");
    return 0;
}
catch (BadAssetException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
catch (BadAssetsException e)
{
    foreach (var fault in e.Faults)
        Console.Error.WriteLine(fault);
    return 1;
}
catch (Exception e) when (FileFault(e) is { } fault)
{
    Console.Error.WriteLine($"Studio: error STUDIO: {fault.Message}");
    return 1;
}

// What the system refuses, such as a locked file or more room on a full disk; its message names the file.
static Exception? FileFault(Exception e) =>
    new AggregateException(e).Flatten().InnerExceptions.FirstOrDefault(one => one is IOException or UnauthorizedAccessException);
