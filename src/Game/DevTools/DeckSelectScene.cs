using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.DevTools;

/// <summary>
/// The deck viewer that stands before a play, with the decks of the player who has logged in and the first song's hardest chart.
/// </summary>
sealed class DeckSelectScene : Component
{
    public static IEnumerable<SceneObject> Build() =>
        [LastingManagers.Build(), .. MenuFrame.Build([]), new SceneObject("Start", new DeckSelectScene())];

    protected override void OnStart()
    {
        if (MasterMusicUtil.GetMusicDataList() is [var song, ..])
            RhythmGameStartData.Instance.Choose(song, DifficultyType.expert);
        var layer = ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_UI);
        var deck = DeckUtility.GetMainUserDeck();
        WidgetUtil.InstantiateTemplate(DeckSelectViewer.Template, layer, "DeckSelectViewer").Get<DeckSelectViewer>()!
            .Init(deck?.deckId ?? 1, deck, null, null);
    }
}
