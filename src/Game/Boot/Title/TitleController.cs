using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>
/// The title: the program's beginning, and the one place that every serious failure leads back to. A tap takes the
/// player into the game.
/// </summary>
public sealed partial class TitleController : Component
{
    /// <summary>Seconds after which the title can be seen.</summary>
    const float FirstPicture = 0.1f;

    readonly BackKeyGuard backKey = new();
    SelectableCommonDialog? quitDialog;

    public required VaskUIButton titleButton { get; init; }

    public required Label versionLabel { get; init; }

    public required Animator titleAnimator { get; init; }

    /// <summary>Whether the player's records have been read.</summary>
    public bool IsPrepared { get; private set; }

    static UserAccountManager Account => UserAccountManager.Instance;

    /// <summary>Goes into the game as after a tap, without the terms and the animation.</summary>
    public void StartWithoutTouch()
    {
        processState = TitleProcessState.GetAdId;
        onFinishTouchToStartAnimation();
    }

    protected override void OnWake() => SocialNetwork.ActivateApp();

    protected override void OnStart()
    {
        SoundManager.Instance.StopAll(0);
        App.StaysAwake = false;
        StartRoutine(PlaySplash());
        (MenuBootData.Instance.BootMenuScreenType, MenuBootData.Instance.Initialized) = (MenuScreenType.Home, false);
        versionLabel.Text = $"Version {ClientConfig.TitleClientVersion}";
        ClientConfig.CurrentAppStatus = null;
        MasterDataManager.Instance.DeleteMasterOnMemoryCache();
        ReleaseContent();
        StartRoutine(Prepare());
    }

    protected override void OnUpdate() => onHardwareBackKeyProcess();

    protected override void OnPause(bool paused)
    {
        if (!paused)
            SocialNetwork.ActivateApp();
    }

    /// <summary>
    /// Nothing that was loaded before stays: the next start of the menus may bring other content, and a play or a story that a failed
    /// request has ended hasn't cleaned up.
    /// </summary>
    static void ReleaseContent()
    {
        SoundManager.Instance.RemoveSoundBundles();
        VaskDeformUtil.Instance.DestroyCharacterLoaderAll();
        VaskSkeletalUtil.Existing?.DestroyCharacterBundleAll();
        SpotAssetManager.Instance.AbortAll();
        SpotAssetManager.Instance.ClearCacheAll();
        AssetLoaderManager.Instance.DisposeAll();
    }

    /// <summary>Makes sure that the player's records are there, as soon as the picture is.</summary>
    IEnumerator Prepare()
    {
        Background.Run(static () => DeviceUtility.Device);
        yield return Wait.Seconds(FirstPicture);
        Background.Run(PluginInterface.GetAdIdStart);
        TouchEffectManager.InstantiateTouchEffectManager();
        RhythmGameStartData.Instance.RhythmGameMode = RhythmGameMode.Normal;
        DataCacheUtility.MigrateTempDataToPersistentData();
        ReadRecords();
        IsPrepared = true;
    }

    static void ReadRecords()
    {
        if (Account.LoadAccountData() == null && PlayerFolder.IsHomeTried)
            LeaveHome();
        else
            ReadSettings();
    }

    static void ReadSettings()
    {
        SettingsManager.Instance.LoadLiveSettings();
        SettingsManager.Instance.LoadLiveCoreSettings();
        SettingsManager.Instance.LoadSystemSettings();
        FirstRecords.Prepare();
        MasterDataManager.Instance.ReadAhead();
    }

    /// <summary>
    /// To be asked when a log-in was refused. An account from home that was only tried stays at home, and the player's own records of
    /// this server are read.
    /// </summary>
    public static bool LeavesHome(APICore<UserAuthRequest, EmptyResponse> refused)
    {
        if (!PlayerFolder.IsHomeTried || refused.Result!.clientErrorInfo.Response?.errorCode
            is not (ClientErrorResponse.ERROR_CODE_UNKNOWN_ACCOUNT or ClientErrorResponse.ERROR_CODE_SAVED_DATA_DAMAGED))
            return false;
        LeaveHome();
        return true;
    }

    static void LeaveHome()
    {
        PlayerFolder.LeaveHome();
        Account.ForgetAccountData();
        MasterDataManager.Instance.DeleteMasterOnMemoryCache();
        ReadRecords();
    }

    void TouchToStartPressed()
    {
        if (titleAnimator.CurrentClip()?.Name == "show_title" && titleAnimator.NormalizedTime() < 0.99f)
            titleAnimator.Play("show_title", 0.99f);
        else if (processState != TitleProcessState.None)
            return;
        else if (Account.LoadAccountData() != null)
            playTouch();
        else if (!IsAccountDamaged())
            StartRoutine(BeginFirst());
    }

    /// <summary>Little room is no reason to stay outside, but worth a word.</summary>
    void playTouch()
    {
        SoundManager.Instance.PlaySEOneShot("SE_UI_TITLE_START");
        if (PluginInterface.GetStorageAvailableMB() < GameDefine.STORAGE_FEW_MB_FOR_ALERT_PLAY_GAME)
            Dialogs.Tell("word_alert", "dialog_error_fewStorageAlertMessage", Go);
        else
            Go();

        void Go()
        {
            titleAnimator.Play("touch_to_start");
            processState = TitleProcessState.GetAdId;
        }
    }

    void OnClickTitleMenuButton()
    {
        if (processState == TitleProcessState.None)
            Dialogs.Show<TitleMenuDialog>();
    }

    void onHardwareBackKeyProcess()
    {
        if (processState == TitleProcessState.None && !quitDialog.Exists() && backKey.Accepts(titleButton))
            quitDialog = Dialogs.Ask("word_confirm", "dialog_application_quit", () => App.Quit());
    }

    [CalledBy("show_title")]
    void onFinishTitleShowAnimation() => playIdle();

    void playIdle() => titleAnimator.Play("idle");
}
