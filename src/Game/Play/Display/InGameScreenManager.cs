namespace Lanelight.Play;

/// <summary>The layers of the play's display, from back to front; each is an object of this name.</summary>
public enum InGameDisplayLayerType { Display, Animator, Layer_TopMost, Layer_Dialog }

/// <summary>Finds the play's layers for whoever opens dialogs and overlays over it.</summary>
public sealed class InGameScreenManager : Component
{
    const string layerObjRoot = "GamePlay/UI_Root/";

    static readonly WeakComponent<InGameScreenManager> instance = new();

    readonly Dictionary<InGameDisplayLayerType, SceneObject?> displayLayersCache = [];

    public static InGameScreenManager? Instance => instance.Target ??= Scene.Find("GamePlay")?.Get<InGameScreenManager>();

    public static bool IsExistInstance() => Instance != null;

    /// <summary>A layer that was missing when it was first asked for stays so.</summary>
    public SceneObject? GetLayerObject(InGameDisplayLayerType layerType)
    {
        if (!displayLayersCache.TryGetValue(layerType, out var layer))
            displayLayersCache.Add(layerType, layer = Scene.Find(layerObjRoot + layerType));
        return layer;
    }
}
