namespace Lanelight.Story;

/// <summary>The place for choosing a story live. There are none to choose: it only leads back.</summary>
public sealed class ScreenLayerStoryLiveSelect : ScreenLayer, IMenuScreen
{
    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StoryLiveSelect, Template, "story_header");

    static SceneObject Template() => Group("StoryLiveSelect", Group("Root")).Add(new ScreenLayerStoryLiveSelect());

    protected override void OnInitComponent() => ScreenManager.Instance.SetBackButtonEventToDefault();
}
