using System.Collections;
using System.Numerics;
using Lanelight.Content;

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

        yield return SoundManager.Instance.LoadSoundBundleAsync(PlayContent.SoundBundle);
        yield return SoundManager.Instance.LoadSoundBundleAsync(PlayContent.MusicBundle);
        var chart = PlayableChart.Read(PlayContent.ReadChart(), RhythmGameStartData.Instance.GameStyle);
        if (!MusicManager_.LoadMusic() || chart.NoteCount == 0)
        {
            Refuse();
            yield break;
        }

        OnAwakeStart();
        foreach (var part in parts)
            if (part.LoadResources() is { } loading)
                yield return loading;
        NoteManager_.InitResources();
        ButtonManager_.ExecAwakeEnd();
        GameStartAnimation.Cover = StartRoutine(new Rehearsal(this).Run());
        yield return OnOPDirector();
        Begin(chart);
        OnAwakeEnd();
        ButtonManager_.FadeInLineUI();
        yield return Wait.Seconds(LineDelay);
        foreach (var part in parts)
            part.IntroAnimation();
        UIManager_.IntroAnimation();
        yield return Wait.Seconds(IntroSeconds + MusicDelay);
        ChangeGameState(GameState.PlayingNone);
    }

    void OnAwakeStart()
    {
        DamageUtility.CalcDamage();
        ButtonManager_.ExecAwakeStart();
        MusicManager_.AwakeStart();
        UIManager_.ExecAwakeStart();
        foreach (var glow in Object.GetAllBelow<SkillGlow>(withInactive: true))
            glow.AwakeStart();
        foreach (var part in parts)
            part.OnAwakeStart();
        gayaSoundResource = SoundManager.Instance.PlaySELoop(CrowdNoise, 1, 0.5f);
    }

    /// <summary>Everything as it is before the first note of a chart.</summary>
    internal void Begin(PlayableChart chart)
    {
        InGameRecord_ = new InGameRecord(RhythmGameStartData.Instance.PlayMode) { maxNoteCount = chart.NoteCount };
        InGameRecord_.InitHitPoint(BMSDefine.DefaultLifeValue, BMSDefine.MaxLifeValue);
        fold = new JudgementFold(InGameRecord_);
        fold.Counted += OnCounted;
        ScoreUtility.InitBaseScore(chart.NoteCount);
        NoteManager_.InitData(chart);
        SlideNoteManager.Init();
        ResetClock();
    }

    void OnAwakeEnd()
    {
        GC.Collect();
        UIManager_.ExecAwakeEnd();
        foreach (var part in parts)
            part.OnAwakeEnd();
        LaneKeys.TurnOn(new KeyGuide(this));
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

    internal Vector2 ScreenPointOf(int lane)
    {
        var point = GameCamera_.ToScreen(ButtonManager_.GetGirlButton((ButtonType)lane)!.Object.WorldPosition);
        return new Vector2(point.X, point.Y);
    }
}
