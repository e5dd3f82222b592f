using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>One half-figure on a stage: who it is, what it wears, whether it is on, and where. A smaller z stands in front.</summary>
public sealed class EventCharacter : Component
{
    const string MoveTween = "updatePositionX", RiseTween = "rise";
    const float SpeakerRise = 8, ListenerSize = 0.97f, SpotlightTime = 0.15f;

    Action? onFadeEnd;
    bool isListening;

    public enum DisplayStatus { NoneAppear, Hide, Appear }

    /// <summary>How far the mouth opens, step by step, while a line is shown without a voice.</summary>
    public static IReadOnlyList<float> LipLevels { get; } =
    [
        0.12f, 0.24f, 0.12f, 0.24f, 0.6f, 0.8f, 0.9f, 1.0f, 0.5f, 0.24f, 0.1f, 0.24f, 0.45f, 0.8f, 0.8f,
        0.96f, 0.8f, 0.6f, 0.4f, 0.24f, 0.1f, 0.06f, 0.1f, 0.24f, 0.24f, 0.24f, 0.5f, 0.7f, 0.96f, 0.9f,
        0.8f, 0.5f, 0.24f, 0.24f, 0.24f, 0.1f, 0.06f, 0.06f, 0.1f, 0.24f, 0.4f, 0.5f, 0.8f, 0.5f, 0.3f,
    ];

    public required VaskDeformModel Model { get; init; }

    public int CharacterId { get; private set; }

    /// <summary>The model's key, such as "001_casual".</summary>
    public string CostumeType { get; private set; } = "";

    /// <summary>Hide and Appear also turn the model's drawing off and on.</summary>
    public DisplayStatus CurrentDisplayStatus
    {
        get;
        set
        {
            field = value;
            if (value != DisplayStatus.NoneAppear)
                Model.IsRender = value == DisplayStatus.Appear;
        }
    }

    public bool IsOnStage => CurrentDisplayStatus == DisplayStatus.Appear;

    /// <summary>The light of the place, in which the figure stands from now on.</summary>
    public PlaceLight Light
    {
        get;
        set
        {
            field = value;
            if (IsOnStage)
                TakeLight(SpotlightTime);
        }
    } = PlaceLight.Plain;

    public static EventCharacter Template()
    {
        var model = new VaskDeformModel();
        return Group("DeformModel").Add(model).Put(new EventCharacter { Model = model });
    }

    public void SetUp(int characterId) => CharacterId = characterId;

    public void SetUp(int characterId, string costumeType) => (CharacterId, CostumeType) = (characterId, costumeType);

    public void SetPositionX(float x) => Object.Position = new Vector3(x, Object.Y, Object.Z);

    public void SetPositionZ(float z) => Object.Position = new Vector3(Object.X, Object.Y, z);

    /// <summary>Replaces a move that is under way; that one still reports its end.</summary>
    public void MoveToSide(float targetX, float duration, Curve easeType, Action? onComplete = null)
    {
        Object.StopTween(MoveTween);
        var move = Object.Animate(Object.X, targetX, duration, SetPositionX, easeType).Named(MoveTween);
        if (onComplete != null)
            move.Then(onComplete);
    }

    /// <summary>Fades in at a place, and draws from now on. A fade reports its end also when the next one replaces it.</summary>
    public void Enter(float x, Action? onFinished)
    {
        Fade(1, VaskDeformModel.FADE_OPACITY_TIME, 0, onFinished);
        Object.StopTween(MoveTween);
        SetPositionX(x);
        Object.Jump();
        Spotlight(isSpeaking: false, isListening: false);
        TakeLight(0);
        Model.SetOpacity(0);
        CurrentDisplayStatus = DisplayStatus.Appear;
    }

    public void Leave(float duration, float delay, Action? onFinished) => Fade(0, duration, delay, () =>
    {
        CurrentDisplayStatus = DisplayStatus.Hide;
        onFinished?.Invoke();
    });

    /// <summary>An empty name changes nothing.</summary>
    public void Act(string motionName, string expressionName)
    {
        if (motionName.Length > 0)
            Model.Motion?.ChangeMotion(motionName);
        if (expressionName.Length > 0)
            Model.Expression?.ChangeMotion(expressionName);
    }

    /// <summary>A speaker comes up a little; a listener steps back into the place's shade.</summary>
    public void Spotlight(bool isSpeaking, bool isListening)
    {
        this.isListening = isListening;
        TakeLight(SpotlightTime);
        Object.Animate(Object.Y, isSpeaking ? SpeakerRise : 0, SpotlightTime, y => Object.Y = y, Ease.CubicOut).Named(RiseTween);
        Object.ScaleTo(isListening ? ListenerSize : 1, SpotlightTime, Ease.CubicOut);
    }

    /// <summary>Releases the model, and its bundles where asked. The object is left to its maker.</summary>
    public void Destroy(bool isUnloadAB)
    {
        Model.Destroy();
        if (isUnloadAB)
            Model.UnloadAssetBundles();
    }

    void TakeLight(float duration)
    {
        var colour = isListening ? Light.Listeners : Light.All;
        Model.FadeColor(colour.X, colour.Y, colour.Z, duration);
    }

    void Fade(float opacity, float duration, float delay, Action? onEnd)
    {
        EndFade();
        onFadeEnd = onEnd;
        Model.FadeOpacity(opacity, duration, delay, EndFade);
    }

    void EndFade()
    {
        var ended = onFadeEnd;
        onFadeEnd = null;
        ended?.Invoke();
    }
}
