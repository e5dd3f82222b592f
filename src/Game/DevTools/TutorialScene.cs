/*
 * Lets a developer try the tutorial's arrows, holes, slides and name dialogs by hand. Build lays
 * out the lasting managers, the menu frame with this screen's record, and a Start object whose
 * Opening component readies the tutorial manager and then switches to the screen. Template builds
 * that screen: its buttons mostly call TutorialManager or TutorialUtility, and the status line
 * shows the manager's state again at each update, so the effect of a tap can be seen.
 */
using System.Numerics;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Tutorial.TutorialManager;

namespace Lanelight.DevTools;

/// <summary>The tutorial's highlights and slides, each at a tap; for a player who has logged in, also the ways to write a name.</summary>
sealed class TutorialScene : ScreenLayer
{
    /// <summary>
    /// Registered under the Home screen type, so a switch to Home in this scene shows Template.
    /// </summary>
    static readonly ScreenLayerData Record = new(MenuScreenType.Home, DisplayLayerType.Layer_UI, Template);

    public required Label Status { get; init; }
    public required ProfileTextEditor Editor { get; init; }

    static TutorialManager Manager => TutorialManager.Instance;

    static UserRegistration? Player => UserDataManager.Instance.RegistrationInfo;

    public static IEnumerable<SceneObject> Build() =>
        [LastingManagers.Build(), .. MenuFrame.Build([Record, ScreenLayerNetworkIndicator.Record]),
            new SceneObject("Start", new Opening())];

    protected override void OnInitComponent()
    {
        Editor.Setup(Player?.userName, Player?.introduction);
        // The editor sits on the column that holds the two name buttons, so without a player the
        // whole column is hidden. AskName relies on this when it takes Player as not null.
        Editor.Object.Active = Player != null;
    }

    protected override void OnUpdate() =>
        Status.Text = $"{Manager.CurrentTutorialState} / {Manager.CurrentCheckPointName} / {Player?.userName} / {Player?.introduction}";

    static SceneObject Template()
    {
        var (story, live) = (Target("Story", "tile_story").At(70, -250), Target("Live", "live").At(420, -240));
        var (name, comment) = (Field("NameField", 260, limit: GameDefine.USER_NAME_LENGTH), Field("CommentField", 260));
        var writing = Column(22, Does("First name", () => AskName(EditUserNameDialog.Mode.Tutorial)),
            Does("New name", () => AskName(EditUserNameDialog.Mode.Menu)), name, comment);
        // Made before the columns because the Follow button needs the instance; the other buttons
        // call static code.
        var screen = new TutorialScene
        {
            Status = Label("Status", Type.Strong).Within(820).AsWritten().At(0, 280),
            Editor = writing.Put(new ProfileTextEditor { nameInput = name, commentInput = comment }),
        };
        var highlights = Column(
            Does("Arrow", () => Manager.ShowUIHighlightArrow(story.WorldPosition, null, 0, 0, 0, 100).SetArrowDepth(0)),
            Does("Hole", () => Manager.ShowUIHighlightArrow(story.WorldPosition, null, 200, 200, 315, 130).SetArrowDepth(0)),
            Does("Guide", () => Guide(live)),
            Does("Follow", screen.Follow));
        var slides = Column(
            Does("Slides", () => TutorialUtility.ShowSlides("tutorial_slideTitle_e", () => Manager.GoNextState(),
                TUTORIAL_SLIDE_TUTORIAL_E1, TUTORIAL_SLIDE_TUTORIAL_E2, TUTORIAL_SLIDE_TUTORIAL_E3)),
            Does("Only once", () => Manager.ShowSeparateTutorialSlide(SeparateTutorialSlideType.Costume)),
            Does("Event rules", () => TutorialUtility.CreateSlideWindow("", null)
                .CreatePageFromBuildData("event/lantern_tide/slide", "RuleSlideBuildData")),
            Does("Next step", () => Manager.Next()));
        return Group(nameof(TutorialScene), Plate("Plate", 920, 420).At(0, 120), screen.Status,
            Row(24, highlights, slides, writing).At(0, 90), story, live).Add(screen);
    }

    static SceneObject Does(string what, Action action) => Button(what, Look.Quiet, what, 260).Calls(action);

    /// <summary>
    /// A tap on either target takes the highlight away, whichever button brought it up.
    /// </summary>
    static SceneObject Target(string name, string picture) =>
        Picture(name, picture).Object.Add(new BoxCollider()).Put(new VaskUIButton()).Calls(() => Manager.DestoryUIHighlightArrow());

    static void AskName(EditUserNameDialog.Mode mode) =>
        Dialogs.Show<EditUserNameDialog>(layer: DisplayLayerType.Layer_DialogTop).Setup(mode, Player!.userName ?? "");

    static void Guide(SceneObject button)
    {
        // The highlight can end in two ways: by a tap on the button itself, or through the
        // callback handed to the text window.
        var highlight = Manager.ShowUIHighlightArrow(button.WorldPosition, null, 0, 0, 0, 120);
        highlight.HighLightObject(button);
        highlight.SetTextWindow("tutorial_slideWindow_liveButton", Vector3.Zero, Manager.DestoryUIHighlightArrow);
    }

    /// <summary>The back camera zooms in on a star and out again; the highlight goes with the star.</summary>
    void Follow()
    {
        var camera = Camera.Of(MenuFrame.Back)!;
        // The star goes into the back camera's layer, and the HUD is set up with that camera as
        // well as the UI one, since the star and the highlight belong to different cameras.
        var star = Picture("Star", "icon_header_star").Object.At(-300, -190).SetLayerBelow(MenuFrame.Back);
        ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Map)!.AddChild(star);
        (Get<TutorialHighlightHUD>() ?? Object.Put(new TutorialHighlightHUD()))
            .Setup(star, camera, Camera.Of(RenderLayer.UI)!, 260, 160, 90);
        // The turn runs evenly from 0 to pi, so its sine goes 0, 1, 0 and the camera's size 1,
        // 0.7, 1. Ending at pi leaves the camera as it began; only then is the star destroyed.
        star.Animate(0, MathF.PI, 3, turn => camera.Size = 1 - 0.3f * MathF.Sin(turn), Ease.Linear).Then(star.Destroy);
    }

    sealed class Opening : Component
    {
        protected override void OnStart()
        {
            // Without a player the manager is given a state by name, before the screen opens and
            // starts to read it. With a player its state is left alone.
            if (Player == null)
                Manager.Initialize(nameof(TutorialState.read_story_2));
            ScreenManager.Instance.ChangeUIScreen(Record.ScreenType);
        }
    }
}
