using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Tutorial;

/// <summary>Pages that explain something, one at a time. Only the last one lets the player close the window.</summary>
public sealed class TutorialSlideWindow : AbstractDialog, ITemplate
{
    /// <summary>Seconds in which nobody can have seen the window yet, so that a click was meant for what lay there before.</summary>
    const float Unseen = 0.35f;

    static readonly Vector2 PageSize = new(960, 448);

    Action? onFinish;

    /// <summary>No pages will come any more, so the player must be able to leave.</summary>
    bool hasFailed;

    public required Label pageNumberLabel { get; init; }

    public required TutorialSlideScrollViewController scrollViewController { get; init; }

    public required VaskUIButton buttonNext { get; init; }

    public required VaskUIButton buttonPrev { get; init; }

    public required VaskUIButton buttonClose { get; init; }

    public static SceneObject Template()
    {
        var pages = TutorialSlideScrollViewController.Template(PageSize);
        var number = Label("PageNumber", Type.Strong.Sized(24).In(Palette.Ink2)).Within(100);
        var counter = Picture("Counter", "tray", 124, SmallButtonHeight).Object.AddChild(number).Add(new BoxCollider())
            .Put(new VaskUIButton { ClickSE = ClickSEType.Decide2 });
        var window = new TutorialSlideWindow
        {
            pageNumberLabel = number,
            scrollViewController = pages,
            buttonPrev = Button("Prev", Look.Quiet, Word("tutorial_slideWindow_prev")).Sounds(ClickSEType.Cancel),
            buttonNext = Button("Next", Look.Primary, Word("tutorial_slideWindow_next")),
            buttonClose = Button("Close", Look.Primary, Word("tutorial_slideWindow_close")),
        };
        var forward = Group("Forward", window.buttonNext.Calls(window.OnClickNext), window.buttonClose.Calls(window.OnClickCloseButton));
        var gap = (PageSize.X - BoundsOf(counter).Width) / 2 - BoundsOf(forward).Width;
        var buttons = Row(gap, window.buttonPrev.Calls(window.OnClickPrev), counter.Calls(window.OnClickFirst), forward);
        return Window(window, new DialogSize(PageSize.X + 80, 664), null, pages, [buttons]);
    }

    public void Init(string title, SceneObject parent, Action? onFinish)
    {
        this.onFinish = onFinish;
        Object.SetParent(parent);
        TitleLabel.Text = title;
        ShowPosition();
        Open();
    }

    /// <summary>A page of the tutorial's own bundle.</summary>
    public void AddPage(string fileName) => AddPage(AssetBundleNames.GetTutorialSlideResourceBundleName(), fileName);

    public void AddPage(string bundleName, string fileName)
    {
        scrollViewController.AddPage(bundleName, fileName);
        ShowPosition();
    }

    /// <summary>Takes title and pages from a <see cref="TutorialSlideBuildData"/> asset, once that has arrived.</summary>
    public void CreatePageFromBuildData(string assetBundleName, string buildDataName) =>
        scrollViewController.CreatePageFromBuildData(assetBundleName, buildDataName,
            onFinished: data =>
            {
                TitleLabel.Text = Word(data.titleWordId);
                ShowPosition();
            },
            onFailed: () =>
            {
                hasFailed = true;
                ShowPosition();
            });

    public override void Open()
    {
        base.Open();
        StartRoutine(HoldTaps());
    }

    public void OnClickNext() => Turn(scrollViewController.NextPage);

    public void OnClickPrev() => Turn(scrollViewController.PrevPage);

    public void OnClickFirst() => Turn(scrollViewController.FirstPage);

    /// <summary>"Close" takes the place of "Next": a second tap while the last page still slides in doesn't skip that page.</summary>
    public void OnClickCloseButton()
    {
        if (!scrollViewController.IsSliding && CurrentState < DialogState.PlayCloseAnimation)
            CloseAfter(onFinish);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Keys.WentDown(Key.Right) && SceneObjectUtility.IsForemostObject(buttonNext))
            OnClickNext();
        else if (Keys.WentDown(Key.Left) && SceneObjectUtility.IsForemostObject(buttonPrev))
            OnClickPrev();
    }

    /// <summary>The key leads out of any page once the tutorial is over.</summary>
    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.Accepts(buttonClose) || (TutorialManager.Instance.IsComplete && BackKeyProcess.Accepts(buttonNext)))
            OnClickCloseButton();
    }

    protected override void onFinishCloseAnimationCallback() => scrollViewController.Unload();

    IEnumerator HoldTaps()
    {
        if (!ScreenManager.Instance.Exists())
            yield break;
        ScreenManager.Instance.DisableTapScreen(this);
        yield return Wait.Seconds(Unseen);
        ScreenManager.Instance.ReleaseTapClaim(this);
    }

    void Turn(Action slide)
    {
        slide();
        ShowPosition();
    }

    void ShowPosition()
    {
        var (page, count) = (scrollViewController.GetCurrentPage(), scrollViewController.GetMaxPage());
        var isLast = page == count || (hasFailed && count == 0);
        pageNumberLabel.Text = $"{page}/{count}";
        buttonPrev.Object.Active = page > TutorialSlideScrollViewController.FIRST_PAGE;
        (buttonNext.Object.Active, buttonClose.Object.Active) = (!isLast, isLast);
    }
}
