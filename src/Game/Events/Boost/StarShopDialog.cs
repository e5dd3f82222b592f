/*
 * Shows the shop for live boosts, with a line on how they recover and a button for the use
 * setting. Template lays out the window, and Open fills in what depends on master data, so it is
 * read anew at each opening. StarShopList then makes one StarShopCell for each product, and the
 * cells handle the purchase themselves.
 */
using Lanelight.Client;

namespace Lanelight.Events;

/// <summary>What a tap on the header's gauge opens: boosts for stars, and the way to the use setting.</summary>
public sealed class StarShopDialog : ConfirmCommonDialog, ITemplate
{
    public required StarShopList Offers { get; init; }
    public required Label RecoveryLabel { get; init; }
    /// <summary>
    /// Holds the template for the button; Open passes it to LBUseBadge.ExecProcess together with
    /// the badge.
    /// </summary>
    public required TemplateInstantiator SettingButton { get; init; }
    public required LBUseBadge UseBadge { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new StarShopDialog
        {
            Offers = StarShopList.Template().At(0, 126),
            RecoveryLabel = Label("Recovery", Type.Row.In(Palette.Ink2)).ToTheRight().Within(500).At(-396, -152),
            SettingButton = Group("Setting").At(274, -134)
                .Put(new TemplateInstantiator { Template = LBSettingButton.Template, ObjectNameOnHierarchy = "LBSettingButton" }),
            UseBadge = LBUseBadge.Template().At(380, -101).Get<LBUseBadge>()!,
        };
        var contents = Group("Contents",
            dialog.Offers,
            Label("Use", Type.Strong, Word("dialog_starShop_setting")).ToTheRight().Within(500).At(-396, -120),
            dialog.RecoveryLabel,
            dialog.SettingButton,
            dialog.UseBadge);
        return Window(dialog, DialogSize.L, "dialog_starShop_title", contents);
    }

    public override void Open()
    {
        base.Open();
        var constants = MasterDataManager.Instance.GetConstants();
        RecoveryLabel.Text = Word("dialog_starShop_recovery", constants?.limitLiveBoost, constants?.recoverLiveBoostMinute);
        Offers.setupListLiveBoost();
        // Runs as a routine, so Open can return before the button and its badge are ready.
        StartRoutine(LBUseBadge.ExecProcess(SettingButton, UseBadge));
    }
}

/// <summary>The offers of live boosts, one below the other from the list's place on.</summary>
public sealed class StarShopList : Component
{
    /// <summary>
    /// Max is no product but the end of the loop in setupListLiveBoost. A new product goes before
    /// it, without gaps in the values, and needs its amount in StarShopCell.
    /// </summary>
    public enum LiveBoostProductId { LiveBoost_3, LiveBoost_10, Max }

    public required Grid Grid { get; init; }

    public static StarShopList Template()
    {
        // A row takes 140: the cell's 128 and a gap of 12.
        var grid = Group("Offers").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = StarShopCell.Height + 12 });
        return grid.Object.Put(new StarShopList { Grid = grid });
    }

    public void setupListLiveBoost()
    {
        // Empties the grid first, or a second opening would list the offers twice.
        WidgetUtil.DeleteGridCells(Grid);
        // Counts 0, 1 and stops at Max, which is 2, so the order of the enum is the order on the
        // screen.
        for (LiveBoostProductId product = 0; product < LiveBoostProductId.Max; product++)
            WidgetUtil.InstantiateTemplate(StarShopCell.Template, Grid, "LiveBoost").Get<StarShopCell>()!.Setup(product);
        Grid.Reposition();
    }
}
