using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Frame;

/// <summary>
/// The bar over the menus: where the player is and how to go back on the left, the purse and the menu on the right.
/// Where no screen's name shows, the player's rank does.
/// </summary>
public sealed partial class ScreenLayerHeader : ScreenLayer
{
    const float HidePosition = 120, SlideTime = 0.2f;
    const float RankPlateWidth = 340, BackButtonRoom = 62;

    /// <summary>How far to the left the texts start when they say something new.</summary>
    const float NewsDistance = 90;

    readonly BackKeyGuard backKeyProcess = new();
    float currentPosition;

    /// <summary>The screen's name that showed last; none while the player's rank did.</summary>
    string? lastName;
    uint backupRank;
    float targetExp;

    public required Label RankLabel { get; init; }
    public required Label PlayerName { get; init; }
    public required Label ExpLabel { get; init; }
    public required LabelNumber CoinLabel { get; init; }
    public required LabelNumber StarLabel { get; init; }
    public required GaugeController RankGauge { get; init; }
    public required VaskUIButton HeaderBackButton { get; init; }
    public required VaskUIButton HeaderMenuButton { get; init; }
    public required Label ScreenName { get; init; }
    public required Label ScreenSubName { get; init; }
    public required SceneObject ScreenInfoContainer { get; init; }
    public required SceneObject MainInfoContainer { get; init; }
    public required SceneObject RankContainer { get; init; }
    public required IReadOnlyList<CameraAnchor> TweenAnchors { get; init; }
    public required TemplateInstantiator StaminaViewInstantiator { get; init; }

    /// <summary>How far below its place the header comes to rest when it slides in.</summary>
    public float BasePosition { get; init; }

    /// <summary>The rank that the header shows.</summary>
    public uint currentRank { get; private set; }
    public uint targetRank { get; private set; }

    /// <summary>Seconds that the gauge takes for each rank.</summary>
    public float rankExpAnimDuration { get; set; }

    /// <summary>Where flying reward chips go.</summary>
    public SceneObject RankTransform => RankGauge;

    public IReadOnlyList<NewlyOpenedContent>? NotifyUnlockContents { get; private set; }

    public int CurrentStamina
    {
        get
        {
            if (StaminaView != null)
                return StaminaView.CurrentStamina;
            Log.Error("Staminaview is null");
            return 0;
        }
    }

    public void Show(bool isAnimate) => Slide(isAnimate ? BasePosition : 0, isAnimate);

    public void Hide(bool isAnimate) => Slide(HidePosition, isAnimate);

    public void ShowBackButton()
    {
        Switch(HeaderBackButton, true);
        // What was switched off while it was hidden doesn't look so yet.
        if (!HeaderBackButton.Enabled)
            HeaderBackButton.SetState(ButtonState.Disabled);
    }

    public void HideBackButton() => Switch(HeaderBackButton, false);

    /// <summary>Shows the menu's button, if there is a menu.</summary>
    public void ShowMenuButton() => HeaderMenuButton.Object.Active = DialogManager.IsExist(DialogManager.eDialogType.MenuListDialog);

    public void HideMenuButton() => HeaderMenuButton.Object.Active = false;

    public void ShowScreenName() => Switch(ScreenInfoContainer, true);

    public void HideScreenName() => Switch(ScreenInfoContainer, false);

    /// <summary>Shows the player's rank and purse.</summary>
    public void ShowMainInfo() => Switch(MainInfoContainer, true);

    public void HideMainInfo() => Switch(MainInfoContainer, false);

    /// <summary>Sets the title by its key. Without a key the title stays as it is.</summary>
    public void SetScreenName(string name)
    {
        if (name.Length > 0)
            SetScreenNameDirectValue(WordingManager.LoadWord(name, name));
    }

    public void SetScreenNameDirectValue(string name)
    {
        ScreenName.Text = name;
        if (name.Length == 0)
            Log.Error("header main title is not set");
        FitTitle();
    }

    public void SetScreenSubName(string subName)
    {
        ScreenSubName.Text = subName.Length == 0 ? "" : WordingManager.LoadWord(subName, subName);
        FitTitle();
    }

    public void EnableButtons() => (HeaderBackButton.Enabled, HeaderMenuButton.Enabled) = (true, true);

    public void DisableButtons() => (HeaderBackButton.Enabled, HeaderMenuButton.Enabled) = (false, false);

    public void EnableBackButton() => HeaderBackButton.Enabled = true;

    /// <summary>Moves the header to another layer, where it stays in its place on the screen.</summary>
    public void SetParentTransform(SceneObject parent, Panel? parentPanel = null)
    {
        Object.SetParent(parent, keepWorldPlace: true);
        if (parentPanel != null)
            StaminaView?.SetMaskPanelDepth(parentPanel.Depth + 1);
    }

    public void SetBackButtonEvent(Action backEvent) => HeaderBackButton.OnClickEvent = backEvent;

    public void SetBackButtonEventToDefault() => SetBackButtonEvent(ChangeScreenPrevious);

    public void ChangeScreenPrevious() => ScreenManager.Instance.BackUIScreen(true);

    public void OnClickMenuListButton()
    {
        DisableButtons();
        DialogManager.Instance.ShowConfirmCommonDialog(ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Header),
            EnableButtons, DialogManager.eDialogType.MenuListDialog);
    }

    /// <summary>Shows the player's present rank, coins, stars and live boosts.</summary>
    public void UpdateData()
    {
        if (UserDataManager.Instance?.UserInfo is not { } user)
            return;
        (currentRank, targetRank, targetExp) = (user.rank, user.rank, user.exp);
        PlayerName.Text = UserDataManager.Instance.RegistrationInfo?.userName ?? "";
        RankGauge.OnUpdateView = ShowExp;
        ShowRank(user.exp);
        CoinLabel.SetNumber((long)user.coin);
        StarLabel.SetNumber(user.Stars);
        StaminaView?.Setup();
    }

    /// <summary>An earlier gain may still be on its way; then the notice will span both.</summary>
    public void SetAnimTargetRankExp(uint targetRank, uint targetExp, IReadOnlyList<NewlyOpenedContent> unlockContents)
    {
        if (NotifyUnlockContents == null)
            backupRank = currentRank;
        (this.targetRank, this.targetExp, NotifyUnlockContents) = (targetRank, targetExp, unlockContents);
    }

    /// <summary>The gauge runs through all ranks up to the new one in half a second; then the notices follow.</summary>
    public void PlayRankExpAnimation()
    {
        rankExpAnimDuration = 0.5f / (targetRank - currentRank + 1);
        playRankExpGaugeAnimation();
    }

    /// <summary>The gauge runs through each rank up to the new one in <see cref="rankExpAnimDuration"/>; then the notices follow.</summary>
    public void playRankExpGaugeAnimation()
    {
        var end = IsAtCap || currentRank < targetRank ? RankGauge.MaxValue : targetExp;
        RankGauge.Play(end, 0, rankExpAnimDuration, () =>
        {
            if (currentRank < targetRank)
            {
                currentRank++;
                ShowRank(0);
                playRankExpGaugeAnimation();
                return;
            }
            ShowRank(targetExp);
            UserGameDataUtility.NotifyRankup(backupRank, currentRank, null);
            (backupRank, NotifyUnlockContents) = (currentRank, null);
        });
    }

    protected override void OnWake()
    {
        base.OnWake();
        RankGauge.Executor = this;
        SetBackButtonEventToDefault();
        HideScreenName();
        ShowMenuButton();
    }

    protected override void OnInitComponent() => UpdateData();

    protected override void OnUpdate()
    {
        if (backKeyProcess.Accepts(HeaderBackButton))
            HeaderBackButton.OnClickEvent?.Invoke();
    }

    /// <summary>
    /// Another screen's name, or the rank in its place, slides in. Several changes in a step count as one. The back button stays
    /// where a hurried finger expects it.
    /// </summary>
    protected override void OnLateUpdate()
    {
        var name = ScreenInfoContainer.Active ? ScreenName.Text : null;
        if (name == lastName)
            return;
        lastName = name;
        Texts.X = -NewsDistance;
        Texts.Jump();
        Texts.MoveTo(new Vector3(0, Texts.Y, 0), SlideTime, Ease.CubicOut).Named("News");
    }

    SceneObject Texts => ScreenInfoContainer.Parent!;

    IStaminaView? StaminaView => StaminaViewInstantiator.CreatedObject?.Get<IStaminaView>();

    uint? ExpOfNextRank => MasterDataManager.Instance?.GetMasterPlayerExpTableMap()?.Get(currentRank + 1)?.exp;

    /// <summary>The last rank has no other after it.</summary>
    bool IsAtCap => ExpOfNextRank == null;

    /// <summary>The rank follows the other parts: it gives way to a screen's name, and moves aside for the back button.</summary>
    void Switch(SceneObject part, bool isShown)
    {
        part.Active = isShown;
        RankContainer.Active = MainInfoContainer.Active && !ScreenInfoContainer.Active;
        var room = HeaderBackButton.Object.Active ? BackButtonRoom : 0;
        var plate = RankContainer.Child("RankPlate")!.Get<Sprite>()!;
        (RankContainer.X, plate.Object.X, plate.Width) = (room, -room, RankPlateWidth + room);
        RankContainer.Jump();
    }

    void ShowRank(float exp)
    {
        RankLabel.Text = currentRank.ToString(System.Globalization.CultureInfo.InvariantCulture);
        if (ExpOfNextRank is { } needed)
            RankGauge.Init(0, needed, exp);
        else
            RankGauge.Init(0, 1, 1);
    }

    void ShowExp(GaugeController gauge) => ExpLabel.Text = IsAtCap
        ? Word("word_max")
        : $"{(int)(gauge.CurrentRatio * 100)}{Word("word_percentage")}";

    void Slide(float position, bool isAnimate)
    {
        Object.StopTween("MoveHeader");
        if (isAnimate && Object.ActiveInScene)
            Object.Animate(currentPosition, position, SlideTime, AnimatePosition).Named("MoveHeader");
        else
            AnimatePosition(position);
    }

    /// <summary>Slides the header upwards, out of the view.</summary>
    void AnimatePosition(float positionY)
    {
        currentPosition = positionY;
        foreach (var anchor in TweenAnchors)
            anchor.PixelOffset = new Vector2(anchor.PixelOffset.X, positionY);
    }

    /// <summary>The plate is as long as the words on it.</summary>
    void FitTitle()
    {
        ScreenSubName.Object.X = ScreenName.Object.X + ScreenName.Width + 14;
        var end = ScreenSubName.Text.Length == 0 ? ScreenName.Object.X + ScreenName.Width : ScreenSubName.Object.X + ScreenSubName.Width;
        ScreenInfoContainer.Get<Sprite>()!.Width = MathF.Max(300, end + 70);
    }
}

/// <summary>What shows the player's live boosts in the header. Its class has a template, and is found by itself.</summary>
public interface IStaminaView
{
    int CurrentStamina { get; }

    void Setup();

    /// <summary>Keeps what it clips in front of the panel that the header moved to.</summary>
    void SetMaskPanelDepth(int depth);
}
