using System.Collections;
using System.Numerics;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Tutorial.TutorialManager;

namespace Lanelight.Play;

partial class InGameManager
{
    const float LineDelay = 0.5f;
    const float IntroSeconds = 1.5f;
    const float MusicDelay = 1;

    /// <summary>From the loading behind the title board to the first pass.</summary>
    public IEnumerator ExecStart()
    {
        if (GameStateCurrent_ != GameState.AwakeEnd)
            yield break;

        var (start, sounds) = (RhythmGameStartData.Instance, SoundManager.Instance);
        Members = Room?.Members ?? StageMember.OfDeck(start);
        var loading = StartRoutine(LoadParts());
        var sendingPictures = StartRoutine(SendPicturesWhile(loading));
        yield return SideBySide(
        [
            sounds.LoadSoundBundleAsync(PlayContent.SoundBundle),
            start.remoteTestMusicFlag ? null
                : sounds.LoadSoundBundleAsync(PlayContent.MusicBundle, new HashSet<string> { MusicManager.Cue }),
        ]);
        var (text, style) = (PlayContent.ReadChart(), start.GameStyle);
        var reading = Background.Run(() => PlayableChart.Read(text, style));
        while (!reading.IsCompleted)
            yield return null;
        var chart = reading.Result;
        if (!MusicManager_.LoadMusic() || chart.NoteCount == 0)
        {
            Refuse();
            yield break;
        }

        yield return null;
        yield return OnAwakeStart();
        ButtonManager_.ExecAwakeEnd();
        InitData(chart);
        yield return null;
        yield return NoteManager_.InitResources();
        yield return sendingPictures;
        BgCoverManager.SetupStartCover();
        yield return new Rehearsal(this).Run();
        Begin(chart);
        OnAwakeEnd();
        yield return OnOPDirector();
        yield return Intro();
        yield return startMusicRoutine();
    }

    /// <summary>Begins in the next frame: in this one the whole scene has woken.</summary>
    IEnumerator LoadParts()
    {
        yield return null;
        yield return SideBySide(parts.Select(static part => part.LoadResources()));
    }

    /// <summary>Pictures go to the graphics card as they are asked for, so that few are left to wait for in the end.</summary>
    static IEnumerator SendPicturesWhile(Routine loading)
    {
        do
            yield return PlayArt.MakeReady();
        while (!loading.HasEnded);
    }

    /// <summary>In a few frames, since much of it runs for the first time.</summary>
    IEnumerator OnAwakeStart()
    {
        StageManager.Initialize();
        DamageUtility.CalcDamage();
        SituationSkillManager_.ExecAwakeStart();
        BondsEffectManager.ExecAwakeStart();
        yield return null;
        ButtonManager_.ExecAwakeStart();
        UIManager_.ExecAwakeStart();
        MusicManager_.AwakeStart();
        StackNoticeManager.AwakeStart();
        yield return null;
        foreach (var glow in Object.GetAllBelow<SkillGlow>(withInactive: true))
            glow.AwakeStart();
        foreach (var part in parts)
            part.OnAwakeStart();
        yield return null;
        InGameCutInController.Initialize(RhythmGameStartData.Instance.CharacterCutIn);
        FeverDisplayController.Initialize();
        gayaSoundResource = SoundManager.Instance.PlaySELoop(CrowdNoise, 1, 0.5f);
    }

    void InitData(PlayableChart chart)
    {
        Begin(chart);
        CommandNoteManager_.InitData();
        if (CommandNoteManager_.IsExistCommand)
            SDCharaContoller.AnimationSyncMode = InGameSDCharaContoller.SyncMode.CommandBms;
    }

    /// <summary>Waits for the last of them; what has nothing to do is null.</summary>
    internal IEnumerator SideBySide(IEnumerable<IEnumerator?> acts)
    {
        List<Routine> running = [.. acts.OfType<IEnumerator>().Select(StartRoutine)];
        while (running.Exists(static routine => !routine.HasEnded))
            yield return null;
    }

    /// <summary>Notes, clock and life as they are before a chart's first note. The record stays the one that the play woke with.</summary>
    internal void Begin(PlayableChart chart)
    {
        InGameRecord_.maxNoteCount = chart.NoteCount;
        InGameRecord_.InitHitPoint(BMSDefine.DefaultLifeValue, BMSDefine.MaxLifeValue);
        ScoreUtility.InitBaseScore(chart.NoteCount);
        Count(chart, InGameRecord_);
    }

    /// <summary>Until the next <see cref="Begin"/>, this chart is judged into a record of its own, and no listener hears of it.</summary>
    internal void BeginRehearsal(PlayableChart chart)
    {
        var scratch = new InGameRecord(RhythmGamePlayMode.Single) { maxNoteCount = chart.NoteCount };
        scratch.InitHitPoint(BMSDefine.DefaultLifeValue, BMSDefine.MaxLifeValue);
        Count(chart, scratch);
    }

    void Count(PlayableChart chart, InGameRecord record)
    {
        counted = record;
        fold = new JudgementFold(record);
        fold.Counted += OnCounted;
        NoteManager_.InitData(chart);
        SlideNoteManager.Init();
        ResetClock();
    }

    void OnAwakeEnd()
    {
        if (RhythmGameStartData.Instance.GameLightMode == LiveCoreSettingsProtoData.GameLightMode.LightLevel_1)
            RemoveLights();
        CommandNoteManager_.OnExecuteCommandNote += SDCharaContoller.OnExecuteCommandNote;
        if (PsylliumManager != null)
            CommandNoteManager_.OnExecuteCommandNote += PsylliumManager.OnExecuteCommandNote;
        UIManager_.ExecAwakeEnd();
        ShowLife();
        foreach (var part in parts)
            part.OnAwakeEnd();
        LaneKeys.TurnOn(new KeyGuide(this));
        // The music meets an empty young generation. The old one was collected in the scene before, and would hold the title board up.
        GC.Collect(1);
    }

    /// <summary>The light mode plays without glow sticks and without the lamps at the stage's edge.</summary>
    void RemoveLights()
    {
        PsylliumManager?.Object.DestroyNow();
        StageManager.StageBottomLight?.Object.DestroyNow();
        (PsylliumManager, StageManager.StageBottomLight) = (null, null);
        parts.RemoveAll(static part => !part.Exists());
    }

    /// <summary>The title board; when it has gone, the display is there.</summary>
    IEnumerator OnOPDirector()
    {
        ChangeGameState(GameState.OPFirstAnimStart);
        foreach (var part in parts)
            part.ExecStart();
        GameStartAnimation.Play();
        while (GameStateCurrent_ != GameState.OPFirstAnimEnd)
            yield return null;
        UIManager_.ChangeUIAlpha(1);
        ChangeGameState(GameState.OPLastAnimStart);
    }

    /// <summary>The lights go up, the lanes come in and the stage draws near.</summary>
    IEnumerator Intro()
    {
        BgCoverManager.PlayGameStartFadeIn();
        ButtonManager_.FadeInLineUI();
        yield return Wait.Seconds(LineDelay);
        foreach (var part in parts)
            part.IntroAnimation();
        UIManager_.IntroAnimation();
        yield return Wait.Seconds(IntroSeconds);
        PsylliumManager?.FadeOut();
    }

    IEnumerator startMusicRoutine()
    {
        foreach (var part in parts)
            if (part.WaitBeforeMusic() is { } waiting)
                yield return waiting;
        // From here on nothing collects garbage, and taps must be heard at once.
        Mixer.Main.IsPrompt = true;
        yield return Wait.Seconds(MusicDelay);
        if (TutorialManager.Instance.CurrentTutorialState == TutorialState.live)
            ShowHowToPlay();
        else
            ChangeGameState(GameState.PlayingNone);
    }

    /// <summary>The tutorial's song begins when its slides are closed, and can't be paused.</summary>
    void ShowHowToPlay()
    {
        TutorialUtility.ShowSlides("tutorial_slideTitle_b", onFinishTutorialSlide,
            TUTORIAL_SLIDE_TUTORIAL_B1, TUTORIAL_SLIDE_TUTORIAL_B2, TUTORIAL_SLIDE_TUTORIAL_B3, TUTORIAL_SLIDE_TUTORIAL_B4);
        ButtonManager_.PauseButton?.DisableButton();
    }

    void onFinishTutorialSlide() => ChangeGameState(GameState.PlayingNone);

    internal Vector2 ScreenPointOf(int lane)
    {
        var point = GameCamera_.ToScreen(ButtonManager_.GetGirlButton((ButtonType)lane)!.Object.WorldPosition);
        return new Vector2(point.X, point.Y);
    }
}
