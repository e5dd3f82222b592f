using Lanelight.Content;
using Lanelight.Play;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>The developers' overlay of a play. Its button goes from a window of text to the skills and on to a metronome.</summary>
public sealed class RhythmGameDebugWindow : PlayComponent
{
    const int DynamicLines = 30, FpsSamples = 600, RecentSamples = 60, StepsPerBeat = 48;
    const int FpsLine = 3, FeverLine = 7;

    static readonly WeakComponent<RhythmGameDebugWindow> debugWindow = new();

    readonly Label staticLabel = Lines("Static", 420, 16, 13).At(-430, 200);
    readonly Label dynamicLabel = Lines("Dynamic", 420, DynamicLines, 11).At(10, 200);
    readonly Label gcCountLabel = Lines("Collections", 420, 1, 14).At(-430, -80);
    readonly SkillDebugWindow skillDebugWindow = SkillDebugWindow.Template().At(0, 60).Hidden();
    readonly string[] staticTextArray = new string[15];
    readonly Queue<string> dynamicTextList = [];
    readonly Queue<float> fpsList = [];
    SceneObject window = null!;
    int state;
    bool metronomeModeFlag;
    float beforePos;
    long lastPicture;

    /// <summary>While it is set, no text is written and the metronome is silent.</summary>
    public static bool stopDebugFlag { get; set; } = true;

    /// <summary>The next play shows not even the button.</summary>
    public static bool invisibleMode { get; set; }

    public static SceneObject Template()
    {
        var debug = new RhythmGameDebugWindow();
        var keys = Row(8,
            Key("Output", OnClickStopDebugWindowButton, 134),
            Key("Heavy", debug.OnClickHeavyButton, 134),
            Key("Dark", debug.OnClickDarkButton, 134));
        debug.window = Picture("Window", "plate_dark", 900, 440).Object
            .AddChildren(debug.staticLabel, debug.dynamicLabel, debug.gcCountLabel, keys.At(-220, -180)).At(0, 60).Hidden();
        return Group("", EdgeButton("DBG", -40, debug.OnClickButton), debug.window, debug.skillDebugWindow).Add(new Panel()).Add(debug);
    }

    public static void OnClickStopDebugWindowButton() => stopDebugFlag = !stopDebugFlag;

    /// <summary>Adds a line to the running text of the play that shows, if one does.</summary>
    public static void AddDynamicTextStatic(string text) => debugWindow.Target?.AddDynamicText(text);

    public void AddDynamicText(string text)
    {
        if (stopDebugFlag)
            return;
        dynamicTextList.Enqueue(text);
        if (dynamicTextList.Count > DynamicLines)
            dynamicTextList.Dequeue();
        dynamicLabel.Text = string.Join('\n', dynamicTextList);
    }

    public void SetStaticLabel(string text, int index)
    {
        if (stopDebugFlag)
            return;
        staticTextArray[index] = text;
        staticLabel.Text = string.Join('\n', staticTextArray);
    }

    /// <summary>The metronome goes on through the fourth press, which only leads back to the first.</summary>
    public void OnClickButton()
    {
        state = (state + 1) % 4;
        (window.Active, skillDebugWindow.Object.Active, metronomeModeFlag) = (state == 1, state == 2, state is 3 or 0);
    }

    /// <summary>Loads the screen with fifty faint pictures for fifteen seconds.</summary>
    public void OnClickHeavyButton()
    {
        var random = Random.Shared;
        var pictures = Enumerable.Range(0, 50).Select(_ => Picture("Load", "rays", 100 - random.Next(80), 80 - random.Next(70))
            .Tinted(Color.White.WithAlpha(0.09f)).At(random.Next(-800, 800), random.Next(-600, 600)).Object);
        var load = WidgetUtil.InstantiateTemplate(() => Group("", [.. pictures]), Object, "Heavy");
        load.Animate(0, 1, 15, static _ => { }).Then(load.Destroy);
    }

    /// <summary>Makes the cover behind the lanes a tenth lighter, and black again after white.</summary>
    public void OnClickDarkButton()
    {
        var cover = InGameManager_.BgCoverManager.Sprite;
        var grey = cover.Color.R >= 0.99f ? 0 : Math.Min(1, cover.Color.R + 0.1f);
        cover.Color = new Color(grey, grey, grey, cover.Color.A);
    }

    protected override void OnWake()
    {
        debugWindow.Target = this;
        skillDebugWindow.Follow(InGameManager_.SituationSkillManager_);
        InGameManager_.OnJudgeNote += (lane, kind, result, _) => AddDynamicTextStatic($"{lane} {kind} {result}");
        Object.Active = !invisibleMode;
    }

    protected override void OnUpdate()
    {
        if (stopDebugFlag)
            return;
        CheckFPS();
        if (metronomeModeFlag)
            Tick(InGameManager_.NoteManager_.MusicBeatProgress);
        if (!window.Active)
            return;
        printFeverPointForDebugWindow(InGameManager_.FeverTimeManager);
        gcCountLabel.Text = $"Collections: {GC.CollectionCount(0)}";
    }

    /// <summary>By the machine's clock, since all steps count the same. Both means read 0 until all samples are there.</summary>
    void CheckFPS()
    {
        var now = System.Diagnostics.Stopwatch.GetTimestamp();
        fpsList.Enqueue((float)System.Diagnostics.Stopwatch.GetElapsedTime(lastPicture == 0 ? now : lastPicture, now).TotalSeconds);
        lastPicture = now;
        if (fpsList.Count > FpsSamples)
            fpsList.Dequeue();
        var (recent, all) = fpsList.Count < FpsSamples ? (0, 0) : (1 / fpsList.TakeLast(RecentSamples).Average(), 1 / fpsList.Average());
        SetStaticLabel($"{recent:N2}, {all:N2}", FpsLine);
    }

    /// <param name="position">Within the bar, 48 to a beat.</param>
    void Tick(float position)
    {
        var (beat, beatBefore) = ((int)position / StepsPerBeat, (int)beforePos / StepsPerBeat);
        beforePos = position;
        if (beat == beatBefore)
            return;
        SoundManager.Instance.PlaySEOneShot("game_button");
        if (beat < beatBefore)
            SoundManager.Instance.PlaySEOneShot("perfect8");
    }

    void printFeverPointForDebugWindow(FeverTimeManager fever)
    {
        SetStaticLabel($"FeverP={{{string.Join(", ", fever.FeverPoints)}}} {fever.FeverPoints.Sum()}", FeverLine);
        SetStaticLabel($"FeverCommand = {fever.FeverTimeCommandType}", FeverLine + 1);
        SetStaticLabel($"Fever = {fever.FeverTimeState}", FeverLine + 2);
    }
}
