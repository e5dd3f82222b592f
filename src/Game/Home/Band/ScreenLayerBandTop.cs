/*
 * Builds a menu page with a talking character and seven buttons, each of which leads to another
 * screen. Template lays out the objects, OnBoot makes the character viewer or keeps the one that
 * exists, and OnInitComponent prepares it and has its model shown. OnInitComponent uses the viewer
 * without a check, so OnBoot has to run first. Leaving has two halves: OnExiting restores the
 * default back button and starts the viewer's exit, and OnExit completes it.
 */
using Lanelight.Cards;
using Lanelight.Protocol;
using static Lanelight.Cards.ScreenLayerMemberList;

namespace Lanelight.Home;

/// <summary>The band menu: a member who talks, and the ways to everything about cards. Taps count once the member has appeared.</summary>
public sealed class ScreenLayerBandTop : ScreenLayer, IMenuScreen
{
    const float Left = 104, Right = 464;

    CharacterCostumeViewer charaViewer = null!;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.BandTop, Template, "header_title_bandTop");

    static ScreenManager Screens => ScreenManager.Instance;

    static SceneObject Template()
    {
        var screen = new ScreenLayerBandTop();
        // Member must stay the first child, because OnBoot takes it by position as the viewer's
        // parent, while Ways is found by its name. The deck button sits midway between the two
        // columns, at x 284.
        return Group("BandTop", Group("Member"), Group("Ways",
            Way("DeckEdit", "unit", OnDeckEditClick).At((Left + Right) / 2, 176),
            Way("MemberList", "memberlist", OnClickMemberListButton).At(Left, 16),
            Way("Costume", "costume", OnClickCostumeButton).At(Right, 16),
            Way("Training", "practice", OnClickTrainingButton).At(Left, -120),
            Way("SkillPractice", "skillpractice", OnClickSkillPracticeButton).At(Right, -120),
            Way("SpecialTraining", "training", OnClickSpecialTrainingButton).At(Left, -256),
            Way("Exchange", "exchangeshop", OnClickExchangeButton).At(Right, -256))).Add(screen);
    }

    protected override void OnBoot()
    {
        Screens.ShowCoverBg("normalBG");
        // A viewer left from an earlier boot is used again, so a second boot doesn't put another
        // character under Member.
        if (!charaViewer.Exists())
            charaViewer = CharacterCostumeViewer.InstantiateViewer(Object.Children[0]);
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        Screens.SetHeaderBackButtonEvent(onClickBackButton);
        charaViewer.Initialize(MasterCommonsLook.CATEGORY_BAND_MENU, CharacterCostumeViewer.Side.Left);
        charaViewer.OnClickCharacter = charaViewer.Talk;
        charaViewer.Hold(null, Object.Child("Ways")!);
        charaViewer.ShowModel(charaViewer.Talk);
    }

    protected override void OnExiting()
    {
        Screens.SetBackButtonEventToDefault();
        charaViewer.Exit();
    }

    protected override void OnExit() => charaViewer.Exited();

    static void OnDeckEditClick()
    {
        var deck = DeckUtility.GetMainUserDeck();
        // Without a main deck the editor gets deck id 1 and a null deck; with a main deck of id 3
        // it gets 3 and that deck.
        Screens.Open<ScreenLayerVisualDeckEditFront>(screen => screen.Setup(deck?.deckId ?? 1, deck));
    }

    static void OnClickCostumeButton() => Screens.Open<ScreenLayerProfileCharacterSelect>(screen => screen.Setup(0));

    static void OnClickMemberListButton() => ScreenLayerMemberList.Open(MemberListType.NORMAL);

    static void OnClickTrainingButton() => ScreenLayerMemberList.Open(MemberListType.TRAINING);

    static void OnClickSkillPracticeButton() => ScreenLayerMemberList.Open(MemberListType.SKILL_PRACTICE);

    static void OnClickSpecialTrainingButton() => Screens.PushUIScreen(MenuScreenType.SpecialTraining);

    static void OnClickExchangeButton() => Screens.PushUIScreen(MenuScreenType.ExchangeList);

    void onClickBackButton()
    {
        // A press on back does nothing until the viewer's LetsGo is true.
        if (charaViewer.LetsGo)
            Screens.ChangeUIScreen(MenuScreenType.Home, isForward: false);
    }

    /// <summary>
    /// Dividing by the texture's scale gives the layout size: 400 by 240 pixels at scale 2 make a
    /// button of 200 by 120, whose touch area is 180 by 100. The pressed look is the same picture
    /// tinted pink, hidden until the button enables it.
    /// </summary>
    static VaskUIButton Way(string name, string picture, Action open)
    {
        var texture = Art.Texture($"Images/Menu/button_{picture}");
        var (width, height) = (texture.Width / texture.Scale, texture.Height / texture.Scale);
        var face = Group(name).Sized(1.1f).Put(new Image { Texture = texture, Width = width, Height = height });
        var pressed =
            Group("Pressed").Put(new Image { Texture = texture, Size = face.Size, Color = Palette.Pink.WithAlpha(0.25f) }).Hidden();
        return face.Object.AddChild(pressed).Add(new BoxCollider { Size = new(width - 20, height - 20) })
            .Put(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }).Calls(open);
    }
}
