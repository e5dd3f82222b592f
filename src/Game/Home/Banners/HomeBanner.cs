/*
 * Fills the home screen's carousel with the banners that are due and carries out what a tapped one
 * asks for. Init works out the due list, has the base class rebuild the cells if it differs from
 * the one shown, and then shows or hides the row. The base class calls back into
 * CreateBannerContents, which reads the shown list, so that field has to be set before base.Init.
 * A tap ends in onClickContent, which chooses the way by the banner's transition method.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Protocol.MasterHomeBanner;

namespace Lanelight.Home;

/// <summary>The banners of the home screen. Each leads to a page, to the draws or to an event.</summary>
public sealed class HomeBanner : BannerControllerBase
{
    List<MasterHomeBanner> shown = [];

    public static HomeBanner Template() => Carousel(new HomeBanner(), 410, 126);

    /// <summary>Whether a banner shows at a time. One for rookies shows for some days to those who began while it was published.</summary>
    public static bool IsOpen(MasterHomeBanner banner, ulong now, ulong? tutorialEndedAt)
    {
        // Without a number of days the banner follows its publishing period alone, both ends
        // included.
        if (banner.rookieAt is not { } days)
            return IsPublishedAt(now);
        // With 7 days and a period from day 1 to day 10, a player who finished the tutorial on day
        // 9 sees the banner until day 16, although the period has ended by then. One who finished
        // on day 11 doesn't see it, nor does one without a finishing time.
        return tutorialEndedAt is { } began && IsPublishedAt(began)
            && began <= now && now <= TimeUtility.OffsetTime(began, TimeUtility.DayToSeconds(days));

        bool IsPublishedAt(ulong time) => banner.publishedAt <= time && time <= banner.closedAt;
    }

    /// <summary>Keeps its banners while the same ones are due, and hides when none is.</summary>
    public override void Init()
    {
        var due = DueBanners();
        // The order counts too, so the same banners in a new order are built again. With nothing
        // due at the first call, both lists are empty and nothing is built.
        if (!due.SequenceEqual(shown))
        {
            shown = due;
            base.Init();
        }
        if (due.Count > 0)
            Show();
        else
            Hide();
    }

    protected override void CreateBannerContents()
    {
        foreach (var banner in shown)
        {
            // The list grows by one at the end of each pass, so the names run cell0, cell1 and so
            // on.
            var cell = instantiateBanner($"cell{bannerList.Count}");
            cell.SetBannerData(banner.homeBannerId);
            cell.RegisterCallbackOnClick(_ => onClickContent(banner));
            cell.LoadTexture(AssetBundleNames.GetHomeBannerBundleName(), banner.assetBundleName ?? "");
            bannerList.Add(cell);
        }
    }

    static List<MasterHomeBanner> DueBanners()
    {
        var user = UserDataManager.Instance;
        if (!TutorialManager.Instance.IsComplete || user.UserHomeBannerList?.entries is not { } listed)
            return [];
        // A banner has to pass both tests, being open now and standing in the player's own list;
        // seq then sets the order in the row.
        return
        [
            .. from banner in MasterDataManager.Instance.GetMasterHomeBannerList()?.entries ?? []
               where IsOpen(banner, TimeUtility.GetNowTime(), user.RegistrationInfo?.tutorialEndedAt)
               where listed.Any(own => own.homeBannerId == banner.homeBannerId)
               orderby banner.seq
               select banner,
        ];
    }

    void onClickContent(MasterHomeBanner data)
    {
        if (!enableTap)
            return;
        // Upper case makes the comparison ignore how the table writes the method. A null method
        // ends in the default case.
        switch (data.transitionMethod?.ToUpperInvariant())
        {
            // Has to stand above the plain LINK case, which would take an empty address as well.
            case nameof(TransitionMethod.LINK) when string.IsNullOrEmpty(data.url):
                Log.Error($"[onClickContent] the link of banner {data.homeBannerId} has no address");
                break;
            case nameof(TransitionMethod.LINK):
                Dialogs.Show<WebViewDialog>(title: "home_button_notice").Init(ClientConfig.WEB_ROOT_DOMAIN + data.url);
                break;
            case nameof(TransitionMethod.GACHA):
                ScreenLayerHome.OnClickGacha();
                break;
            case nameof(TransitionMethod.EVENT):
                OpenEvent(data.transitionId);
                break;
            default:
                Log.Error($"[onClickContent] invalid transition method type > transition method : {data.transitionMethod}");
                break;
        }
    }

    static void OpenEvent(uint eventId)
    {
        // Comparing with true makes a missing table count as a missing event.
        if (MasterDataManager.Instance.GetMasterEventMap()?.IsExist(eventId) != true)
        {
            Log.Error($"[onClickContent] event is not exist > event id : {eventId}");
            return;
        }
        Events.ScreenLayerStoryEvent.Open(eventId);
    }
}
