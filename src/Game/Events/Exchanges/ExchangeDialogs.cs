/*
 * Frames an exchange with two dialogs, one before the request and one after it.
 * ExchangeGridController shows ItemExchangeConfirmDialog with a callback that passes the offer on,
 * and ItemExchangeDoneDialog for the same offer once the exchange is made. Both lay out their
 * parts in Template and take the offer in Setup, which reads the player's balance or card at that
 * moment, so the time of the call matters.
 */
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Events;

/// <summary>Asks whether to take an offer, and shows what would be left to spend.</summary>
public sealed class ItemExchangeConfirmDialog : SelectableCommonDialog, ITemplate
{
    readonly SceneObject showObjectParent = Group("Thumbnail").At(0, 62).Sized(0.8f);
    readonly Label itemNameLabel = Label("Name", Type.Heading.Sized(24)).Within(540).At(0, -32);
    readonly CurrencyIcon costIcon = CurrencyIcon.Template(40).At(-238, 0);
    readonly Label beforeCostLabel = Label("Before", Type.Heading.Sized(24)).ToTheLeft().Within(160).At(-46, 0);
    readonly Label afterCostLabel = Label("After", Type.Heading.Sized(24)).ToTheRight().Within(200).At(48, 0);

    /// <summary>The tapped offer's button can lie just behind the one that pays, where a double tap would hit both.</summary>
    protected override float SecondsToLetGo => 0.5f;

    public static new SceneObject Template()
    {
        var dialog = new ItemExchangeConfirmDialog();
        var balance = Group("Balance",
            Picture("Tray", "tray", 548, 68),
            dialog.costIcon,
            dialog.beforeCostLabel,
            PlayerRankUpDialog.Chevrons("Chevrons"),
            dialog.afterCostLabel.Tinted(ColorUtility.GetParameterDownBlue()));
        var contents = Group("Contents", dialog.showObjectParent, dialog.itemNameLabel, balance.At(0, -94));
        // The title depends on the kind of reward, so it stays null here and Setup writes it.
        return Window(dialog, DialogSize.M, null, contents, ok: "exchange_button");
    }

    public void Setup(ExchangeItemData exchangeItem)
    {
        exchangeItem.CreateThumbnail(showObjectParent)?.DisableCollider();
        itemNameLabel.Text = exchangeItem.FullName;
        beforeCostLabel.Text = exchangeItem.FormatAmount(exchangeItem.Money);
        // Money is a long, so the subtraction is done in long and can't wrap around as uint would:
        // 80 held and a price of 50 leave 30. The cell enables its button only if the money
        // suffices, which keeps the result from falling below 0.
        afterCostLabel.Text = exchangeItem.FormatAmount(exchangeItem.Money - exchangeItem.Amount);
        costIcon.Show(exchangeItem);
        // The arm with the condition has to stand before the plain situation arm, which would take
        // owned cards as well. A card that the player already has is thus titled as a spare.
        TitleLabel.Text = Word(exchangeItem.Type switch
        {
            ResourceType.area_item => "dialog_exchange_exchangeTitleAreaItem",
            ResourceType.situation when exchangeItem.OwnCard != null => "dialog_exchange_exchangeTitleSpare",
            ResourceType.situation => "dialog_exchange_exchangeTitleSituation",
            _ => "dialog_exchange_exchangeTitleItem",
        });
    }

    protected override void OnPressOKButton() => CloseThen(onPressOK);
}

/// <summary>Shows what the player has got in an exchange.</summary>
public sealed class ItemExchangeDoneDialog : RewardDialog, ITemplate
{
    readonly SceneObject showObjectParent = Group("Thumbnail").At(0, 36).Sized(0.8f);
    readonly Label itemNameLabel = Label("Name", Type.Heading.Sized(24)).Within(540).At(0, -92);
    readonly Label hintLabel = Label("Hint", Type.Caption).Within(540).At(0, -122);

    public static new SceneObject Template()
    {
        var dialog = new ItemExchangeDoneDialog();
        var contents = Group("Contents",
            Rays("Rays", 250).At(0, 36), dialog.showObjectParent, dialog.itemNameLabel, dialog.hintLabel);
        return Window(dialog, DialogSize.M, "dialog_exchange_doneTitle", contents, "dialog_button_ok");
    }

    /// <summary>
    /// Call it when the player's cards are up to date, because the hint reads the duplicate count
    /// from them.
    /// </summary>
    public void Setup(ExchangeItemData exchangeItem)
    {
        exchangeItem.CreateThumbnail(showObjectParent)?.DisableCollider();
        itemNameLabel.Text = exchangeItem.FullName;
        // A card gets the spare hint from one duplicate on; with a duplicateCount of 0, or for
        // other rewards than costumes, the hint is empty.
        hintLabel.Text = exchangeItem.Type == ResourceType.costume ? Word("dialog_exchange_doneCostume")
            : exchangeItem.OwnCard is { duplicateCount: > 0 } ? Word("dialog_exchange_doneSpare") : "";
    }
}
