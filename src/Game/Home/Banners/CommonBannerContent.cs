using Lanelight.Content;

namespace Lanelight.Home;

/// <summary>What a banner stands for: the id of its event, or of its row in the table of banners.</summary>
public sealed record BannerData(uint Id);

/// <summary>One banner of a carousel: a picture that can be tapped and swiped.</summary>
public sealed class CommonBannerContent : Component
{
    Action<BannerData>? onClick;

    public required UITextureLoader textureLoader { get; init; }

    /// <summary>Its place in the carousel, from 0.</summary>
    public int Index { get; set; }

    public BannerData? BannerData { get; private set; }

    /// <summary>Whether the picture's load has ended, also by a failure.</summary>
    public bool IsLoadDone { get; private set; }

    public static SceneObject Template(float width, float height)
    {
        var picture = Group(nameof(CommonBannerContent)).Add(new Image { Width = width, Height = height });
        var cell = new CommonBannerContent { textureLoader = picture.Put(new UITextureLoader { AdjustTextureSize = false }) };
        picture.Add(new BoxCollider()).Add(new DragToScroll()).Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 })
            .Calls(cell.OnClickContent);
        return picture.Add(cell);
    }

    public void LoadTexture(string bundleName, string fileName) =>
        textureLoader.Load(bundleName, fileName, _ => IsLoadDone = true, _ => IsLoadDone = true);

    public void SetBannerData(uint id) => BannerData = new(id);

    public void RegisterCallbackOnClick(Action<BannerData> callback) => onClick = callback;

    public void OnClickContent()
    {
        if (BannerData != null)
            onClick?.Invoke(BannerData);
    }
}
