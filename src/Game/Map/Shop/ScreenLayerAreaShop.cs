/*
 * Shows one shop and loads its offers. Template builds the sign and the list; the opener pushes
 * the screen and calls Setup, whose shopId OnInitComponent needs to find the shop. The shop's type
 * then decides which list is requested, and the answer goes to the grid controller, whose buy
 * callbacks start a purchase. Leaving restores the back button and empties the list.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Map;

/// <summary>How the player left a shop.</summary>
public sealed record AreaShopResult(uint shopId, AreaShopResult.ResultAction resultAction)
{
    public enum ResultAction { Cancel, Buy, Upgrade }
}

/// <summary>A shop of the town, over the darkened map: its sign, and its offers of things or of songs.</summary>
public sealed partial class ScreenLayerAreaShop : ScreenLayer, IMenuScreen
{
    /// <summary>
    /// Passed with the list requests and the purchase calls alike, so an interruption is handled
    /// the same way in all of them.
    /// </summary>
    const AfterInterruptionType ToTitle = AfterInterruptionType.Restart;

    readonly UITextureLoader areaIcon = LoadedPicture("Area", 280, 280);
    readonly Label shopName = Label("ShopName", Type.Page.Sized(28)).Within(290);
    readonly Label description = Label("Description", Type.Row.In(Palette.Ink2)).Within(280, 4);
    readonly Label hint = Label("Hint", Type.Caption).Within(260, 3);
    readonly AreaShopGridController normalShopGridController;

    /// <summary>Takes the list's touches while a purchase is on its way.</summary>
    readonly SceneObject coverObject = Group("Cover").Add(new Panel()).Add(new BoxCollider { Size = new(930, 880) });

    uint shopId;
    Action<AreaShopResult>? onFinishShop;

    /// <summary>
    /// The controller is made here and not in a field initializer, because its callbacks are
    /// instance methods, which an initializer can't refer to.
    /// </summary>
    ScreenLayerAreaShop() => normalShopGridController = new()
    {
        BuyButtonCallback = OnClickBuyButton,
        MusicBuyButtonCallback = OnClickMusicBuyButton,
    };

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.AreaShop, Template, "areaShop_title");

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>
    /// The Contents group, the only child that Template gives the screen's root. Placing a thing is
    /// handed this object.
    /// </summary>
    SceneObject componentRoot => Object.Children[0];

    /// <summary>Call it right after pushing the screen.</summary>
    public void Setup(uint shopId, Action<AreaShopResult>? onFinishShop) => (this.shopId, this.onFinishShop) = (shopId, onFinishShop);

    /// <summary>
    /// Serves as the back button's handler and reports Cancel whatever was bought before. Without a
    /// callback it does nothing.
    /// </summary>
    public void CloseShop() => onFinishShop?.Invoke(new(shopId, AreaShopResult.ResultAction.Cancel));

    static SceneObject Template()
    {
        var shop = new ScreenLayerAreaShop();
        var sign = Group("Sign",
            Plate("Plate", 340, 630).Grows(),
            Picture("Glow", "glow", 320, 320).Tinted(Palette.Sun.WithAlpha(0.45f)).At(0, 150),
            shop.areaIcon.At(0, 156),
            shop.shopName.At(0, -16),
            shop.description.At(0, -100),
            Picture("Tray", "tray", 296, 96).At(0, -242).KeepsBottom(),
            shop.hint.At(0, -242).KeepsBottom());
        // The cover comes after the plate and the offers so that it lies over both.
        var list = Group("List", Plate("Plate", 930, 630).Grows(), shop.normalShopGridController.Template().At(-8, 0), shop.coverObject);
        return Group("AreaShop", Group("Contents", sign.At(-473, -36), list.At(178, -36))).Add(shop);
    }

    protected override void OnInitComponent()
    {
        // The cover is built active, and would keep touches from the list if it weren't switched
        // off here.
        coverObject.Active = false;
        Screens.HideCoverBg();
        MapController.Instance?.ShowCover();
        normalShopGridController.Initialize();
        // An unknown id leaves the sign unfilled and the list empty, and returns before the back
        // button is changed.
        if (MasterDataManager.Instance.GetMasterShop(shopId) is not { } masterShop)
        {
            Log.Error($"There is no shop {shopId}");
            return;
        }
        Screens.SetHeaderBackButtonEvent(CloseShop);
        (shopName.Text, description.Text) = (masterShop.shopName ?? "", masterShop.description ?? "");
        WorldMapArea.LoadIcon(areaIcon, masterShop.areaId);
        if (masterShop.shopType == MasterShop.SHOP_TYPE_AREAITEM)
            loadItemList();
        else if (masterShop.shopType == MasterShop.SHOP_TYPE_MUSIC)
            loadMusicItemList();
    }

    /// <summary>
    /// Undoes the handler set in OnInitComponent, so that the back button no longer calls this
    /// shop.
    /// </summary>
    protected override void OnExiting() => Screens.SetBackButtonEventToDefault();

    /// <summary>
    /// Stops a fill that is still running as well as deleting the cells.
    /// </summary>
    protected override void OnExit() => normalShopGridController.Initialize();

    void loadItemList()
    {
        hint.Text = Word("areaShop_hint_things");
        // The answer arrives later, and this screen then runs the routine that makes the cells. A
        // null list counts as an empty one.
        new GetUserAreaShopListAPI(shopId)
            .Send(list => normalShopGridController.LoadData(list.entries, this), afterInterruptionType: ToTitle);
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.AreaItemShopEnter);
    }

    void loadMusicItemList()
    {
        hint.Text = Word("areaShop_hint_songs");
        // The type of the entries picks the LoadData overload for songs, which makes the other
        // kind of cell.
        new GetUserMusicShopListAPI(shopId)
            .Send(list => normalShopGridController.LoadData(list.entries, this), afterInterruptionType: ToTitle);
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.MusicShop);
    }
}
