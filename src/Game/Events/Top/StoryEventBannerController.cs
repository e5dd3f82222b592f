using Lanelight.Content;
using Lanelight.Home;
using static Lanelight.Events.EventUtility;

namespace Lanelight.Events;

/// <summary>A carousel of the events that players can see, the latest first; each banner tells its phase and opens its event.</summary>
public sealed class StoryEventBannerController : BannerControllerBase
{
    /// <param name="height">The banners are 64 wide to 15 high.</param>
    public static StoryEventBannerController Template(float height) =>
        Carousel(new StoryEventBannerController(), height * 64 / 15, height);

    protected override void CreateBannerContents()
    {
        foreach (var shown in GetPublishingEventList().entries!.OrderByDescending(shown => shown.startAt))
        {
            var banner = instantiateBanner($"{nameof(CommonBannerContent)}{shown.eventType}_{shown.eventId}");
            banner.LoadTexture(AssetBundleNames.GetEventImageBundleName(shown.assetBundleName ?? ""), GetEventState(shown.eventId) switch
            {
                EventState.Aggregate => "banner_aggregate",
                EventState.Result => "banner_result",
                _ => "banner",
            });
            banner.SetBannerData(shown.eventId);
            banner.RegisterCallbackOnClick(onClickBanner);
            bannerList.Add(banner);
        }
    }

    void onClickBanner(BannerData bannerData)
    {
        if (enableTap)
            ScreenLayerStoryEvent.Open(bannerData.Id);
    }
}
