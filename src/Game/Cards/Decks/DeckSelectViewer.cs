using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>
/// The deck viewer before a play: the deck's power with the town's boosts, and the score that it would make of the chosen song.
/// </summary>
public sealed class DeckSelectViewer : DeckViewerBase, ITemplate
{
    uint deckParam;
    uint areaItemBonusParam;

    public required Label DeckLifeLabel { get; init; }

    public required Label DeckParameterTotalLabel { get; init; }

    /// <summary>Says what the area items add; empty while that is nothing.</summary>
    public required Label BonusLabel { get; init; }

    public required ExpectedScoreGaugeController ExpectationScoreGauge { get; init; }

    /// <summary>Three plates, 1286 by 440 in all, around the object's place.</summary>
    public static SceneObject Template()
    {
        var viewer = new DeckSelectViewer
        {
            DeckNameLabel = Label("DeckName", Type.Page).AsWritten().Within(600).At(0, 118),
            MemberThumbnailController = DeckMemberThumbnailController.Template(150).At(0, 8),
            DeckSelector = DeckSelector.Template(nextArrow: new(432, 114)).At(0, -106),
            DeckLifeLabel = Label("Value", Type.Strong),
            DeckParameterTotalLabel = Label("Total", Type.Page.Sized(52)).ToTheRight().Within(250).At(-126, 68),
            BonusLabel = Label("Bonus", Type.Strong.Sized(18).In(Palette.Mint)).ToTheRight().Within(250).At(-126, 20),
            ExpectationScoreGauge = ExpectedScoreGaugeController.Template().At(105, -14),
        };
        var power = Group("Power",
            Plate("Plate", 308, 320),
            Label("Name", Type.Strong.In(Palette.Ink2), Word("deck_power")).ToTheRight().At(-126, 118),
            viewer.DeckParameterTotalLabel,
            viewer.BonusLabel,
            LifeRow(viewer.DeckLifeLabel, 252).At(-126, -34),
            Button("Details", Look.Quiet, Word("deck_powerDetails"), 252, 52).Calls(viewer.OnClickTotalParamDetail).At(0, -104));
        var deck = Group("Deck", Plate("Plate", 962, 320), viewer.DeckNameLabel, viewer.MemberThumbnailController, viewer.DeckSelector);
        var score = Group("Score",
            Plate("Plate", 1286, 104),
            Label("Name", Type.Strong.In(Palette.Ink2), Word("deck_expectedScore")).ToTheRight().Within(200).At(-615, 0),
            viewer.ExpectationScoreGauge);
        return Group("DeckSelectViewer", power.At(-489, 60), deck.At(162, 60), score.At(0, -168)).Add(viewer);
    }

    public void DestroyScoreGaugeRank() => ExpectationScoreGauge.DestroyScoreGaugeRank();

    public void OnClickTotalParamDetail() => Dialogs.Show<TotalParamDetailDialog>().Init(deckParam, areaItemBonusParam);

    protected override void onSetupDeckInfoCallback(UserDeck currentDeck)
    {
        ShowPower(Life, DeckUtility.GetDeckTotalParameter(currentDeck),
            DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(currentDeck, DeckUtility.PlacedAreaItems));
        DestroyScoreGaugeRank();
        ExpectationScoreGauge.Setup(currentDeck);
    }

    protected override void onSetupNotExistDeckInfoCallback()
    {
        ShowPower("0", 0, 0);
        ExpectationScoreGauge.SetGaugeEmpty();
    }

    void ShowPower(string life, uint plain, uint boosted)
    {
        (deckParam, areaItemBonusParam) = (plain, boosted - plain);
        (DeckLifeLabel.Text, DeckParameterTotalLabel.Text) = (life, $"{boosted}");
        BonusLabel.Text = areaItemBonusParam > 0 ? Word("deck_townBonus", areaItemBonusParam) : "";
    }
}
