/*
 * Shows two long texts behind tabs, and asks a new player to agree to the first of them.
 * InitConfirmDialog connects the tabs and opens the first; after that a change of tab goes through
 * onClickTab, which shows one view, hides the other and has the visible text loaded when it is
 * first needed. The dialog for new players only opens the tabbed one from its read button and
 * leaves agreeing to its base class.
 */
namespace Lanelight.Boot;

/// <summary>The rules of the game, and the thanks to those whose work is in it, behind two tabs.</summary>
public sealed class TermsOfServiceDialog : ConfirmCommonDialog, ITemplate
{
    public required TabController TabController { get; init; }

    public required SimpleScrollTextView SimpleScrollTextView_termsOfService { get; init; }

    public required SimpleScrollTextView SimpleScrollTextView_rightsExpression { get; init; }

    public static new SceneObject Template()
    {
        var tabs = Tabs("Tabs", 400, Word("dialog_termsOfService_tabTerms"), Word("dialog_termsOfService_tabRights")).At(-190, 175);
        // The view's parent is what gets placed here and switched on and off later, so GetBelow
        // has to find the view again under it.
        var terms = ScrollText("Terms", 780, 310).Object.Parent!.At(0, -20);
        var rights = ScrollText("Rights", 780, 310).Object.Parent!.At(0, -20);
        var dialog = new TermsOfServiceDialog
        {
            TabController = tabs,
            SimpleScrollTextView_termsOfService = terms.GetBelow<SimpleScrollTextView>()!,
            SimpleScrollTextView_rightsExpression = rights.GetBelow<SimpleScrollTextView>()!,
        };
        return Window(dialog, DialogSize.L, "dialog_termsOfService_title", Group("Contents", tabs, terms, rights));
    }

    public override void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel,
        DialogManager.eDialogSize dialogSize)
    {
        base.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        // Set before Init, so that a tab reported from there is already handled.
        TabController.OnActiveTab = tab => onClickTab(tab.TabIndex);
        TabController.Init(0);
        // Shows and loads the first text without relying on Init to report its tab.
        onClickTab(0);
    }

    void onClickTab(int tab)
    {
        SimpleScrollTextView_termsOfService.Object.Parent!.Active = tab == 0;
        SimpleScrollTextView_rightsExpression.Object.Parent!.Active = tab == 1;
        if (tab == 0)
            Load(SimpleScrollTextView_termsOfService, "Data/Text/TermsOfService", 24);
        else
            Load(SimpleScrollTextView_rightsExpression, "Data/Text/RightsExpression", 16);
    }

    static void Load(SimpleScrollTextView view, string dataPath, int fontSize)
    {
        // Going back to a tab must not start a text again that is loaded or still loading.
        if (!view.IsInitialized && !view.IsProcessing)
            view.Init(dataPath, fontSize);
    }
}

/// <summary>Whoever begins agrees to the rules first, and can read them here.</summary>
public sealed class TermsOfServiceFirstDialog : SelectableCommonDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var text = Label("Text", Type.Body, Word("dialog_termsOfService_messageFirst")).Within(560, 4);
        var read = Button("ReadButton", Look.Second, Word("dialog_termsOfService_read"), 260).Calls(OnClickTermsOfServiceButton);
        return Window(new TermsOfServiceFirstDialog(), DialogSize.M, "dialog_termsOfService_titleFirst", Column(30, text, read),
            "dialog_termsOfService_agree");
    }

    static void OnClickTermsOfServiceButton() => Dialogs.Show<TermsOfServiceDialog>();
}
