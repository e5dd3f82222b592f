using Lanelight.Engine;
using Lanelight.Play;
using Lanelight.Tutorial;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Lanelight.Game.Tests.Play;

/// <summary>A fresh game for each test, with a song of 120 beats a minute and the player's settings as they are at first.</summary>
public abstract class PlayTest : IDisposable
{
    protected PlayTest()
    {
        Dispose();
        Scene.Add(new SceneObject("Managers", new RhythmGameStartData(), new RhythmGameClearData(), new TutorialManager()));
        TutorialManager.Instance.CompleteForce();
    }

    protected static RhythmGameStartData Start => RhythmGameStartData.Instance;

    public void Dispose()
    {
        App.Begin();
        GC.SuppressFinalize(this);
    }

    /// <summary>The moments of a chart whose codes 01 to 0A stand for a plain note, a flick, slides, skill and fever.</summary>
    protected static List<NoteBatchInformation> Read(params ReadOnlySpan<string> lines) =>
        NoteBatchInformationListFactory.Instance_.CreateNoteBatchInformationList(Chart(lines));

    internal static string Chart(params ReadOnlySpan<string> lines) => $"""
        #BPM 120
        #WAV01normal.wav
        #WAV02flick.wav
        #WAV03slide_a.wav
        #WAV04slide_end_a.wav
        #WAV05slide_b.wav
        #WAV06slide_end_b.wav
        #WAV07slide_end_flick_a.wav
        #WAV08skill.wav
        #WAV09fever_note_flick.wav
        {string.Join('\n', lines!)}
        """;
}
