using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>
/// Shows members and lets them call out at a long combo, for a skill and in a fever chance. One cut-in plays at a
/// time: those of combos wait in a queue, the others take over at once. Turned off, they are still heard.
/// </summary>
public sealed partial class InGameCutinController : PlayPart
{
    public enum CutinType { Combo, Skill, FeverChanceClear, FeverChanceFinish }

    public enum ExecuteType { WaitQueue, ForceExecute, ForceExecuteClearQueue }

    const int resourcePoolSize = 8;
    const float PulseDegreesPerFrame = 20;

    /// <summary>Those that wait behind the one on screen; more than the pool holds are dropped.</summary>
    readonly Queue<CutinTypeResource> queue = new(resourcePoolSize);
    CutinTypeResource? currentResource;
    LiveCoreSettingsProtoData.CharacterCutIn cutinMode;
    float sharedDegree;

    public required Animator Animator { get; init; }
    public required InGameCutinElement ElementLeft { get; init; }
    public required InGameCutinElement ElementRight { get; init; }
    public required InGameCutinElement ElementCenterBig { get; init; }

    /// <summary>By display index.</summary>
    public required InGameCutinElement[] ElementFevers { get; init; }

    /// <summary>Keeps all its pictures darker than the notes.</summary>
    public float Brightness { get; init; } = 1;

    /// <summary>The pulse that all decorations follow together.</summary>
    public Vector2 SharedVaskScale { get; private set; }
    public float SharedAlpha { get; private set; } = 1;

    /// <summary>The kind that is on screen; none between cut-ins.</summary>
    public CutinType? CurrentCutin => currentResource?.cutinType;

    public void Initialize(LiveCoreSettingsProtoData.CharacterCutIn mode)
    {
        cutinMode = mode;
        foreach (var picture in Object.GetAllBelow<Drawable>(withInactive: true))
            picture.Color *= new Color(Brightness, Brightness, Brightness);

        var play = InGameManager_;
        play.SituationSkillManager_.RegisterPlaySituationSkillCallback((skill, _) =>
            RegisterCutin(CutinType.Skill, skill.charaIndex, ExecuteType.ForceExecuteClearQueue));
        play.FeverTimeManager.RegisterCallbackFeverStatePassConditionsChanged(onPassConditionsChanged);
        play.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged(onFeverCommandChanged);
        play.ComboCharacterEffectManager.ComboCharacterEffectCallback = _ => RegisterCutin(CutinType.Combo, 0, ExecuteType.WaitQueue);
    }

    public void RegisterCutin(CutinType cutinType, int characterIndex, ExecuteType executeType)
    {
        var cutin = new CutinTypeResource(cutinType, characterIndex);
        if (currentResource != null && executeType == ExecuteType.WaitQueue)
        {
            if (queue.Count < resourcePoolSize - 1)
                queue.Enqueue(cutin);
            return;
        }
        if (executeType == ExecuteType.ForceExecuteClearQueue)
            queue.Clear();
        ResetPictures();
        Begin(cutin);
    }

    /// <summary>Ends the one on screen at once, and begins the next that waits.</summary>
    public void StopCurrentCutin()
    {
        ResetPictures();
        Finish();
    }

    /// <summary>The song is over: nothing more waits, and no chance is left standing.</summary>
    public override void OutroAnimation()
    {
        queue.Clear();
        if (CurrentCutin == CutinType.FeverChanceClear)
            StopCurrentCutin();
    }

    protected override void OnUpdate()
    {
        sharedDegree = (sharedDegree + PulseDegreesPerFrame) % 360;
        var sharedSin = MathF.Sin(float.DegreesToRadians(sharedDegree));
        (SharedVaskScale, SharedAlpha) = (new Vector2(0.9f + 0.1f * sharedSin), 0.75f + 0.25f * sharedSin);
        // Nobody calls out into a pause.
        var isHeld = InGameManager_.GameStateCurrent_.IsHeld();
        Animator.Speed = isHeld ? 0 : 1;
        if (currentResource is { } cutin && !isHeld)
            Advance(cutin.cutinType);
    }

    void Finish()
    {
        currentResource = null;
        if (queue.TryDequeue(out var next))
            Begin(next);
    }

    void onPassConditionsChanged(int index, FeverTimeState state, int rest)
    {
        if (rest > 0 || IsLit(index))
            return;
        if (CurrentCutin == CutinType.FeverChanceClear)
            AddFeverChanceCutin(index);
        else
            RegisterCutin(CutinType.FeverChanceClear, index, ExecuteType.ForceExecuteClearQueue);
    }

    void onFeverCommandChanged(GameCommandType command, FeverTimeState before, FeverTimeState after)
    {
        if (command == GameCommandType.FeverReady)
        {
            if (before is FeverTimeState.None or FeverTimeState.FeverLevel_1)
                CallOutChance();
        }
        else if (command == GameCommandType.FeverStart && after is FeverTimeState.FeverLevel_1 or FeverTimeState.FeverLevel_2)
        {
            RegisterCutin(CutinType.FeverChanceFinish, 0, ExecuteType.ForceExecuteClearQueue);
            Say(voices.Line(CutinLine.feverStart, RandomMember()));
        }
        else if (CurrentCutin == CutinType.FeverChanceClear)
            StopCurrentCutin();
    }

    /// <summary>A cut-in that plays or waits, and whom it is about.</summary>
    readonly record struct CutinTypeResource(CutinType cutinType, int characterIndex);
}

/// <summary>A place in a cut-in where a member's picture is shown; empty without one.</summary>
public sealed class InGameCutinElement : Component
{
    public required Image Texture { get; init; }

    public void AttachTexture(Texture? tex) => Texture.Texture = tex;
}

/// <summary>Lets a decoration on its object follow the cut-ins' pulse.</summary>
public sealed class InGameCutinVaskSharedAnim : Component
{
    InGameCutinController? cutinController;

    public required Widget Widget { get; init; }

    protected override void OnStart() => cutinController = Object.GetAbove<InGameCutinController>();

    protected override void OnUpdate() => (Widget.Alpha, Object.Scale) = (cutinController!.SharedAlpha, cutinController.SharedVaskScale);
}
