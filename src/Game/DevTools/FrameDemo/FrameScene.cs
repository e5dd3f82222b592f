/*
 * Assembles a small scene of its own from the menu frame: lasting managers, a short list of screen
 * records and a starter object. The starter fills in master tables and a made-up user, then adds
 * the header and changes to the start screen. From there each button pushes a page by its screen
 * type, and the record with that type supplies the template. The dialog page, also defined here,
 * runs its overlays as routines on its own component and releases them when it is left.
 */
using Lanelight.Boot;
using Lanelight.Client;

namespace Lanelight.DevTools;

/// <summary>Plain screens that show the frame at work: ways between them, all dialogs, all controls.</summary>
/// <remarks>They go by the types of real screens, which this scene leaves out: it registers only its own list.</remarks>
static class FrameScene
{
    public static IEnumerable<SceneObject> Build()
    {
        // The screen types pushed by StartScreen are found through these records. A new page needs
        // its record here as well as a button there.
        var roots = MenuFrame.Build([
            StartScreen.Record, DialogScreen.Record, ControlScreen.Record, ListScreen.Record, EffectScreen.Record, MemberScreen.Record,
            ScreenLayerHeader.Record, ScreenLayerLoading.Record, ScreenLayerNetworkIndicator.Record, ScreenLayerTransmitting.Record]);
        // The starter comes last, after the managers and the screen roots that it reaches through
        // their Instance properties.
        return [LastingManagers.Build(), .. roots, new SceneObject("Start", new Opening())];
    }

    /// <summary>A usual page, but one that slides.</summary>
    internal static ScreenLayerData Sliding(MenuScreenType type, Func<SceneObject> template, string title) =>
        ScreenLayerData.Page(type, template, title) with
        {
            StartAnimationType = ScreenInAnimType.SlideIn_Right,
            ExitAnimationType = ScreenOutAnimType.SlideOut_Left,
        };

    sealed class Opening : Component
    {
        protected override void OnStart()
        {
            // Tables and user data are filled before any screen is added, so the header and the
            // start screen never open without them. The header goes in before Home, whose record
            // asks for it to be shown.
            MasterDataManager.Instance.UseBuiltTables();
            UserDataManager.Instance.UpdateUserInfoData(new()
            {
                userRegistration = new() { userName = "Minato" },
                userGamedata = new() { rank = 42, coin = 184300, freeStar = 2450 },
            });
            TouchEffectManager.InstantiateTouchEffectManager();
            ScreenManager.Instance.AddScreen(MenuScreenType.Header);
            ScreenManager.Instance.ChangeUIScreen(MenuScreenType.Home);
        }
    }
}

/// <summary>Leads to the others.</summary>
static class StartScreen
{
    /// <summary>
    /// This is the bottom of the stack: it is entered with a change of screen and not a push, so
    /// the back button is hidden. It also fades in, where the pages made by Sliding slide.
    /// </summary>
    public static ScreenLayerData Record { get; } = new(MenuScreenType.Home, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.SlideOut_Left,
        DisplayHeader = HeaderDisplay.Show,
        DisplayHeaderBackButton = HeaderBackButtonDisplay.Hide,
        DisplayHeaderScreenName = HeaderScreenNameDisplay.Hide,
        DisplayHeaderMenuButton = HeaderMenuButtonDisplay.Hide,
    };

    /// <summary>
    /// Each type here must match the one in the target's record: NoticeList leads to DialogScreen,
    /// NoticeDetail to ControlScreen, PresentList to ListScreen and Event to EffectScreen. A change
    /// on one side only breaks the way there.
    /// </summary>
    static SceneObject Template() =>
        Group("StartScreen", Plate("Plate", 560, 590),
            Column(24, Label("Title", Type.Page, "The frame"),
                Button("Dialogs", Look.Primary, "Dialogs", 320).Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.NoticeList)),
                Button("Controls", Look.Second, "Controls", 320)
                    .Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.NoticeDetail)),
                Button("Lists", Look.Second, "Lists", 320).Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList)),
                Button("Effects", Look.Second, "Effects", 320).Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.Event)),
                Button("Member", Look.Second, "Member", 320)
                    .Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.StoryTypeSelect))))
        .Add(new ScreenLayerTemplate());
}

/// <summary>Opens every common dialog in every size.</summary>
sealed class DialogScreen : ScreenLayer
{
    public static ScreenLayerData Record { get; } = FrameScene.Sliding(MenuScreenType.NoticeList, Template, "Dialogs");

    static SceneObject Template()
    {
        static VaskUIButton Opens(string label, Action open) => Button(label, Look.Quiet, label, 300).Calls(open);
        // The instance exists before the buttons so that their actions can capture it, and it
        // joins the group at the end. Its routines can only be started from then on, which holds
        // because the actions run on a press.
        var dialogs = new DialogScreen();
        return Group("DialogScreen", Plate("Plate", 1080, 440), Row(24,
            Column(Opens("Loading", () => dialogs.StartRoutine(dialogs.Wait())),
                Opens("First start", () => dialogs.StartRoutine(dialogs.Begin())),
                Opens("Connecting", () => dialogs.StartRoutine(dialogs.Connect())), Opens("Long text", Read)),
            Column(Opens("One, large", () => dialogs.Tell(DialogManager.eDialogSize.Default)),
                Opens("One, small", () => dialogs.Tell(DialogManager.eDialogSize.Small)),
                Opens("One, smaller", () => dialogs.Tell(DialogManager.eDialogSize.VerySmall)), Opens("A thing", Describe)),
            Column(Opens("Two, large", () => dialogs.Ask(DialogManager.eDialogSize.Default)),
                Opens("Two, small", () => dialogs.Ask(DialogManager.eDialogSize.Small)),
                Opens("Two, smaller", () => dialogs.Ask(DialogManager.eDialogSize.VerySmall)), Opens("Three in turn", Queue))))
        .Add(dialogs);
    }

    /// <summary>
    /// Looked up anew at each use, and passed as the parent for the dialogs that go through
    /// DialogManager directly.
    /// </summary>
    static SceneObject? Layer => ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Dialog);

    /// <summary>The routines that would have let go of the overlays end with the screen.</summary>
    protected override void OnExit()
    {
        // Both are released whichever was shown, since no field records it. The owner passed must
        // be the same one that the routines used to show them.
        ScreenManager.Instance.ReleaseLoadingScreen(this);
        ScreenManager.Instance.ReleaseNetworkIndicatorScreen(this);
    }

    /// <summary>
    /// The simulated download is set up before the wait, which would otherwise have nothing to
    /// finish. The overlay is shown and released under this screen as its owner.
    /// </summary>
    System.Collections.IEnumerator Wait()
    {
        var loading = ScreenManager.Instance.ShowLoadingScreen(this);
        loading.SetupDummyDownload(2, 0.5f, null, null);
        yield return loading.WaitForFinished();
        ScreenManager.Instance.ReleaseLoadingScreen(this);
    }

    /// <summary>What is seen while the first download runs.</summary>
    System.Collections.IEnumerator Begin()
    {
        // Nothing is awaited from the download itself: the overlay simply stays for four seconds
        // and is then released.
        ScreenManager.Instance.ShowLoadingScreen(this).SetupCategoryDownload(["StartApp"], null, null);
        yield return Engine.Wait.Seconds(4);
        ScreenManager.Instance.ReleaseLoadingScreen(this);
    }

    System.Collections.IEnumerator Connect()
    {
        ScreenManager.Instance.ShowNetworkIndicatorScreen(this);
        yield return Engine.Wait.Seconds(2);
        ScreenManager.Instance.ReleaseNetworkIndicatorScreen(this);
    }

    static void Read() =>
        Dialogs.Show<SimpleScrollDialog>(title: new("Texts of the game")).Init("Data/LocalWordingCollection/local_wording_collection");

    static void Describe() => Dialogs.Show<CommonItemDetailDialog>()
        .Setup(Picture("Thing", "icon_money_middle"), "Coins", "The town's shops take them, and so does training.");

    /// <summary>
    /// The loop hands over all three at once and does not wait. Showing them one after another is
    /// left to the queue.
    /// </summary>
    static void Queue()
    {
        foreach (var title in (string[])["First", "Second", "Third"])
            Dialogs.QueueTell(new(title), new("One after the other."));
    }

    /// <summary>
    /// Also serves as the answer to Ask. The null means that closing the dialog sets off nothing
    /// further here.
    /// </summary>
    void Tell(DialogManager.eDialogSize size) => DialogManager.Instance.ShowConfirmCommonDialog(Layer, "Good news",
        "Nightvane reached band rank 12.\nA new story is open.", null, "CLOSE", dialogSize: size);

    /// <summary>
    /// The first action opens a message in the smallest size, whatever size the question had. The
    /// second is null, so staying only closes the question.
    /// </summary>
    void Ask(DialogManager.eDialogSize size) => DialogManager.Instance.ShowSelectableDialog(Layer, "Leave the room?",
        "The others can go on without you.", () => Tell(DialogManager.eDialogSize.VerySmall), null, "Leave", "Stay", dialogSize: size);
}
