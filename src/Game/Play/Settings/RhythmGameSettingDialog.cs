/*
 * Builds and runs the settings window for a play, with its pages of rows, its tabs and one button
 * without a picture. Template puts the objects together, and InitConfirmDialog then lets the rows
 * show their present values and opens the first page. Most rows write straight into the shared
 * RhythmGameStartData, while the volumes and the screen choice stay in their rows until save
 * gathers them. Saving happens in Close, before the closing animation starts, or through OnLeaving
 * when the player goes to fetch voices.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>All settings on three pages. The rows change their values at once; closing the dialog saves them.</summary>
public sealed class RhythmGameSettingDialog : SlidingDialog, ITemplate
{
    const float PageWidth = 1100;

    /// <summary>Tenths of the speed at which the hidden button answers.</summary>
    const uint UrawazaSpeed = 105;

    readonly VaskUIButton closeButton = Button("CloseButton", Look.Primary, Word("dialog_liveSettings_save"));
    readonly TabController tabController = Tabs("Tabs", PageWidth,
        Word("dialog_liveSettings_tabPlay"), Word("dialog_liveSettings_tabVolume"), Word("dialog_liveSettings_tabSystem"));

    readonly LiveSettingsHiSpeed liveSettingsHiSpeed = new();
    readonly LiveSettingsNoteSize liveSettingsNoteSize = new();
    readonly LiveSettingsNoteSkin liveSettingsNoteSkin = new();
    readonly LiveSettingsNoteColor liveSettingsNoteColor = new();
    readonly LiveSettingsJudgeSE liveSettingsJudgeSE = new();
    readonly LiveSettingsSyncLine liveSettingsSyncLine = new();
    readonly LiveSettingsSkillWindow liveSettingsSkillWindow = new();
    readonly LiveCoreSettingsGameStyle liveCoreSettingsGameStyle = new();
    readonly LiveCoreSettingsLightMode liveCoreSettingsLightMode = new();
    readonly LiveCoreSettingsJudgement liveCoreSettingsJudgement = new();
    readonly LiveCoreSettingsCutIn liveCoreSettingsCutIn = new();
    readonly LiveVolumeSettings liveVolumeSettings = new();
    readonly SystemSettingsSoundVolume systemSettingsSoundVolume = new();
    readonly SystemSettingsScreenOrientation systemSettingsScreenOrientation = new();
    /// <summary>
    /// In the order of the tabs, because ShowPage compares a tab's index with the place in this
    /// array.
    /// </summary>
    readonly SceneObject[] pages;

    /// <summary>
    /// Kept from InitConfirmDialog so that the close button and the back key hand on the same
    /// action.
    /// </summary>
    Action? onPressClose;
    int mirrorUrawazaTapCounter;

    RhythmGameSettingDialog() => pages = [PageRhythmGame(), PageLiveVolume(), PageSystem()];

    public static SceneObject Template()
    {
        var dialog = new RhythmGameSettingDialog();
        // It stands beside the pages and not in one, so ShowPage never hides it and it answers on
        // every tab.
        var hidden = Group("Urawaza").At(0, 282).Add(new BoxCollider { Size = new(240, 48) })
            .Put(new VaskUIButton()).Calls(dialog.OnPressMirrorUrawazaButton);
        var contents = Group("Pages", [dialog.tabController.At(0, 220), hidden, .. dialog.pages]);
        return Window(dialog, DialogSize.XL, "dialog_liveSettings_title", contents, [dialog.closeButton]);
    }

    public override void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel,
        DialogManager.eDialogSize dialogSize)
    {
        base.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        onPressClose = onPressConfirm;
        closeButton.Calls(onPressCloseButton);
        systemSettingsSoundVolume.OnLeaving = save;
        // Rows out of view need this too: save reads the sliders of the volume and system pages
        // even if the player never opened them, and would otherwise store values that were never
        // loaded.
        foreach (var row in Object.GetAllBelow<SettingRow>(withInactive: true))
            row.Init();

        tabController.Init(0);
        tabController.OnActiveTab = onClickTab;
        ShowPage(0);
    }

    /// <summary>Whoever closes the dialog, the settings are saved.</summary>
    public override void Close()
    {
        // Must come before base.Close, which moves the state on to PlayCloseAnimation. A second
        // call during the animation then saves nothing.
        if (CurrentState < DialogState.PlayCloseAnimation)
            save();
        base.Close();
    }

    /// <summary>At one speed of the fine steps, every third press swaps the cut-in row for that of the lanes.</summary>
    public void OnPressMirrorUrawazaButton()
    {
        // A speed of 10.5 gives 105 and passes; 10.4 and 10.6 don't. Presses at other speeds leave
        // the counter as it is.
        if ((uint)(RhythmGameStartData.Instance.HiSpeed * 10) != UrawazaSpeed)
            return;
        // Presses 1 and 2 show the cut-in row and hide the game style, press 3 turns that round,
        // and press 4 turns it back.
        var isThird = ++mirrorUrawazaTapCounter % 3 == 0;
        if (isThird)
            SoundManager.Instance.PlaySEOneShot("SE_DIALOG_HAPPY");
        (liveCoreSettingsGameStyle.Object.Active, liveCoreSettingsCutIn.Object.Active) = (isThird, !isThird);
    }

    protected override void OnWake()
    {
        base.OnWake();
        // Only the live and core settings load here. The volume and orientation rows load their
        // own records in Init.
        SettingsManager.Instance.LoadLiveSettings();
        SettingsManager.Instance.LoadLiveCoreSettings();
    }

    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.Accepts(closeButton))
            onPressCloseButton();
    }

    SceneObject PageRhythmGame()
    {
        // Row i stands at 146 - 62 * i, so the fifth is at -102. A sixth would land at -164, past
        // the rule at -148 and close to the judgement row at -196.
        SettingRow[] left =
            [liveSettingsHiSpeed, liveSettingsNoteSize, liveSettingsNoteSkin, liveSettingsJudgeSE, liveCoreSettingsGameStyle];
        SettingRow[] right =
            [liveSettingsSyncLine, liveSettingsNoteColor, liveSettingsSkillWindow, liveCoreSettingsCutIn, liveCoreSettingsLightMode];
        return Group("PlayPage",
        [
            .. left.Select((row, i) => row.Build().At(-PageWidth / 2, 146 - 62 * i)),
            Fill("Divider", Palette.Tray, 2, 292).At(-118, 22),
            .. right.Select((row, i) => row.Build().At(-98, 146 - 62 * i)),
            Fill("Rule", Palette.Tray, 796, 2).At(-152, -148),
            liveCoreSettingsJudgement.Build().At(-PageWidth / 2, -196),
            HiSpeedNoteWindow.Template().At(410, -30),
        ]);
    }

    SceneObject PageLiveVolume() => Group("VolumePage",
        Label("About", Type.Body.In(Palette.Ink2), Word("dialog_liveSettings_aboutVolume")).Within(900).At(0, 128),
        liveVolumeSettings.Build().At(-VolumeRows.Width / 2, -50));

    /// <summary>
    /// The sound rows reach 186 down from their own place, here to -112, which leaves 74 to the
    /// orientation row.
    /// </summary>
    SceneObject PageSystem() => Group("SystemPage",
        systemSettingsSoundVolume.Build().At(-VolumeRows.Width / 2, 74),
        systemSettingsScreenOrientation.Build().At(-VolumeRows.Width / 2, -186));

    void onClickTab(TabButton tab) => ShowPage(tab.TabIndex);

    void ShowPage(int index)
    {
        for (var i = 0; i < pages.Length; i++)
            pages[i].Active = i == index;
    }

    void onPressCloseButton() => CloseAfter(onPressClose);

    void save()
    {
        SettingsManager.Instance.SaveLiveSettings();
        SettingsManager.Instance.SaveLiveCoreSettings();
        PersistentDataUtility.SaveLiveVolumeSettingsData(liveVolumeSettings.Data);

        // Data makes a new record at each call, so this one is held while the orientation from the
        // other row is added. Both rows share one saved record.
        var system = systemSettingsSoundVolume.Data;
        system.lockScreenOrientation = systemSettingsScreenOrientation.GetIndex == 0;
        system.screenOrientation = system.lockScreenOrientation ? SystemSettingsScreenOrientation.Current : "";
        PersistentDataUtility.SaveSystemSettingsData(system);
    }
}
