using System.Collections;
using Lanelight.Tutorial;

namespace Lanelight.Events;

/// <summary>Opens the dialog that sets how many boosts a live spends.</summary>
public sealed class LBSettingButton : Component, ITemplate
{
    Action? onLBSettingDialogDoneDelegate;

    public required VaskUIButton Button { get; init; }

    /// <summary>The dialog that it opened last, for a screen that has to close it.</summary>
    public LiveBoostExpendDialog? LbExpendDialog { get; private set; }

    public static SceneObject Template()
    {
        var setting = new LBSettingButton { Button = Button("LBSettingButton", Look.Second, Word("liveBoost_settingButton"), 236, 54) };
        return setting.Button.Calls(setting.OnClick).Object.Add(setting);
    }

    public void Setup() => Button.Enabled = TutorialManager.Instance.IsComplete;

    public void RegisterCallbackOnLBSettingDialogDoneDelegate(Action callback) => onLBSettingDialogDoneDelegate = callback;

    public void OnClick() => LbExpendDialog = Dialogs.Show<LiveBoostExpendDialog>(onPressLiveBoostSettingsDialogConfirm);

    void onPressLiveBoostSettingsDialogConfirm() => onLBSettingDialogDoneDelegate?.Invoke();
}

/// <summary>Shows how many boosts the next live will spend: the setting, or all that are left. Hidden when that is none.</summary>
public sealed class LBUseBadge : Component, ITemplate
{
    public required Label CountLabel { get; init; }

    public uint UseLB { get; private set; }

    public static SceneObject Template()
    {
        var count = Label("Count", Type.Strong.In(Palette.Paper)).At(12, 0);
        return Picture("LBUseBadge", "pill", 64, 32).Tinted(Palette.Violet).Object
            .AddChildren(Picture("Icon", "icon_boost", 30, 30).At(-12, 0), count).Add(new LBUseBadge { CountLabel = count }).Hidden();
    }

    /// <summary>
    /// A routine for the screen that holds both: it wires the button to the badge, and keeps the badge in step with the
    /// gauge, and with the setting, which can also be changed above the screen.
    /// </summary>
    public static IEnumerator ExecProcess(TemplateInstantiator lbSettingButtonInstantiator, LBUseBadge badge)
    {
        while (lbSettingButtonInstantiator.CreatedObject == null)
            yield return null;
        var button = lbSettingButtonInstantiator.CreatedObject.Get<LBSettingButton>()!;
        button.Setup();
        button.RegisterCallbackOnLBSettingDialogDoneDelegate(badge.OnLBSettingDialogDone);
        badge.OnLBSettingDialogDone();
        while (true)
        {
            yield return Wait.Seconds(1);
            badge.OnLBSettingDialogDone();
        }
    }

    public void OnLBSettingDialogDone()
    {
        UseLB = LiveBoostExpendDialog.SavedUseCount;
        RefreshInfo();
    }

    public void RefreshInfo()
    {
        var held = StaminaView.Shown;
        Object.Active = TutorialManager.Instance.IsComplete && held > 0;
        CountLabel.Text = $"{Math.Min(held, UseLB)}";
    }
}
