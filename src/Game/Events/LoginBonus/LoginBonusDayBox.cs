using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>One day of a log-in bonus: its reward above its number, which turns pink once the day has been received.</summary>
public sealed class LoginBonusDayBox : Component
{
    public const float Width = 122, Height = 152;

    public required Label dayLabel { get; init; }

    public required Sprite dayLabelBack { get; init; }

    public required LoginBonusItem loginBonusItem { get; init; }

    /// <summary>Adds the box of a day to a grid. Day 0 is where the figure starts.</summary>
    public static LoginBonusDayBox Create(Grid grid, uint day, MasterLoginBonusDetail? detail, bool isGot)
    {
        var box = WidgetUtil.InstantiateTemplate(Template, grid, $"day{day}").Get<LoginBonusDayBox>()!;
        box.dayLabel.Text = day == 0 ? Word("loginBonus_start") : Word("word_dayNumber", day);
        box.loginBonusItem.Setup(detail, isGot);
        box.Object.Child("Start")!.Active = day == 0;
        box.ShowAsGot(isGot);
        grid.Reposition();
        return box;
    }

    public void PlayGetAnimation(Action? onFinish = null)
    {
        ShowAsGot(true);
        Get<Sprite>()!.ImageName = "tray_chosen";
        loginBonusItem.PlayGetAnimation(onFinish);
    }

    static SceneObject Template()
    {
        var box = new LoginBonusDayBox
        {
            dayLabel = Label("Day", Type.Strong.Sized(17).In(Palette.Paper)).Within(Width - 36).At(0, -55),
            dayLabelBack = Picture("DayPlate", "leaning_small", Width - 18, 28).At(0, -55),
            loginBonusItem = LoginBonusItem.Template().At(0, 17),
        };
        return Picture("Box", "tray", Width, Height).Object
            .AddChildren(Picture("Start", "sign_live").At(0, 17), box.dayLabelBack, box.dayLabel, box.loginBonusItem).Add(box);
    }

    void ShowAsGot(bool isGot) => dayLabelBack.Color = isGot ? Palette.Pink : Palette.Ink3;
}
