/*
 * Shows three buttons, two of which open a further dialog on the top layer, while the third asks
 * first and then runs ClearCache. That routine blocks taps, starts emptying the bundle cache and
 * deleting the master tables, waits for both, and tells how it went. Either message is handed
 * BeginAnew, which loads the title scene again.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>What can be done before the game begins: bring an account here, ask for help, fetch all content anew.</summary>
public sealed class TitleMenuDialog : ConfirmCommonDialog, ITemplate
{
    const float ButtonWidth = 420;

    public static new SceneObject Template() => Window(new TitleMenuDialog(), DialogSize.M, "titleMenu_title", Column(20,
        Button("TakeOverButton", Look.Second, Word("titleMenu_takeOver_button"), ButtonWidth).Calls(OnClickTakeOver),
        Button("SupportButton", Look.Second, Word("titleMenu_support_button"), ButtonWidth).Calls(OnClickSupport),
        Button("CacheClearButton", Look.Second, Word("titleMenu_cacheClear_button"), ButtonWidth).Calls(OnClickCacheClear)));

    static void OnClickTakeOver() => Dialogs.Show<TakeoverInputDialog>(layer: DisplayLayerType.Layer_DialogTop);

    static void OnClickSupport() => Dialogs.Show<SupportDialog>(layer: DisplayLayerType.Layer_DialogTop);

    static void OnClickCacheClear() =>
        Dialogs.Ask("dialog_cacheClear_title", "dialog_cacheClear_message",
            () => AssetBundleManager.Instance.StartRoutine(ClearCache()), layer: DisplayLayerType.Layer_DialogTop);

    /// <summary>Every step is tried, whatever becomes of the others; the voices are asked about again.</summary>
    static IEnumerator ClearCache()
    {
        var bundles = AssetBundleManager.Instance;
        ScreenManager.Instance.DisableTapScreen(bundles);
        var clearing = bundles.ClearCache();
        PersistentDataUtility.SaveAdditionalDLSettings(new AdditionalDLSettings { isConfirmAdditionalDL = true });
        ClientConfig.IsAdditionalVoiceDL = false;
        // Started without waiting for the bundles, so the two jobs overlap and the wait below
        // covers both.
        var deleting = Background.Run(MasterDataManager.Instance.DeleteMasterData);

        yield return Wait.Until(() => clearing.IsCompleted && deleting.IsCompleted);
        // Takes the same object as DisableTapScreen above, and comes before the dialog, which the
        // player has to answer.
        ScreenManager.Instance.EnableTapScreen(bundles);
        // One failure is enough for the error message. Both outcomes reload the title, since part
        // of the data may be gone even then.
        if (deleting.Result && clearing.Result)
            Dialogs.Tell("dialog_cacheClear_titleComplete", "dialog_cacheClear_messageComplete", BeginAnew);
        else
            Dialogs.Tell("word_error", "dialog_cacheClear_messageFailed", BeginAnew);
    }

    static void BeginAnew() => Scene.Load(SceneNames.Title);
}
