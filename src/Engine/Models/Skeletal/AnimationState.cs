namespace Lanelight.Engine;

/// <summary>What plays on one track. A track keeps one entry for all its animations, so that a change allocates nothing.</summary>
public sealed class TrackEntry
{
    public required int TrackIndex { get; init; }

    public SkeletalAnimation Animation { get; private set; } = null!;

    public bool Loop { get; private set; }

    /// <summary>
    /// Seconds since the animation began; it counts on over cycles and after the end. Setting it skips the events in between; NaN means 0.
    /// </summary>
    public float TrackTime { get; set => field = float.IsFinite(value) ? value : 0; }

    public float TimeScale { get; set; }

    /// <summary>How many seconds of the animation's mix count as over when it starts.</summary>
    public float MixTime { get; set; }

    public float AnimationEnd => Animation.Duration;

    internal bool IsPlaying { get; set; }

    /// <summary>Counts the animations of the track, to tell that a listener has started another.</summary>
    internal int Serial { get; private set; }

    internal float Share =>
        Loop ? TrackTime / AnimationEnd - MathF.Floor(TrackTime / AnimationEnd) : MathF.Min(TrackTime / AnimationEnd, 1);

    internal void Start(SkeletalAnimation animation, bool loop) =>
        (Animation, Loop, TrackTime, TimeScale, MixTime, IsPlaying, Serial) = (animation, loop, 0, 1, 0, true, Serial + 1);
}

/// <summary>
/// Plays animations on tracks; a higher track overrides the values that it names. After a change, the difference to the
/// pose before fades away, so the figure never jumps however fast animations follow each other.
/// </summary>
public sealed class AnimationState
{
    const int UsualTracks = 3;

    readonly List<TrackEntry> tracks = [];
    readonly float[] difference;
    readonly float[] shown;
    TrackEntry? started;
    float? requestedMix;
    float mixLeft;
    float mixLength;
    bool hasShown;

    public AnimationState(SkeletonData data)
    {
        Data = data;
        difference = new float[data.File.Skins[0].Pose.Length];
        shown = new float[difference.Length];
        Track(UsualTracks - 1);
    }

    /// <summary>Raised when an animation has reached its end; a looping one does so in every cycle.</summary>
    public event Action<TrackEntry>? Complete;

    /// <summary>Raised when an animation has passed one of its events.</summary>
    public event Action<SkeletonEvent>? Event;

    public SkeletonData Data { get; }

    /// <exception cref="ArgumentException">The skeleton has no such animation.</exception>
    public TrackEntry SetAnimation(int trackIndex, string name, bool loop)
    {
        var animation = Data.File.FindAnimation(name) ?? throw new ArgumentException($"Animation not found: {name}");
        started = Track(trackIndex);
        started.Start(animation, loop);
        return started;
    }

    public TrackEntry? GetCurrent(int trackIndex) =>
        trackIndex >= 0 && trackIndex < tracks.Count && tracks[trackIndex].IsPlaying ? tracks[trackIndex] : null;

    /// <summary>Empties a track; the pose eases back to what lies below it.</summary>
    public void Clear(int trackIndex, float mixDuration)
    {
        if (GetCurrent(trackIndex) is not { } entry)
            return;
        entry.IsPlaying = false;
        requestedMix = mixDuration;
    }

    /// <summary>Lets time pass. Listeners are called from here, and may change animations.</summary>
    public void Update(float seconds)
    {
        mixLeft = MathF.Max(0, mixLeft - seconds);
        for (var i = 0; i < tracks.Count; i++)
            if (tracks[i].IsPlaying)
                Advance(tracks[i], seconds * tracks[i].TimeScale);
    }

    /// <summary>Writes the pose of this moment into a skeleton of the same file.</summary>
    public void Apply(Skeleton skeleton)
    {
        var pose = skeleton.Pose;
        skeleton.Skin.Pose.CopyTo(pose, 0);
        foreach (var entry in tracks)
            if (entry.IsPlaying)
                entry.Animation.Apply(entry.Share, skeleton.SkinIndex, pose);

        if ((started == null ? requestedMix : started.Animation.MixDuration - started.MixTime) is { } mix)
            StartMix(pose, mix);
        if (mixLeft > 0)
        {
            var share = mixLeft / mixLength;
            var weight = share * share * (3 - 2 * share);
            for (var i = 0; i < pose.Length; i++)
                pose[i] += difference[i] * weight;
        }
        pose.CopyTo(shown, 0);
        hasShown = true;
    }

    /// <summary>Nothing lies between front and back, so turning round is never mixed.</summary>
    void StartMix(float[] pose, float seconds)
    {
        (started, requestedMix) = (null, null);
        mixLeft = mixLength = hasShown && pose[Channel.Back] == shown[Channel.Back] ? seconds : 0;
        for (var i = 0; i < pose.Length; i++)
            difference[i] = Channel.IsChoice(Data.File.Bones.Length, i) ? 0 : shown[i] - pose[i];
    }

    void Advance(TrackEntry entry, float time)
    {
        var (serial, from) = (entry.Serial, entry.TrackTime / entry.AnimationEnd);
        entry.TrackTime += time;
        var to = entry.TrackTime / entry.AnimationEnd;
        for (var cycle = MathF.Floor(from); cycle < to && from < to && (entry.Loop || cycle == 0); cycle++)
        {
            foreach (var moment in entry.Animation.Events)
                if (Passed(cycle + moment.Share) && IsCurrent())
                    Tell(Event, moment);
            if (Passed(cycle + 1) && IsCurrent())
                Tell(Complete, entry);
            if (!IsCurrent())
                return;
        }

        bool Passed(float moment) => (moment > from || moment == 0 && from == 0) && moment <= to;
        bool IsCurrent() => entry.IsPlaying && entry.Serial == serial;
    }

    static void Tell<T>(Action<T>? listeners, T news)
    {
        if (listeners != null)
            Guard.Call(listeners, news, "A skeleton's listener", "in an animation");
    }

    TrackEntry Track(int index)
    {
        while (tracks.Count <= index)
            tracks.Add(new TrackEntry { TrackIndex = tracks.Count });
        return tracks[index];
    }
}
