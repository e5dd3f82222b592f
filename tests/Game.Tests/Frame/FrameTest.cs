using System.Numerics;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Frame;

/// <summary>The menus' frame with screens of its own, on a clock that only the test moves.</summary>
public abstract class FrameTest : DeviceTest
{
    protected FrameTest()
    {
        Gestures.Enabled = true;
        VaskUIButton.globalClickedTime = double.NegativeInfinity;
    }

    protected static ScreenManager Screens => ScreenManager.Instance;

    protected static void Open(params ScreenLayerData[] screens)
    {
        Scene.Add(new SceneObject(nameof(DialogManager), new DialogManager()));
        foreach (var root in MenuFrame.Build(screens))
            Scene.Add(root);
        Step();
    }

    protected static void Seconds(double seconds) => Step((int)Math.Round(seconds * Time.StepsPerSecond));

    /// <summary>A short tap on whatever a finger meets in the middle of an object.</summary>
    protected static void Tap(SceneObject item)
    {
        var place = Camera.Of(item.Layer)!.ToScreen(item.WorldPosition);
        Input.Press(1, new Vector2(place.X, place.Y));
        Step();
        Input.Lift(1);
        Step();
    }

    protected static void Press(Key key)
    {
        Input.KeyDown(key);
        Step();
        Input.KeyUp(key);
        Step();
    }

    protected static void Back() => Press(Key.Escape);

    /// <summary>Makes these the game's tables.</summary>
    protected static void Store(SuiteMasterGetResponse tables) =>
        Scene.Add(new SceneObject("MasterDataManager", new MasterDataManager())).Get<MasterDataManager>()!.UseTables(tables);

    protected static SceneObject Find(string path) => Scene.Find(path) ?? throw new ArgumentException($"There is no '{path}'");
}
