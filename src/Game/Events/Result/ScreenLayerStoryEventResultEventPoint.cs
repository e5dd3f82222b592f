using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Results;

namespace Lanelight.Events;

/// <summary>The last screen after a live for an event: how its points came about, and what they have brought.</summary>
public sealed class ScreenLayerStoryEventResultEventPoint : ScreenLayer, IMenuScreen
{
    public const string EventTextureName = StoryEventTopScreen.GroundName;

    /// <summary>None once the player has gone on: a talk leads back to this screen, which then shows nothing again.</summary>
    LiveResultTransferData? liveResultTransferData;

    public static ScreenLayerData Record { get; } = new(MenuScreenType.StoryEventResultEventPoint, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.Hide,
    };

    public required ResultEventPointController Controller { get; init; }

    static SceneObject Template()
    {
        var screen = new ScreenLayerStoryEventResultEventPoint { Controller = ResultEventPointController.Template() };
        screen.Controller.NextButton.Calls(screen.OnClickNextButton);
        screen.Controller.SkipButton.Calls(screen.Controller.Skip);
        return Group("StoryEventResultEventPoint", screen.Controller).Add(screen);
    }

    /// <summary>Pushes the screen, for a live whose answer has an event's part.</summary>
    public static void Open(LiveResultTransferData data) =>
        ScreenManager.Instance.Open<ScreenLayerStoryEventResultEventPoint>(screen => screen.Setup(data));

    public void Setup(LiveResultTransferData data)
    {
        liveResultTransferData = data;
        if (MasterDataManager.Instance.GetMasterEvent(RhythmGameStartData.Instance.StoryEventId) is not { assetBundleName: { } name })
            return;
        ScreenManager.Instance.ShowCoverBg(AssetBundleNames.GetEventTopScreenBundleName(name), EventTextureName);
        ScreenLayerResultHeader.Shown?.RemoveHall();
    }

    public void OnClickNextButton()
    {
        if (liveResultTransferData is not { } data)
            return;
        liveResultTransferData = null;
        AfterLiveController.Leave(this, data.ClearRank);
    }

    protected override void OnInitComponent()
    {
        if (liveResultTransferData is { } data)
            Controller.Setup(data);
    }

    protected override void OnFinishStartAnimation()
    {
        if (liveResultTransferData != null)
            Controller.Play();
    }
}
