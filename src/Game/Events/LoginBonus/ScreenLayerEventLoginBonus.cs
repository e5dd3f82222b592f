using System.Collections;
using Lanelight.Content;

namespace Lanelight.Events;

/// <summary>An event's log-in bonus: all its days over its own picture. Several bonuses follow each other on the same screen.</summary>
public sealed class ScreenLayerEventLoginBonus()
    : LoginBonusScreen(Group("Background").Put(new Image { Width = 1334, Height = FollowsHeight.Highest })), IMenuScreen
{
    const int COLUMN_MAX = 7, RowsInView = 2;
    const float StepX = 134, StepY = 162, SheetX = -200, BoxScale = 0.9f;

    readonly Grid itemRootGrid = Group("Days").Put(new Grid { CellWidth = StepX, CellHeight = StepY, CellsPerLine = COLUMN_MAX });
    LoginBonusDayBox? targetItem;
    bool isExistNext;
    string assetBundleName = "";

    public static ScreenLayerData Record { get; } = RecordOf(MenuScreenType.EventLoginBonus, Template);

    /// <summary>
    /// The background is 4:3, and a wide window shows its middle. The event's logo at its upper left and a member at its right stay free.
    /// </summary>
    static SceneObject Template()
    {
        var screen = new ScreenLayerEventLoginBonus();
        return Group("EventLoginBonus", Group("Contents",
            screen.Backdrop(),
            screen.Heading("loginBonus_eventTitle", 540).At(63, 252),
            Group("Fit", screen.itemRootGrid).At(SheetX, 28),
            screen.Focus().At(SheetX, -256),
            screen.OkArea())).Add(screen);
    }

    /// <param name="isExistNext">OK keeps the screen up, for the caller to set up the next bonus on it.</param>
    public void Setup(uint loginBonusId, Action? onExiting, bool isExistNext)
    {
        this.isExistNext = isExistNext;
        Setup(loginBonusId, onExiting);
    }

    public void PlayAnimation()
    {
        Release();
        assetBundleName = AssetBundleNames.GetEventLoginBonusBundleName(masterLoginBonus.assetBundleName ?? "");
        bgLoader.Load(assetBundleName, "background");
        StartRoutine(Show());
    }

    protected override void OnBoot()
    {
        Screens.FadeOut(0, 0);
        screenBootDone();
    }

    protected override void OnClickOK()
    {
        if (!isExistNext || onExitingScreen == null)
        {
            Screens.RemoveScreen(MenuScreenType.EventLoginBonus);
            return;
        }
        Screens.FadeOut(0, 0);
        onExitingScreen();
    }

    protected override void OnExit()
    {
        Release();
        base.OnExit();
    }

    void Release()
    {
        WidgetUtil.DeleteGridCells(itemRootGrid);
        if (SoundManager.Instance.IsSoundBundleLoaded(assetBundleName))
            SoundManager.Instance.RemoveSoundBundle(assetBundleName);
        (targetItem, assetBundleName) = (null, "");
    }

    IEnumerator Show()
    {
        yield return CreateItems();
        yield return SpotAssetManager.Instance.WaitForAllLoadFinished();
        yield return SoundManager.Instance.LoadSoundBundleAsync(assetBundleName);
        Screens.FadeIn(0, FadeTime);
        SoundManager.Instance.PlaySEOneShot("SE_DIALOG_HAPPY");
        SoundManager.Instance.PlaySEOneShot("SE_CHEER_BIG");
        yield return Wait.Seconds(0.5f);
        if (targetItem == null)
        {
            onFinishGetAnimaion();
            yield break;
        }
        if (targetItem.loginBonusItem.LoginBonusDetail?.voiceId is { Length: > 0 } voice)
            SoundManager.Instance.PlayVoice(voice, 1);
        SoundManager.Instance.PlaySEOneShot("SE_EXP_GET");
        targetItem.PlayGetAnimation(onFinishGetAnimaion);
    }

    /// <summary>One day in each frame.</summary>
    IEnumerator CreateItems()
    {
        foreach (var detail in masterLoginBonus.details ?? [])
        {
            yield return null;
            var box = LoginBonusDayBox.Create(itemRootGrid, detail.days, detail, isGot: detail.days < Today);
            targetItem = detail.days == Today ? box : targetItem;
        }
        yield return null;
        CenterItems();
    }

    /// <summary>An incomplete last row stands in the middle, and more rows than there is room for are shown smaller.</summary>
    void CenterItems()
    {
        var boxes = itemRootGrid.Object.Children;
        var (rows, rest) = ((boxes.Count + COLUMN_MAX - 1) / COLUMN_MAX, boxes.Count % COLUMN_MAX);
        foreach (var box in boxes.TakeLast(rest))
            box.X += StepX * (COLUMN_MAX - rest) / 2;
        itemRootGrid.At(-StepX * (COLUMN_MAX - 1) / 2, StepY * (rows - 1) / 2);
        itemRootGrid.Object.Parent!.Sized(BoxScale * RowsInView / Math.Max(RowsInView, rows)).Jump();
    }

    void onFinishGetAnimaion()
    {
        ShowEnlarged(targetItem?.loginBonusItem);
        StartRoutine(ShowOkWhenReceived());
    }
}
