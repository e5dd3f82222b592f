namespace Lanelight.Engine;

/// <summary>The states that an animator can play, on layers that run side by side. The first of a layer is its default.</summary>
public sealed class AnimatorController
{
    readonly List<(string Name, Clip[] Clips)> layers = [];

    public AnimatorController(params ReadOnlySpan<Clip> clips) => Layer("Base", clips);

    public IEnumerable<Clip> Clips => layers.SelectMany(layer => layer.Clips);

    internal List<(string Name, Clip[] Clips)> Layers => layers;

    public AnimatorController Layer(string name, params ReadOnlySpan<Clip> clips)
    {
        layers.Add((name, clips.ToArray()));
        return this;
    }
}

/// <summary>
/// Plays clips on its object and what lies below. Whenever it is enabled it plays each layer's default state from the
/// start, unless another was asked for while it was off. A state's first pose shows as soon as it is played.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>The flags that are set; true for those that are used up by the state that they let go on.</summary>
    Dictionary<string, bool> flags = [];
    AnimatorLayer[] layers = [];
    AnimatorController? controller;

    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            controller = value;
            Prepare();
            if (IsLive)
                PlayDefaults();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Whether some layer hasn't come to its end; one that loops never does.</summary>
    public bool IsPlaying => IsLive && Array.Exists(layers, static layer => layer.IsMoving);

    /// <summary>Plays a state from a share of its length, on the named layer or the first one that has it.</summary>
    public void Play(string state, float from = 0, string? layer = null)
    {
        for (var i = 0; i < layers.Length; i++)
        {
            var (name, clips) = controller!.Layers[i];
            if (layer != null && layer != name)
                continue;
            foreach (var clip in clips)
                if (clip.Name == state)
                {
                    layers[i].Start(clip, from);
                    return;
                }
        }
        Log.Error($"The animator on '{Object.Path}' has no state '{state}'{(layer == null ? "" : $" on its layer '{layer}'")}");
    }

    /// <summary>Looks up now what each state moves and calls, so that not even its first play allocates.</summary>
    public void BindAll()
    {
        for (var i = 0; i < layers.Length; i++)
            foreach (var clip in controller!.Layers[i].Clips)
                layers[i].Bound(clip);
    }

    /// <summary>Stops all layers; everything stays as it is until the next play.</summary>
    public void Stop()
    {
        foreach (var layer in layers)
            layer.Stop();
    }

    /// <summary>The share of its length that the present state has run: 0 before anything moved, over 1 after its end.</summary>
    public float NormalizedTime(int layer = 0) => layer < layers.Length ? layers[layer].NormalizedTime : 0;

    public Clip? CurrentClip() => layers.Length > 0 ? layers[0].Clip : null;

    public bool HasFlag(string flag) => flags.ContainsKey(flag);

    /// <summary>Sets or clears a flag. States that wait for it go on for as long as it is set.</summary>
    public void SetFlag(string flag, bool isSet = true)
    {
        if (isSet)
            flags[flag] = false;
        else
            flags.Remove(flag);
    }

    /// <summary>Sets a flag that lets one state go on and is then used up.</summary>
    public void SetTrigger(string flag) => flags[flag] = true;

    /// <summary>
    /// What would stall because a clip lacks the call that a component waits for. Animators report it when they wake;
    /// a start-up check can ask about each template before anyone needs it.
    /// </summary>
    public static IEnumerable<string> MissingCalls(SceneObject tree) =>
        tree.GetAllBelow<Animator>(withInactive: true).SelectMany(ClipCalls.Missing);

    internal bool TakeFlag(string flag)
    {
        if (!flags.TryGetValue(flag, out var isTrigger))
            return false;
        if (isTrigger)
            flags.Remove(flag);
        return true;
    }

    protected internal override void OnWake()
    {
        // A copy of a live animator starts afresh, on its own objects.
        if (layers is [var first, ..] && first.Animator != this)
            Prepare();
        foreach (var missing in ClipCalls.Missing(this))
            Log.Error(missing);
    }

    protected internal override void OnEnable() => PlayDefaults();

    protected internal override void OnUpdate()
    {
        foreach (var layer in layers)
            layer.Advance(Time.Delta * Speed);
    }

    void Prepare()
    {
        flags = [];
        layers = [.. (controller?.Layers ?? []).Select(layer => new AnimatorLayer(this, layer.Clips.FirstOrDefault()))];
    }

    void PlayDefaults()
    {
        foreach (var layer in layers)
            layer.StartDefault();
    }
}
