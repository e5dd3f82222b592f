using Lanelight.Client;
using Lanelight.Engine.Deforming;

namespace Lanelight.Content;

public interface IVaskDeformMotionManager
{
    bool LoadMotion(string motionFile, byte[] bytes);

    int ChangeMotion(string motionName);

    void ChangeMotion(string motionName, string voiceName, float volume);
}

/// <summary>The motion that was started last; a manager has one such record, and fills it anew.</summary>
public sealed class CurrentMotion
{
    public string name { get; internal set; } = "";

    public int queueId { get; internal set; } = -1;

    public bool isFinished { get; internal set; }
}

/// <summary>Holds motions by name, starts them, and goes on as a transition table says when one ends.</summary>
public class VaskDeformMotionManagerBase<T> : MotionQueue, IVaskDeformMotionManager where T : class, IDeformMotion
{
    readonly OrderedDictionary<string, T> motions = [];
    Dictionary<string, VaskDeformMotionTransitionElement>? transitionData;
    string reserveMotionName = "";
    VaskDeformVoice? refVoice;
    Action<CurrentMotion>? onFinishMotion;

    /// <summary>The entry whose end has been followed up: a transition that waits for its voice must not start that voice again.</summary>
    int followedQueueId = -1;

    public CurrentMotion currentMotion { get; } = new();

    public string defaultMotion { get; private set; } = "";

    public T? this[string key] => motions.GetValueOrDefault(key);

    public string[] GetMotionNameList() => [.. motions.Keys];

    /// <summary>Replaces the one callback. It also comes once before any motion has been started.</summary>
    public void RegisterOnFinishMotion(Action<CurrentMotion>? onFinish) => onFinishMotion = onFinish;

    public void SetVoiceReference(VaskDeformVoice? voice) => refVoice = voice;

    public override bool updateParam(DeformModel model)
    {
        var hasRun = base.updateParam(model);
        if (!IsFinished(currentMotion.queueId))
            return hasRun;
        if (followedQueueId != currentMotion.queueId)
        {
            followedQueueId = currentMotion.queueId;
            foreach (var transition in CurrentTransitions)
                if (transition.type == TransitionType.ExitTime)
                    Take(transition);
        }
        if (!currentMotion.isFinished)
        {
            currentMotion.isFinished = true;
            onFinishMotion?.Invoke(currentMotion);
        }
        return hasRun;
    }

    public virtual bool LoadMotion(string motionFile, byte[] bytes) => false;

    /// <returns>The number of its entry in the queue; -1, with an error line, when there is no such motion.</returns>
    public virtual int ChangeMotion(string motionName)
    {
        if (this[motionName] is not { } motion)
        {
            Debug.LogError($"{motionName} is not found.");
            return -1;
        }
        setCurrentMotion(motionName, StartMotion(motion));
        return currentMotion.queueId;
    }

    /// <summary>Starts the voice, and the motion as soon as the voice is heard.</summary>
    public virtual void ChangeMotion(string motionName, string voiceName, float volume)
    {
        if (refVoice == null)
        {
            ChangeMotion(motionName);
            return;
        }
        reserveMotionName = motionName;
        refVoice.LipControlMode = VaskDeformVoice.LipMode.SyncVoice;
        refVoice.Play(voiceName, volume, onVoicePlayStart, null);
    }

    /// <summary>Takes the table's rows as its own and starts its default motion.</summary>
    public bool AttachTransitionData(VaskDeformMotionTransitionData? motionTransitionData)
    {
        if (motionTransitionData == null)
        {
            Debug.LogError("motionTransitionData is NULL");
            return false;
        }
        (transitionData, defaultMotion) = (TakeRows(motionTransitionData), motionTransitionData.defaultMotion);
        ChangeMotion(defaultMotion);
        return true;
    }

    /// <summary>The other table's rows replace or join those attached; the default motion stays.</summary>
    public bool CombineTransitionData(VaskDeformMotionTransitionData motionTransitionData)
    {
        if (transitionData == null)
        {
            Debug.LogError("My transitionData is Null");
            return false;
        }
        foreach (var (name, row) in TakeRows(motionTransitionData))
            transitionData[name] = row;
        return true;
    }

    /// <summary>Takes the first transition of the current motion that waits for this text.</summary>
    public void SetTransitionString(string strValue)
    {
        var transition = Array.Find(CurrentTransitions, each => each.type == TransitionType.StringValue && each.stringValue == strValue);
        if (transition != null)
            Take(transition);
    }

    public void Destroy()
    {
        motions.Clear();
        transitionData = null;
    }

    /// <summary>Parses a file and holds the result under the file's name, without folders and without up to two extensions.</summary>
    protected bool Load(string motionFile, byte[] bytes, Func<byte[], IDeformMotion> parse)
    {
        try
        {
            if (parse(bytes) is T motion)
            {
                registerMotionDictionary(motion, motionFile);
                return true;
            }
            Debug.LogError($"LoadMotion Error:{motionFile}");
        }
        catch (InvalidDataException e)
        {
            Debug.LogError(e.Message);
        }
        return false;
    }

    TransitionData[] CurrentTransitions => transitionData?.GetValueOrDefault(currentMotion.name)?.transitions ?? [];

    void Take(TransitionData transition)
    {
        if (transition.voiceName.Length == 0)
            ChangeMotion(transition.motionName);
        else
            ChangeMotion(transition.motionName, transition.voiceName, 1);
    }

    void onVoicePlayStart() => ChangeMotion(reserveMotionName);

    void setCurrentMotion(string motionName, int queueId) =>
        (currentMotion.name, currentMotion.queueId, currentMotion.isFinished) = (motionName, queueId, false);

    void registerMotionDictionary(T motion, string fileName) =>
        motions[Path.GetFileNameWithoutExtension(Path.GetFileNameWithoutExtension(fileName))] = motion;

    static Dictionary<string, VaskDeformMotionTransitionElement> TakeRows(VaskDeformMotionTransitionData table)
    {
        var rows = table.elements.GetTable();
        table.elements.DeleteTableReference();
        return rows;
    }
}

/// <summary>A half-figure's motions.</summary>
public class VaskDeformMotionManager : VaskDeformMotionManagerBase<DeformMotion>
{
    public override bool LoadMotion(string motionFile, byte[] bytes) => Load(motionFile, bytes, DeformMotion.FromBytes);

    /// <summary>The motion keeps the flag for later starts.</summary>
    public virtual int ChangeMotion(string motionName, bool isLoop)
    {
        this[motionName]?.Loops = isLoop;
        return ChangeMotion(motionName);
    }
}

/// <summary>A half-figure's faces; one stays until the next is started.</summary>
public sealed class VaskDeformExpressionManager : VaskDeformMotionManagerBase<DeformExpression>
{
    public override bool LoadMotion(string motionFile, byte[] bytes) => Load(motionFile, bytes, DeformExpression.FromJson);
}
