using System.Numerics;
using Lanelight.Engine;

namespace Lanelight.Gallery;

/// <summary>Every widget and effect of the engine on a few pages, in the look of the game.</summary>
static class GalleryScene
{
    public static IEnumerable<SceneObject> Build()
    {
        var root = new SceneObject("UI Root") { Layer = RenderLayer.UI, Scale = new Vector2(Display.UnitScale) };
        root.AddChild(new SceneObject("Camera", new Camera { Background = Color.FromHex("f4f1ff") }));
        return [root];
    }
}
