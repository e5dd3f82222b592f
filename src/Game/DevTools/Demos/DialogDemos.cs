using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Story;

namespace Lanelight.DevTools;

/// <summary>A scene with one button, and what that button does in each of the demos that need no more.</summary>
public sealed class DialogDemos : Demo
{
    static readonly Phrase Title = new("タイトルテスト"), Close = new("閉じる"), Cancel = new("キャンセル");

    public static Func<IEnumerable<SceneObject>> With(Action click, string text) =>
        () => new DialogDemos().Stage(Button("Click", Look.Primary, text, 380).Calls(click));

    public static void demoConfirmCommonDialog() => Dialogs.Tell(Title, new Phrase("テスト"), button: Close);

    public static void demoSelectableCommonDialog() =>
        Dialogs.Ask(Title, new Phrase("テスト\n２行目の文章"), null, okButton: new Phrase("OK"), cancelButton: Cancel);

    public static void demoDeckSortDialog() => Dialogs.Show<DeckSortDialog>().SetupDisplay([], [], default);

    public static void demoEpisodeUnlockDialog()
    {
        var card = DeckUtility.GetCurrentDeckLeaderUserSituation()!;
        var episode = DeckUtility.GetMasterSituationData(card.situationId)!.episodes!.entries![0];
        Dialogs.Show<EpisodeUnlockDialog>(OfferToRead).Setup(episode, card);

        static void OfferToRead() => Dialogs.Ask(new Phrase("エピソードを解放しました"), new Phrase("エピソード XXXXXXXXXXXXX\nXXXXXXXXX を読みますか？"),
            null, okButton: new Phrase("読む"), cancelButton: Cancel);
    }

    public static void demoRhythmGameContinueDialog() => Dialogs.Show<RhythmGameContinueDialog>();

    public static void demoRhythmGameSettingDialog() => Dialogs.Show<RhythmGameSettingDialog>();

    public static void demoReleaseDialog() => ReleaseAnimationController.StartReleaseAnimation(Scene.Find<DialogDemos>()!.Object);

    /// <summary>Opens the publisher's page for a made-up player.</summary>
    public static void demoButton() => PluginInterface.Open(new DarukinWeb(0, "token", "character", 1, "version").getHtmlUrl());
}
