/*
 * Follows the room's fever through callbacks of FeverTimeManager and turns them into animator
 * states. Chart commands lead from None to FeverChance, and from there to Fever or FeverFailed.
 * During the chance, reports of the notes still needed move this player's gauge and gather a bit
 * for each player who is done; when everybody is, a flag lets the animator go on. Initialize has
 * to run first, as it registers the callbacks. FeverSparkManager listens to the same commands on
 * its own.
 */
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Shows how the fever chance stands for this player and for the room, and the fever itself. Off in a solo play.</summary>
public sealed class FeverTimeDisplayController : PlayComponent
{
    public enum FeverState { None, FeverChance, Fever, FeverFailed }

    internal const string ChanceLayer = "ChanceLayer", AllReadyFlag = "allready";
    internal const string Default = "FC_Default", ChanceIn = "FC_FeverChance_in", Ready = "FC_Ready_inout", FeverIn = "FC_Fever_in";

    const float GaugeSeconds = 0.125f;

    /// <summary>By how much the curtains widen with each beat.</summary>
    const float Breath = 0.03f;

    /// <summary>
    /// The rest last shown for this player; a report that repeats it doesn't start the gauge again.
    /// </summary>
    int feverRestNoteCount = 9999;
    int myIndex;

    /// <summary>A bit for each display index that has enough points.</summary>
    uint successMask;
    (float From, float To, float Passed) gaugeMove = (0, 0, GaugeSeconds);

    public required Animator Animator { get; init; }
    public required GaugeController FcGauge { get; init; }
    public required SceneObject[] Curtains { get; init; }

    public FeverState CurrentFeverState { get; private set; }

    public void Initialize()
    {
        // Without a room the object is switched off and no callback is registered, so the state
        // stays None.
        if (InGameManager_.Room is not { } room)
        {
            Object.Active = false;
            return;
        }
        (CurrentFeverState, successMask, myIndex) = (FeverState.None, 0, room.GetMyDisplayIndex());
        FcGauge.Init(0, 1, 0);
        // The animator makes room for a flag when it is first set; that is now, and not in the song.
        Animator.SetFlag(AllReadyFlag);
        // Also clears the flag that was set just above.
        HideFeverReady();
        InGameManager_.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged(onFeverCommandChanged);
        InGameManager_.FeverTimeManager.RegisterCallbackFeverStatePassConditionsChanged(onPassConditionsChanged);
    }

    public void HideFeverReady()
    {
        Animator.SetFlag(AllReadyFlag, false);
        Animator.Play(Default, layer: ChanceLayer);
    }

    protected override void OnUpdate()
    {
        if (gaugeMove.Passed < GaugeSeconds)
        {
            gaugeMove.Passed += Time.Delta;
            // Runs along the curve and ends exactly on the target, as the share of time is capped
            // at 1. With QuadOut, a move from 0.2 to 0.6 has done three quarters at half time and
            // stands at 0.5.
            FcGauge.Init(0, 1, Between.At(gaugeMove.From, gaugeMove.To, FcGauge.Curve(MathF.Min(1, gaugeMove.Passed / GaugeSeconds))));
        }
        // The width is 1.03 at whole beats and 0.97 halfway between. CopySign keeps the mirrored
        // curtain's scale negative; without it that curtain would flip off the screen.
        var width = 1 + Breath * MathF.Cos(InGameManager_.NoteManager_.MusicBeats * MathF.Tau);
        foreach (var curtain in Curtains)
            curtain.Scale = new Vector2(MathF.CopySign(width, curtain.Scale.X), 1);
    }

    void onFeverCommandChanged(GameCommandType command, FeverTimeState before, FeverTimeState after)
    {
        switch (command)
        {
            case GameCommandType.FeverReady:
                CurrentFeverState = FeverState.FeverChance;
                // A repeated ready command doesn't begin the chance again, which would wipe the
                // bits gathered so far.
                if (before == FeverTimeState.None)
                    BeginChance();
                break;
            case GameCommandType.FeverStart when after == FeverTimeState.FeverLevel_1:
                CurrentFeverState = FeverState.Fever;
                Animator.Play(FeverIn, layer: ChanceLayer);
                break;
            // Must stay below the guarded case: a start command gets here only if it didn't lead
            // to FeverLevel_1, and that counts as failed.
            case GameCommandType.FeverStart or GameCommandType.FeverEnd:
                CurrentFeverState = command == GameCommandType.FeverEnd ? FeverState.None : FeverState.FeverFailed;
                HideFeverReady();
                break;
        }
    }

    void BeginChance()
    {
        successMask = 0;
        // A flag left from an earlier chance would send Ready straight on to AllReady.
        Animator.SetFlag(AllReadyFlag, false);
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CUTIN_AUDIENCE");
        Animator.Play(ChanceIn, layer: ChanceLayer);
    }

    void onPassConditionsChanged(int index, FeverTimeState state, int rest)
    {
        if (CurrentFeverState != FeverState.FeverChance)
            return;
        // Index 2 sets the bit of value 4. Bits are only added during a chance; BeginChance clears
        // them.
        if (rest < 1)
            successMask |= 1u << index;
        if (index == myIndex && rest != feverRestNoteCount)
            ShowOwnProgress(rest);
        // Checked after ShowOwnProgress, which may have just started Ready, the state from which
        // the flag leads on.
        if (InGameManager_.IsEverybody(successMask))
            Animator.SetFlag(AllReadyFlag);
    }

    void ShowOwnProgress(int rest)
    {
        float needed = InGameManager_.FeverTimeManager.FeverChanceNeedNoteCount;
        feverRestNoteCount = rest;
        // Starts from the value now shown, so a report in the middle of a move causes no jump.
        // With 20 needed and 5 left the target is 0.75; needed is a float, so the division keeps
        // its fraction.
        gaugeMove = (FcGauge.CurrentValue, (needed - rest) / needed, 0);
        if (rest < 1)
            Animator.Play(Ready, layer: ChanceLayer);
    }
}

/// <summary>Sets off the bursts of light with which a fever begins.</summary>
public sealed class FeverSparkManager : PlayPart
{
    public required FeverSpark[] Sparks { get; init; }

    /// <summary>
    /// Uses the same condition as the controller's Fever state, so a failed start gives no sparks.
    /// </summary>
    public override void OnAwakeStart() => InGameManager_.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged((command, _, after) =>
    {
        if (command == GameCommandType.FeverStart && after == FeverTimeState.FeverLevel_1)
            foreach (var spark in Sparks)
                spark.Play();
    });
}

public sealed class FeverSpark : Component
{
    internal const string Explosion = "effect_explotion";

    public required Animator Animator { get; init; }

    public void Play()
    {
        // Switched on before the animator is asked to play. Afterwards the object stays on, with
        // the clip's last alpha of 0.
        Object.Active = true;
        Animator.Play(Explosion);
    }
}
