using System.Collections;
using System.Numerics;
using Lanelight.Content;
using Lanelight.Map;

namespace Lanelight.DevTools;

/// <summary>One half-figure, with a button for each of its motions at the left and each of its expressions at the right.</summary>
public sealed class DeformDemo : Demo
{
    const string ModelKey = "003_casual";

    readonly VaskDeformModel model = new();

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new DeformDemo();
        return demo.Stage(new SceneObject("Model", demo.model).At(110, 0));
    }

    /// <summary>Downloads and loads a half-figure, and fades it in with lips that follow its voice.</summary>
    internal static IEnumerator Show(VaskDeformModel model)
    {
        yield return Fetch(AssetBundleNames.GetDeformCharacterBundleName(ModelKey));
        yield return model.LoadModelFromLocalCache(ModelKey, _ =>
        {
            model.Voice!.SetLipSyncParam(true, 1.5f, VaskDeformVoice.Mouth);
            model.SetOpacity(0);
            model.FadeOpacity(1, VaskDeformModel.FADE_OPACITY_TIME);
            model.IsRender = true;
        });
    }

    protected override void OnStart() => StartRoutine(Begin());

    IEnumerator Begin()
    {
        yield return Show(model);
        if (!model.IsLoadSuccess)
            yield break;
        AddColumns(model.Motion!.GetMotionNameList(), atTheRight: false, name => model.Motion.ChangeMotion(name));
        AddColumns(model.Expression!.GetMotionNameList(), atTheRight: true, name => model.Expression.ChangeMotion(name));
    }
}

/// <summary>
/// Small figures that go through lists of motions, and buttons for every animation and skin of the first. They are seen
/// through the town's camera, which is dragged and zoomed as it is there.
/// </summary>
public sealed class demoSkeletal : Demo
{
    /// <param name="playTime">Seconds until the next motion of the list begins.</param>
    public sealed record DemoSkeletalModelMotion(string motionName, bool isLoop, float playTime);

    /// <summary>A member's figure, and the motions that it goes through for ever.</summary>
    public sealed record DemoSkeletalModelSet(uint CharacterId, params DemoSkeletalModelMotion[] motionList)
    {
        public VaskSkeletalModelCharacter Model { get; } = VaskSkeletalModelCharacter.Template();
    }

    static readonly Vector2 WorldSize = new(2597, 1684);

    readonly MapCamera mapCamera = MapCamera.Template();
    readonly DemoSkeletalModelSet[] modelSet = [new(1), new(16, new("Idle", true, 2), new("Walk", true, 3))];
    readonly Slider blendSlider = Slider("Blend", 240);
    readonly Label blendLabel = Label("BlendTime", Type.Strong);
    float blendTime;
    int trackNum;

    VaskSkeletalModel First => modelSet[0].Model;

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new demoSkeletal();
        var (flipToggle, trackList) = (CheckBox("Flip", "Flip", 70), PopupList("Track", 120, "0", "1", "2"));
        flipToggle.OnChange = isFlip => demo.First.FlipX = isFlip;
        trackList.OnChange = track => demo.trackNum = int.Parse(track);
        demo.blendSlider.OnChange = demo.OnBlendValueChanged;
        var controls = Plate("Controls", 760, 84).Object.AddChildren(
            demo.blendSlider.At(-220, 0),
            demo.blendLabel.At(-50, 0),
            flipToggle.At(30, 0),
            Label("TrackCaption", Type.Row, "Track").At(190, 0),
            trackList.At(296, 0));
        return demo.Stage(controls.At(0, -300));
    }

    public void OnBlendValueChanged(float value) => (blendTime, blendLabel.Text) = (value, $"{MathF.Floor(value * 100) / 100}");

    protected override void OnStart()
    {
        Screens.HideBareGround();
        Screens.GetLayerObject(DisplayLayerType.Layer_Map)!.AddChild(World().SetLayerBelow(MapLayers.Map));
        mapCamera.Setup(WorldSize / 2, Vector2.Zero, WorldSize);
        OnBlendValueChanged(blendSlider.Value = 0.2f);
        foreach (var set in modelSet)
            StartRoutine(Run(set));
    }

    /// <summary>It hangs from its upper left corner, as an area of the town does.</summary>
    SceneObject World()
    {
        var figures = modelSet.Select((set, index) => Group("SDChara", set.Model).At(1800 + (240 * index), -1160));
        return Group("World", [mapCamera, .. figures]);
    }

    IEnumerator Run(DemoSkeletalModelSet set)
    {
        yield return set.Model.LoadModelFromLocalChache(set.CharacterId, model => model.ChangeAnimation("Idle", loop: true));
        if (set.Model == First && First.Skeleton?.Data.File is { } file)
        {
            AddColumns(file.Animations.Select(animation => animation.Name), atTheRight: false,
                name => First.ChangeAnimation(trackNum, name, loop: true, blendDuration: blendTime));
            AddColumns(file.Skins.Select(skin => skin.Name), atTheRight: true, First.ChangeSkin);
        }
        for (var index = 0; set.motionList.Length > 0; index = (index + 1) % set.motionList.Length)
        {
            var motion = set.motionList[index];
            set.Model.ChangeAnimation(motion.motionName, motion.isLoop, blendDuration: blendTime);
            yield return Wait.Seconds(motion.playTime);
        }
    }
}
