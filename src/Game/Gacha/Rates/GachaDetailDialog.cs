/*
 * Shows a gacha's rates in a window, on a single page or, where a card is guaranteed, on two
 * tabbed pages. Template builds the window with empty pages; Init, called afterwards with the
 * gacha, starts the routine that fills them. The dialog runs that routine itself, so the second
 * page is filled even while its tab is closed.
 */
using System.Collections;
using static Lanelight.Gacha.ScreenLayerGachaTop;

namespace Lanelight.Gacha;

/// <summary>The rates of a gacha.</summary>
public sealed class GachaDetailDialog : ConfirmCommonDialog, ITemplate
{
    internal static readonly DialogSize Size = new(940, 680);

    readonly GachaDetailContent detailContent = GachaDetailContent.Template("Page", 460);

    public static new SceneObject Template()
    {
        var dialog = new GachaDetailDialog();
        return Window(dialog, Size, "dialog_gachaDetail_title", dialog.detailContent);
    }

    public void Init(GachaElement gachaElement) => StartRoutine(detailContent.Init(gachaElement, frameOfCommited: false));
}

/// <summary>The rates of a gacha that guarantees one card of a spin: a tab for the other cards, and one for that card.</summary>
public sealed class GachaDetailTabDialog : ConfirmCommonDialog, ITemplate
{
    readonly TabController tabController = Tabs("Tabs", 820, "", Word("dialog_gachaDetail_tabGuaranteed")).At(0, 212);
    /// <summary>
    /// The page reaches up to -22 + 400 / 2 = 178, which leaves room for the tab row at 212.
    /// </summary>
    readonly GachaDetailContent pageA = GachaDetailContent.Template("PageA", 400).At(0, -22);
    readonly GachaDetailContent pageB = GachaDetailContent.Template("PageB", 400).At(0, -22).Hidden();

    public static new SceneObject Template()
    {
        var dialog = new GachaDetailTabDialog();
        var pages = Group("Pages", dialog.tabController, dialog.pageA, dialog.pageB);
        return Window(dialog, GachaDetailDialog.Size, "dialog_gachaDetail_title", pages);
    }

    public void Init(GachaElement gachaElement)
    {
        // Set before the first tab is chosen, so that the handler is in place for any call that
        // this brings.
        tabController.OnActiveTab = onClickTab;
        tabController.Init(0);
        tabController.Tabs[0].Button.Label!.Text = Word("dialog_gachaDetail_tabFrameOfGacha", gachaElement.master.gachaName);
        StartRoutine(FillPages(gachaElement));
    }

    IEnumerator FillPages(GachaElement gachaElement)
    {
        // The second page waits for the first, so the tab that opens first is also ready first,
        // and no frame builds card blocks for both.
        yield return pageA.Init(gachaElement, frameOfCommited: false);
        yield return pageB.Init(gachaElement, frameOfCommited: true);
    }

    void onClickTab(TabButton tab) => (pageA.Object.Active, pageB.Object.Active) = (tab.TabIndex == 0, tab.TabIndex == 1);
}
