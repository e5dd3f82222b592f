// dotnet run --project bench -c Release -- --filter '*FrameBench*'
// dotnet run --project bench -c Release -- music [SECONDS [BUSY THREADS]]
// dotnet run --project bench -c Release -- steps [SECONDS [BUSY THREADS]]
// dotnet run --project bench -c Release -- cards
// dotnet run --project bench -c Release -- member-list
// dotnet run --project bench -c Release -- half-figures
// dotnet run --project bench -c Release -- small-figures
// dotnet run --project bench -c Release -- presents
// dotnet run --project bench -c Release -- training
// dotnet run --project bench -c Release -- decks
// dotnet run --project bench -c Release -- story
// dotnet run --project bench -c Release -- enter
// dotnet run --project bench -c Release -- content sizes|first|again
// dotnet run --project bench -c Release -- server [SECONDS]
// dotnet run --project bench -c Release -- play SONG DIFFICULTY [BUSY THREADS, for a play in real time]
// dotnet run --project bench -c Release -- fever SONG DIFFICULTY

using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Lanelight.Bench.Client;
using Lanelight.Bench.Content;
using Lanelight.Bench.Engine;
using Lanelight.Bench.Play;
using Lanelight.Bench.Sound;

if (args is ["music" or "steps", .. var numbers])
{
    var seconds = numbers is [var first, ..] ? int.Parse(first) : 60;
    var threads = numbers is [_, var second] ? int.Parse(second) : Environment.ProcessorCount;
    if (args[0] == "music")
        MusicAndClock.Run(seconds, threads);
    else
        StepsAndTime.Run(seconds, threads);
    return;
}

if (args is ["server", .. var length])
{
    await ServerLoad.Run(TimeSpan.FromSeconds(length is [var given, ..] ? int.Parse(given) : 4));
    return;
}

if (args is ["half-figures"])
{
    Lanelight.Bench.Models.HalfFigureMeasures.Run();
    return;
}

if (args is ["story"])
{
    Lanelight.Bench.Story.StoryMeasures.Run();
    return;
}

if (args is ["cards"])
{
    Lanelight.Bench.Frame.CardListFling.Run();
    return;
}

if (args is ["member-list"])
{
    Lanelight.Bench.Frame.MemberListMeasures.Run();
    return;
}

if (args is ["small-figures"])
{
    SmallFigures.Run();
    return;
}

if (args is ["content", var figure])
{
    if (figure == "sizes")
        StartMeasures.Sizes();
    else
        StartMeasures.Start(isFirst: figure == "first");
    return;
}

if (args is ["decks"])
{
    Lanelight.Bench.Cards.DeckMeasures.Run();
    return;
}

if (args is ["training"])
{
    Lanelight.Bench.Cards.TrainingSteps.Run();
    return;
}

if (args is ["presents"])
{
    Lanelight.Bench.Events.PresentBoxSteps.Run();
    return;
}

if (args is ["enter"])
{
    Player.EnterOnce();
    return;
}

if (args is ["fever", var feverSong, var feverDifficulty])
{
    PlayMeasures.Steps(int.Parse(feverSong), feverDifficulty, players: 5);
    return;
}

if (args is ["play", var song, var difficulty, .. var busy])
{
    if (busy is [var count, ..])
        PlayMeasures.Clock(int.Parse(song), difficulty, int.Parse(count));
    else
        PlayMeasures.Steps(int.Parse(song), difficulty, players: null);
    return;
}

// In this process: the game's content and native libraries are already here.
var job = Job.Default.WithToolchain(InProcessEmitToolchain.Instance).AsDefault();
BenchmarkSwitcher.FromAssembly(System.Reflection.Assembly.GetExecutingAssembly())
    .Run(args, DefaultConfig.Instance.AddJob(job).WithArtifactsPath("artifacts/bench"));
