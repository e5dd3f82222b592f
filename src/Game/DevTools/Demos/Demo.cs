using System.Collections;
using Lanelight.Boot;
using Lanelight.Content;

namespace Lanelight.DevTools;

/// <summary>Base of a demo that stands by itself in the menus' frame. It opens after a log-in, so tables and catalogue are there.</summary>
public abstract class Demo : Component
{
    /// <summary>Home stands in the menus' own scene, so whoever chooses it in the header's menu leaves the demo for that.</summary>
    static readonly ScreenLayerData Home = new(MenuScreenType.Home, DisplayLayerType.Layer_UI,
        static () => Group("Home", Group("WayOut").Add(new WayOut())).Add(new ScreenLayerTemplate()));

    protected static ScreenManager Screens => ScreenManager.Instance;

    protected static SoundManager Sounds => SoundManager.Instance;

    /// <summary>The whole scene of a demo with these parts.</summary>
    protected IEnumerable<SceneObject> Stage(params SceneObject[] parts)
    {
        SoundManager.Instance.StopBGM(0);
        var frame = MenuFrame.Build([Home, .. Catalogue.All]).ToList();
        frame[0].Child(nameof(DisplayLayerType.Layer_UI))!.AddChild(Group(GetType().Name, parts).Add(this).SetLayerBelow(RenderLayer.UI));
        return frame;
    }

    /// <summary>Downloads those of the bundles that the device lacks.</summary>
    protected static IEnumerator Fetch(params IEnumerable<string> bundles)
    {
        foreach (var bundle in bundles)
            SpotAssetManager.Instance.DownloadAsset(bundle, showDLIndicator: true, null);
        yield return SpotAssetManager.Instance.WaitForAllLoadFinished();
    }

    /// <summary>A button for each name, in columns of ten that begin at the upper left, or the upper right.</summary>
    protected void AddColumns(IEnumerable<string> names, bool atTheRight, Action<string> choose)
    {
        foreach (var (index, name) in names.Index())
            Object.AddChild(DebugParts.Key(name, () => choose(name), 120)
                .At((597 - (126 * (index / 10))) * (atTheRight ? 1 : -1), 310 - (54 * (index % 10))));
    }

    /// <summary>Some demos empty the cache, so the menus check what they need as after a log-in.</summary>
    sealed class WayOut : Component
    {
        protected override void OnStart()
        {
            MenuBootData.Instance.Initialized = false;
            Scene.Load(SceneNames.Menu);
        }
    }
}
