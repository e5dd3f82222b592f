using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>Parts that several story menus show.</summary>
static class StoryTemplates
{
    public static UITextureLoader BandLogo(float width) => LoadedPicture("Logo", width, width * 220 / 420);

    public static void LoadLogo(this UITextureLoader logo, uint bandId, Action<ItemElement>? onFinish = null) =>
        logo.Load(AssetBundleNames.GetBandLogoBundleName(bandId), "logoL", onFinish, onFinish);

    /// <summary>A picture with rounded corners in a white frame.</summary>
    public static SceneObject Framed(Image picture) =>
        Group("Framed", picture, Picture("Frame", "cover_frame", picture.Width + 12, picture.Height + 12));
}
