/*
 * Supplies one-button scenes and the static methods that their buttons call. With turns a method
 * and a caption into a scene builder, and DemoScenes lists the methods through it under their own
 * names. The methods keep no state; some read the player's deck or the running scene when they are
 * called.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Story;

namespace Lanelight.DevTools;

/// <summary>A scene with one button, and what that button does in each of the demos that need no more.</summary>
public sealed class DialogDemos : Demo
{
    static readonly Phrase Title = new("Test title"), Close = new("Close"), Cancel = new("Cancel");

    /// <summary>
    /// Returns a function rather than a scene, so a new component and button are made whenever the
    /// scene is built.
    /// </summary>
    public static Func<IEnumerable<SceneObject>> With(Action click, string text) =>
        () => new DialogDemos().Stage(Button("Click", Look.Primary, text, 380).Calls(click));

    public static void demoConfirmCommonDialog() => Dialogs.Tell(Title, new Phrase("Test"), button: Close);

    public static void demoSelectableCommonDialog() =>
        Dialogs.Ask(Title, new Phrase("Test\nThe second line"), null, okButton: new Phrase("OK"), cancelButton: Cancel);

    public static void demoDeckSortDialog() => Dialogs.Show<DeckSortDialog>().SetupDisplay([], [], default);

    /// <summary>
    /// Takes the first episode of the deck leader's card, so it needs a player with a leader whose
    /// card has episodes.
    /// </summary>
    public static void demoEpisodeUnlockDialog()
    {
        var card = DeckUtility.GetCurrentDeckLeaderUserSituation()!;
        var episode = DeckUtility.GetMasterSituationData(card.situationId)!.episodes!.entries![0];
        Dialogs.Show<EpisodeUnlockDialog>(OfferToRead).Setup(episode, card);

        static void OfferToRead() => Dialogs.Ask(
            new Phrase("Episode unlocked"), new Phrase("Read the episode XXXXXXXXXXXXX\nXXXXXXXXX now?"),
            null, okButton: new Phrase("Read"), cancelButton: Cancel);
    }

    public static void demoRhythmGameContinueDialog() => Dialogs.Show<RhythmGameContinueDialog>();

    public static void demoRhythmGameSettingDialog() => Dialogs.Show<RhythmGameSettingDialog>();

    /// <summary>
    /// The animation gets the running demo's own object, so this works only while a DialogDemos
    /// scene is open.
    /// </summary>
    public static void demoReleaseDialog() => ReleaseAnimationController.StartReleaseAnimation(Scene.Find<DialogDemos>()!.Object);

    /// <summary>Opens the publisher's page for a made-up player.</summary>
    public static void demoButton() => PluginInterface.Open(new DarukinWeb(0, "token", "character", 1, "version").getHtmlUrl());
}
