namespace Lanelight.Story;

/// <summary>Parts that several story menus show.</summary>
static class StoryTemplates
{
    /// <summary>A picture with rounded corners in a white frame.</summary>
    public static SceneObject Framed(Image picture) =>
        Group("Framed", picture, Picture("Frame", "cover_frame", picture.Width + 12, picture.Height + 12));
}
