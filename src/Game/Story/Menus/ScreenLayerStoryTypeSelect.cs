/*
 * Leads to the main story or the band stories, with a character standing beside the two tiles. The
 * constructor builds the tiles, OnBoot creates the character viewer, and OnInitComponent fills
 * badges and covers and takes over the back button. When the start animation has finished, the
 * character appears and talks, and at the tutorial's step an arrow points at the main story.
 * OnExiting gives the back button its default action again, and OnExit completes the viewer's
 * exit.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Tutorial;

namespace Lanelight.Story;

/// <summary>The entrance of the story menus: main story or band stories, and a member who has something to say about them.</summary>
public sealed class ScreenLayerStoryTypeSelect : ScreenLayer, IMenuScreen
{
    const float TileWidth = 700, TileHeight = 250, CoverWidth = 368, CoverHeight = 207;

    readonly VaskUIBadge unreadMainStoryBadge = Badge("Badge");
    readonly VaskUIBadge unreadBandStoryBadge = Badge("Badge");
    readonly UITextureLoader mainCover = LoadedPicture("Cover", CoverWidth, CoverHeight);
    readonly UITextureLoader bandCover = LoadedPicture("Cover", CoverWidth, CoverHeight);
    readonly VaskUIButton btnMainStory;
    readonly VaskUIButton btnBandStory;
    CharacterCostumeViewer? charaViewer;

    /// <summary>
    /// Field initialisers run before this body, so the badges and covers already exist when the
    /// tiles take them in.
    /// </summary>
    ScreenLayerStoryTypeSelect()
    {
        btnMainStory = Tile("MainStory", "story_main", "story_main_about", mainCover, unreadMainStoryBadge);
        btnBandStory = Tile("BandStory", "story_band", "story_band_about", bandCover, unreadBandStoryBadge);
        btnMainStory.Calls(static () => ScreenLayerStorySelect.Open(ScreenLayerStorySelect.ShowMode.MainStory));
        btnBandStory.Calls(static () => Screens.PushUIScreen(MenuScreenType.BandStoryTop, isWaitExitAnimation: false));
    }

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StoryTypeSelect, Template, "story_header");

    static ScreenManager Screens => ScreenManager.Instance;

    static TutorialManager Tutorial => TutorialManager.Instance;

    /// <summary>
    /// Asked anew at each use, because Tutorial.Next moves the tutorial on while the screen is
    /// open.
    /// </summary>
    static bool IsTutorialStep => Tutorial.IsAtStoryStep("storyTop");

    static SceneObject Template()
    {
        var screen = new ScreenLayerStoryTypeSelect();
        var root = Group("Root", screen.btnMainStory.At(293, 108), screen.btnBandStory.At(293, -178));
        return Group("StoryTypeSelect", root).Add(screen);
    }

    /// <summary>
    /// The two state pictures start hidden and are given to the button as its pressed and disabled
    /// looks. The arrow's place is measured from the lower right corner: 700 / 2 - 44 = 306 and 44
    /// - 250 / 2 = -81.
    /// </summary>
    static VaskUIButton Tile(string name, string titleKey, string aboutKey, UITextureLoader cover, VaskUIBadge badge)
    {
        var pressed = Picture("Pressed", "tray_chosen", TileWidth - 8, TileHeight - 8).Hidden();
        var disabled = Picture("Disabled", "tray", TileWidth - 8, TileHeight - 8).Tinted(Palette.Paper.WithAlpha(0.7f)).Hidden();
        return Plate(name, TileWidth, TileHeight).Object.AddChildren(
            pressed,
            Picture("Tray", "tray", CoverWidth, CoverHeight).At(-144, 0),
            Framed(cover.Texture).At(-144, 0),
            Label("Title", Type.Page.Sized(38), Word(titleKey)).ToTheRight().Within(260).At(68, 52),
            Label("About", Type.Row.In(Palette.Ink2), Word(aboutKey)).ToTheRight().Within(250, 2).At(68, -8),
            Picture("Arrow", "thin_right").Tinted(Palette.Pink).At(TileWidth / 2 - 44, 44 - TileHeight / 2),
            disabled,
            badge.At(TileWidth / 2 - 12, TileHeight / 2 - 12).Object.Sized(1.25f))
            .Add(new BoxCollider())
            .Put(new VaskUIButton { EnableWidget = pressed, DisableWidget = disabled, ClickSE = ClickSEType.Decide1 });
    }

    protected override void OnBoot()
    {
        // The first child is the Root group from Template, so the order there matters. The viewer
        // is created once and kept for later boots.
        charaViewer ??= CharacterCostumeViewer.InstantiateViewer(Object.Children[0]);
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        // Replaces the default action until OnExiting, so that GoBack can ask the viewer first.
        Screens.SetHeaderBackButtonEvent(GoBack);
        charaViewer!.Initialize("story_menu", CharacterCostumeViewer.Side.Left);
        charaViewer.OnClickCharacter = charaViewer.Talk;
        charaViewer.Hold(null, btnMainStory, btnBandStory);
        unreadMainStoryBadge.SetText($"{UnreadChapters.OfMainStory}");
        unreadBandStoryBadge.SetText($"{UnreadChapters.OfAllBands}");
        ShowCovers();
        // During the tutorial's step only the main story can be pressed. Outside it the same loop
        // enables each button again.
        foreach (var button in Object.GetAllBelow<VaskUIButton>())
            button.Enabled = !IsTutorialStep || button == btnMainStory;
    }

    /// <summary>
    /// The arrow takes the tile's world position, so it waits until the start animation has
    /// finished moving things.
    /// </summary>
    protected override void OnFinishStartAnimation()
    {
        if (IsTutorialStep)
        {
            Tutorial.ShowUIHighlightArrow(btnMainStory.Object.WorldPosition, null, 0, 0, 180, 100)
                .Follow(btnMainStory).SetArrowDepth(0);
            // Comes after the arrow is shown. The buttons keep the limits set in OnInitComponent,
            // since they aren't looked at again here.
            Tutorial.Next();
        }
        charaViewer!.ShowModel(charaViewer.Talk);
    }

    protected override void OnExiting()
    {
        charaViewer!.Exit();
        // Asks whether the whole tutorial is complete, not IsTutorialStep, because Next has
        // already left that step while its arrow is still showing.
        if (!Tutorial.IsComplete)
            Tutorial.DestoryUIHighlightArrow();
        // Now, not at the exit's end: by then the next screen may have set an action of its own.
        Screens.SetBackButtonEventToDefault();
    }

    /// <summary>
    /// The second half of the viewer's exit: Exit ran when the screen began to leave, this runs
    /// when it has left.
    /// </summary>
    protected override void OnExit() => charaViewer!.Exited();

    /// <summary>Each tile shows the newest open chapter; the bands' tile prefers a band with something unread.</summary>
    void ShowCovers()
    {
        var user = UserDataManager.Instance;
        // Takes the first entry, so the list must have the newest chapter first. With no entries,
        // or a chapter that can't be found, no cover is loaded.
        if (user.UserMainStoryList?.entries is [var main, ..] && Chapter.OfMainStory(main.storyId) is { } chapter)
            mainCover.Load(chapter.CoverBundle, chapter.CoverFile);
        // With unread counts of 0, 2, 5, 2 and 0 the third band is taken. On a tie the earliest in
        // BandIds wins, which is the first band when nothing is unread.
        var bandId = UnreadChapters.BandIds.MaxBy(UnreadChapters.OfBand);
        if (user.GetUserBandStoryList(bandId)?.entries is [var own, ..] && Chapter.OfBandStory(bandId, own.bandStoryId) is { } newest)
            bandCover.Load(newest.CoverBundle, newest.CoverFile);
    }

    void GoBack()
    {
        // The viewer can hold the player back; the press then does nothing.
        if (charaViewer!.LetsGo)
            StoryScreens.GoHome(waitsForExit: true, isForward: false);
    }
}
