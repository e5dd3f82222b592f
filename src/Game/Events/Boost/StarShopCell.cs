/*
 * Sells one pack of live boosts for stars. StarShopList builds a cell with Template and calls
 * Setup with a product; the amount follows from that product and the price from the amount, so the
 * texts, the checks and the request agree. A tap first checks stars and capacity on the client,
 * then asks in a confirm dialog, whose callback sends the purchase. When that succeeds, the
 * player's data is fetched again before the thanks are shown.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Events.StarShopList;
using HttpClient = Lanelight.Client.HttpClient;

namespace Lanelight.Events;

/// <summary>One offer of live boosts for stars, from the tap to the thanks.</summary>
public sealed class StarShopCell : Component, ITemplate
{
    public const float Height = 128;
    const DisplayLayerType DialogLayer = DisplayLayerType.Layer_DialogTop;

    /// <summary>
    /// Holds the enum's zero, LiveBoost_3, until Setup runs, so Setup has to come before a tap.
    /// </summary>
    LiveBoostProductId productId;

    public required SceneObject ThumbnailRoot { get; init; }
    public required Label NameLabel { get; init; }
    public required Label DescriptionLabel { get; init; }
    public required VaskUIButton RecoverButton { get; init; }

    public static SceneObject Template()
    {
        var cell = new StarShopCell
        {
            ThumbnailRoot = Group("Thumbnail").At(-346, 0),
            NameLabel = Label("Name", Type.Heading).ToTheRight().Within(460).At(-278, 19),
            DescriptionLabel = Label("Description", Type.Row.Sized(19).In(Palette.Ink2)).ToTheRight().Within(480).At(-278, -19),
            RecoverButton = Button("Recover", Look.Gold, "", 164).At(310, 2),
        };
        cell.RecoverButton.Label!.Object.X = 18;
        cell.RecoverButton.Calls(cell.onClickRecoverLiveBoostButton).Object.AddChildren(
            Picture("Disc", "round_normal").Object.At(-46, 1).Sized(0.9f),
            Picture("Star", "icon_header_star", 34, 34).At(-46, 2));
        return Picture("StarShopCell", "tray", 820, Height).Object
            .AddChildren(cell.ThumbnailRoot, cell.NameLabel, cell.DescriptionLabel, cell.RecoverButton).Add(cell);
    }

    /// <summary>
    /// Meant for a fresh cell: it instantiates a thumbnail and removes none, and StarShopList makes
    /// new cells each time it fills its grid.
    /// </summary>
    public void Setup(LiveBoostProductId product)
    {
        productId = product;
        NameLabel.Text = $"{Word("word_liveBoost")} {Word("word_countNum", getLBHealAmount())}";
        // The amount is part of the text's key, so each amount on sale needs a description of its
        // own.
        DescriptionLabel.Text = Word($"dialog_starShop_liveBoostDescription{getLBHealAmount()}");
        RecoverButton.Label!.Text = $"{getLBCost()}";

        var thumbnail = ThumbnailFactory.Instantiate<CommonItemThumbnail>(ThumbnailRoot, "LiveBoost");
        thumbnail.Setup(GameDefine.ResourceType.live_boost);
        thumbnail.IsShowQuantity = false;
        thumbnail.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.SM);
        thumbnail.DisableCollider();
        thumbnail.LoadThumbnail();
    }

    /// <summary>
    /// Whatever isn't LiveBoost_3 counts as 10, so a product added to the enum would be sold as ten
    /// until it gets a case here.
    /// </summary>
    uint getLBHealAmount() => productId == LiveBoostProductId.LiveBoost_3 ? 3u : 10u;

    /// <summary>
    /// Relies on LiveBoostRules having a price for both 3 and 10. An amount without one throws
    /// here, and that already in Setup.
    /// </summary>
    uint getLBCost() => LiveBoostRules.StarsFor(getLBHealAmount())!.Value;

    void onClickRecoverLiveBoostButton()
    {
        // Stars are checked first, so who lacks both stars and room hears about the stars.
        // Reaching the capacity exactly is allowed: with room for 10, 7 shown and 3 bought pass, 8
        // and 3 don't. Without constants the comparison with null is false, and the limit is left
        // to the server.
        if (UserDataManager.Instance.UserInfo!.Stars < getLBCost())
            Dialogs.Tell("dialog_liveBoostRecoverNotEnoughStar_title", "dialog_liveBoostRecoverNotEnoughStar_message", layer: DialogLayer);
        else if (StaminaView.Shown + getLBHealAmount() > MasterDataManager.Instance.GetConstants()?.BoostCapacity())
            Dialogs.Tell("word_error", "dialog_liveBoostRecover_overLimitErrorMessageBefore", layer: DialogLayer);
        else
            Dialogs.Show<LiveBoostRecoverConfirmDialog>(executeRecoverLiveBoost, layer: DialogLayer).Setup(getLBCost(), getLBHealAmount());
    }

    void executeRecoverLiveBoost()
    {
        // The restart asked for here is too harsh for a refused purchase, so the handler set below
        // answers a 409 with Stay instead.
        var request = VaskAPIExecutor.Instance.Execute(new RecoverLiveBoostAPI(getLBHealAmount()), onFinishRecoverLiveBoostAPI,
            errorDialogType: AfterErrorDetectionType.Ok, afterInterruptionType: AfterInterruptionType.Restart);
        request.ErrorHandlingMessageChange = onErrorHandlingMessageChangeForLiveBoostRecover;
    }

    void onFinishRecoverLiveBoostAPI(APICoreParam request)
    {
        if (!request.Succeeded())
            return;
        ScreenManager.Instance.ShowWhatWasLost();
        // Thank hangs on both the callback and the interruption, so a failed fetch ends in thanks
        // too. The header is updated only there, when new tables have had their chance to arrive.
        new SuiteUserAPI().Send(_ => Thank()).OnInterruption = Thank;
    }

    /// <summary>The boosts are bought, whether the player's tables can be fetched or not. If they came late, the page below lacks them.</summary>
    void Thank()
    {
        ScreenManager.Instance.UpdateHeader();
        ScreenManager.Instance.ShowWhatWasLost();
        Dialogs.Tell("dialog_recoverLiveBoost_title", Phrase.Of("dialog_recoverLiveBoost_message", getLBHealAmount()), layer: DialogLayer);
    }

    /// <summary>The server may know of more boosts or fewer stars than the game. The player hears which, and stays.</summary>
    static APIErrorHandleActionAssign? onErrorHandlingMessageChangeForLiveBoostRecover(HttpClient httpInfo, ClientErrorInfomation error)
    {
        if (httpInfo.ResultInfo.StatusCode != 409)
            return null;
        // A 409 with another code, or without a response to read, is told as too many boosts.
        var message = error.Response?.errorCode == "not_enough"
            ? Word("dialog_liveBoostRecoverNotEnoughStar_message")
            : Word("dialog_liveBoostRecover_overLimitErrorMessageAfter");
        return new(message, AfterErrorDetectionType.Ok, AfterInterruptionType.Stay);
    }
}
