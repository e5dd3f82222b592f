using System.Numerics;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>
/// A member as a small figure on a stage or in a menu. It breathes or plays, may hold a cheering pose over that, and does one
/// motion over both; assets/skeletons/people/stage.txt has them all. Motions and their events run with or without an atlas.
/// </summary>
public sealed class SDFigure : SkeletonWidget
{
    /// <summary>The atlas in each "characters/livesd/" bundle.</summary>
    public const string AssetName = "sdchara.prefab";

    public const string NormalPose = "anim001", CheeringPose = "anim003";

    const string Idle = "chara_idle", Playing = "chara_play", NoMotion = "noneAnim";
    const int BaseTrack = 0, PoseTrack = 1, MotionTrack = 2;
    const float EaseBack = 0.2f;

    static readonly Lazy<SkeletonData> Bare = new(static () => new SkeletonData(
        ReadBuiltIn<SkeletonFile>("people") ?? SkeletonFile.Parse("", $"size 800 1000\nanimation {Idle} 1\nanimation {Playing} 1")));

    readonly Dictionary<string, Action<string>> listeners = [];
    float secondsPerBeat = 0.5f;
    bool hasMotionEnded;

    /// <summary>At this size a member is about 280 units high.</summary>
    public SDFigure() : base(Bare.Value) => Size = new Vector2(800, 1000) / 3;

    /// <summary>Who it is and what they wear; none shows nothing.</summary>
    public SkeletonAtlas? Atlas
    {
        get;
        set
        {
            field = value;
            Dress(value);
            ShowSkin();
        }
    }

    /// <summary>Whether it would show sharp at once. Ask in every step until it does.</summary>
    public bool HasPictures => Atlas == null || Texture.PrepareUpload(Atlas.Pages);

    public bool HoldsInstrument
    {
        get;
        set
        {
            field = value;
            ShowSkin();
        }
    }

    /// <summary><see cref="CheeringPose"/> is held until <see cref="NormalPose"/> is set.</summary>
    public string SpriteName
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == NormalPose || Start(PoseTrack, value) == null)
                State.Clear(PoseTrack, EaseBack);
        }
    } = NormalPose;

    /// <summary>The motion that was played last; empty after <see cref="Stop"/>.</summary>
    public string CurrentState { get; private set; } = "";

    /// <summary>How far that motion is: 0 before the first, and 1 from its end on, also for one that doesn't exist.</summary>
    public float NormalizedTime =>
        State.GetCurrent(MotionTrack) is { } motion ? motion.TrackTime / motion.AnimationEnd : hasMotionEnded ? 1 : 0;

    /// <summary>A figure's asset that ships with the program; none after a logged error. May be called beside the main thread.</summary>
    public static T? ReadBuiltIn<T>(string asset) where T : class
    {
        try
        {
            using var bundle = new Bundle(ContentFolder.FileOf("builtin/figures"));
            return new AssetBundle(bundle).Load<T>(asset);
        }
        catch (IOException e)
        {
            Log.Error($"The figure '{asset}' can't be shown", e);
            return null;
        }
    }

    /// <summary>Reads the skeleton ahead of the first figure; may be called beside the main thread.</summary>
    public static void Prepare() => _ = Bare.Value;

    /// <summary>Calls the handler whenever a motion passes the event of this name.</summary>
    public SDFigure On(string eventName, Action handler) => On(eventName, _ => handler());

    /// <summary>The handler gets the event's text, such as the name of a pose.</summary>
    public SDFigure On(string eventName, Action<string> handler)
    {
        listeners[eventName] = handler;
        return this;
    }

    /// <summary>Starts a motion, also when it is already running. A cycle goes on; after any other the figure eases back.</summary>
    public void Play(string state, float normalizedTime = 0)
    {
        if (state is not (Idle or NoMotion) && Start(MotionTrack, state) is { } motion)
        {
            motion.TrackTime = normalizedTime * motion.AnimationEnd;
            motion.TimeScale = motion.Animation.InBeats ? 1 / secondsPerBeat : 1;
        }
        else
            Stop();
        CurrentState = state;
    }

    /// <summary>Ends the motion without its remaining events.</summary>
    public void Stop()
    {
        State.Clear(MotionTrack, EaseBack);
        (CurrentState, hasMotionEnded) = ("", true);
    }

    /// <summary>Plays along at this position of the song. To be called in every frame; without a call the hands stand still.</summary>
    public void KeepTime(double beats, float secondsPerBeat)
    {
        this.secondsPerBeat = secondsPerBeat;
        if (State.GetCurrent(BaseTrack) is not { Animation.Name: Playing } groove)
            groove = State.SetAnimation(BaseTrack, Playing, loop: true);
        (groove.TrackTime, groove.TimeScale) = ((float)(beats % groove.AnimationEnd), 0);
    }

    /// <summary>Rests and breathes again after <see cref="KeepTime"/>.</summary>
    public void StopPlaying()
    {
        if (State.GetCurrent(BaseTrack) is not { Animation.Name: Idle })
            State.SetAnimation(BaseTrack, Idle, loop: true);
    }

    protected override void OnWake()
    {
        State.Event += OnEvent;
        State.Complete += OnComplete;
        if (State.GetCurrent(BaseTrack) == null)
            StopPlaying();
    }

    void ShowSkin()
    {
        Skeleton.SetSkin(HoldsInstrument && Atlas is { Skin.Length: > 0 } ? Atlas.Skin : Skeleton.Data.File.Skins[0].Name);
        ShowPose();
    }

    TrackEntry? Start(int track, string name)
    {
        if (State.Data.File.FindAnimation(name) is { } animation)
            return State.SetAnimation(track, name, animation.IsCycle);
        Log.Error($"A small figure has no motion '{name}'");
        return null;
    }

    void OnEvent(SkeletonEvent passed) => listeners.GetValueOrDefault(passed.Name)?.Invoke(passed.Text);

    void OnComplete(TrackEntry entry)
    {
        if (entry is not { TrackIndex: MotionTrack, Loop: false })
            return;
        State.Clear(MotionTrack, EaseBack);
        hasMotionEnded = true;
    }
}
