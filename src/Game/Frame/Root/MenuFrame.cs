using Lanelight.Client;

namespace Lanelight.Frame;

/// <summary>The scene that screens are shown in: the layers from back to front, their cameras, and what lies over all of them.</summary>
public static class MenuFrame
{
    /// <summary>What the back camera shows, so that it can be blurred for itself.</summary>
    public static readonly RenderLayer Back = RenderLayer.Named("UIBack");

    /// <summary>Stays sharp and in front while the main camera shows characters or a blur.</summary>
    public static readonly RenderLayer ModelUpper = RenderLayer.Named("ModelUpper");

    static readonly DisplayLayerType[] BackToFront =
    [
        DisplayLayerType.Layer_Map, DisplayLayerType.Layer_UI, DisplayLayerType.Layer_Event, DisplayLayerType.Layer_Header,
        DisplayLayerType.Layer_Dialog, DisplayLayerType.Layer_DialogTop, DisplayLayerType.Layer_Loading,
        DisplayLayerType.Layer_TopMost, DisplayLayerType.Layer_ScreenEffect,
    ];

    /// <summary>Reads what the first screen needs ahead, beside the main thread.</summary>
    public static void Prepare()
    {
        Background.Run(Art.Load);
        Background.Run(Fonts.Load);
        Background.Run(Catalogue.Load);
        Background.Run(LoadingBgController.Load);
    }

    /// <summary>Builds it with all screens of the game, or with others.</summary>
    public static IEnumerable<SceneObject> Build(IReadOnlyList<ScreenLayerData>? screens = null)
    {
        var cover = Group("NetworkingCoverCollider").Add(new BoxCollider { Size = new(1500, 1100) });
        var root = Group("UI Root").Add(new UIRoot());
        root.AddChildren(
            new SceneObject("UICameraBack", new Camera { Depth = 0, Mask = Back.Mask, Background = Palette.Mist }),
            new SceneObject("Camera", new Camera { Depth = 1, Mask = RenderLayer.UI.Mask }),
            new SceneObject("UpperCamera", new Camera { Depth = 2, Mask = ModelUpper.Mask }));
        foreach (var type in BackToFront)
            root.AddChild(Group(type.ToString()).Add(new Panel()));
        // Seen until a map lies over it.
        var ground = Ground("Ground", Art.Texture("Images/Menu/normalBG"));
        root.Child(nameof(DisplayLayerType.Layer_Map))!.AddChild(ground).SetLayerBelow(Back);
        root.Child(nameof(DisplayLayerType.Layer_TopMost))!.AddChild(cover);

        var fader = Fill("FadeCover", Color.Black, 1500, 1100).Object.Put(new ColorFader { DefaultColor = Color.Black.WithAlpha(0) });
        // Behind the loading overlay and the error dialogs, which must be seen while the screen is dark.
        root.Child(nameof(DisplayLayerType.Layer_Loading))!.AddChild(fader);

        root.Add(new VaskAPIExecutor());
        root.Add(new SpotDownloadIndicator());
        root.Add(new ScreenManager { RegisterScreen = screens ?? Catalogue.All, CoverCollider = cover, FadeController = fader });
        return [root, new SceneObject("DialogQueueManager", new DialogQueueManager())];
    }
}
