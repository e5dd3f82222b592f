/*
 * Builds the deck view that precedes a play and refills it through the hooks of its base class.
 * Init or a click in the selector makes the base load thumbnails and name, then call
 * onSetupDeckInfoCallback for a deck or onSetupNotExistDeckInfoCallback for an empty slot. Both
 * hooks go through ShowPower, which writes the labels and keeps the two numbers that the details
 * dialog is opened with later.
 */
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>
/// The deck viewer before a play: the deck's power with the town's boosts, and the score that it would make of the chosen song.
/// </summary>
public sealed class DeckSelectViewer : DeckViewerBase, ITemplate
{
    const float CardsY = 100, PlatesY = -178, PlateHeight = 180, DecksX = 232, SelectorY = PlatesY + 46;

    /// <summary>
    /// Both are written by ShowPower alone. The second holds just what the boosts add, not the
    /// boosted total.
    /// </summary>
    uint deckParam;
    uint areaItemBonusParam;

    public required Label DeckLifeLabel { get; init; }

    public required Label DeckParameterTotalLabel { get; init; }

    /// <summary>Says what the area items add; empty while that is nothing.</summary>
    public required Label BonusLabel { get; init; }

    public required ExpectedScoreGaugeController ExpectationScoreGauge { get; init; }

    /// <summary>The cards above two plates, 1254 by 536 in all, around the object's place.</summary>
    public static SceneObject Template()
    {
        // The arrows are children of the selector, which stands at -178 + 46 = -132, so their
        // offset of 100 + 132 = 232 lifts them to the height of the cards.
        var viewer = new DeckSelectViewer
        {
            DeckNameLabel = Label("DeckName", Type.Heading).AsWritten().ToTheRight().Within(250).At(-196, 54),
            MemberThumbnailController = DeckMemberThumbnailController.LeaningTemplate().At(0, CardsY),
            DeckSelector = DeckSelector.Template(nextArrow: new(598, CardsY - SelectorY)).At(0, SelectorY),
            DeckLifeLabel = Label("Value", Type.Strong),
            DeckParameterTotalLabel = Label("Total", Type.Page.Sized(50)).ToTheRight().Within(250).At(-198, -14),
            BonusLabel = Label("Bonus", Type.Strong.Sized(18).In(Palette.Mint)).ToTheRight().Within(250).At(-196, -56),
            ExpectationScoreGauge = ExpectedScoreGaugeController.Template().At(79, -56),
        };
        // The arrows stand on both sides of the cards, the buttons on the right plate.
        foreach (var part in viewer.DeckSelector.Object.Children.Where(part => part.Get<ArrowButton>() == null))
            part.X += DecksX;
        var power = Plate("Power", 448, PlateHeight).Object.AddChildren(
            viewer.DeckNameLabel,
            Label("Name", Type.Caption, Word("deck_power")).ToTheRight().At(-196, 24),
            viewer.DeckParameterTotalLabel,
            viewer.BonusLabel,
            LifeRow(viewer.DeckLifeLabel, 128).At(68, 54),
            Button("Details", Look.Quiet, Word("deck_powerDetails"), 132, SmallButtonHeight).Calls(viewer.OnClickTotalParamDetail)
                .At(132, -44));
        var decks = Plate("Decks", 790, PlateHeight).Object.AddChildren(
            Fill("Line", Palette.Line, 734, 2).At(0, 4),
            Label("Name", Type.Strong.Sized(18).In(Palette.Ink2), Word("deck_expectedScore")).ToTheRight().Within(144).At(-367, -46),
            viewer.ExpectationScoreGauge);
        return Group("DeckSelectViewer", viewer.MemberThumbnailController, power.At(-403, PlatesY), decks.At(DecksX, PlatesY),
            viewer.DeckSelector).Add(viewer);
    }

    public void DestroyScoreGaugeRank() => ExpectationScoreGauge.DestroyScoreGaugeRank();

    public void OnClickTotalParamDetail() => Dialogs.Show<TotalParamDetailDialog>().Init(deckParam, areaItemBonusParam);

    protected override void onSetupDeckInfoCallback(UserDeck currentDeck)
    {
        ShowPower(Life, DeckUtility.GetDeckTotalParameter(currentDeck),
            DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(currentDeck, DeckUtility.PlacedAreaItems));
        // ExpectationScoreGauge.Setup only appends rank marks, so those of the former deck have to
        // go first or they would pile up.
        DestroyScoreGaugeRank();
        ExpectationScoreGauge.Setup(currentDeck);
        DealCards();
    }

    protected override void onSetupNotExistDeckInfoCallback()
    {
        ShowPower("0", 0, 0);
        ExpectationScoreGauge.SetGaugeEmpty();
    }

    /// <summary>The cards hop into their places from the outside in, each with its own power.</summary>
    void DealCards()
    {
        foreach (var (index, card) in MemberThumbnailController.MemberThumbnailArray.Index())
        {
            card.CountValueContainer.Active = true;
            // A place without a card has the id 0 and gets no number.
            card.CountValueLabel.Text = card.SituationId == 0 ? "" : $"{SituationUtility.GetParameterTotal(card.SituationId):N0}";
            // A quick change of deck can find the last deal still running; its tweens would pull
            // against the new move.
            card.Object.StopTweens();
            card.Object.At(0, -14).Jump();
            // Counted from the middle card, index 2: the delays are 0, 0.06, 0.12, 0.06 and 0
            // seconds. This is made for five cards, as an index of 5 would give a negative delay.
            card.Object.MoveTo(default, 0.3f, Ease.BackOut).After(0.06f * (2 - Math.Abs(index - 2)));
        }
    }

    /// <summary>
    /// Needs boosted to be no less than plain, since the difference is unsigned and would wrap
    /// round to a huge bonus. With 200,000 and 230,000 the total reads 230,000 and the bonus
    /// 30,000.
    /// </summary>
    void ShowPower(string life, uint plain, uint boosted)
    {
        (deckParam, areaItemBonusParam) = (plain, boosted - plain);
        (DeckLifeLabel.Text, DeckParameterTotalLabel.Text) = (life, $"{boosted:N0}");
        BonusLabel.Text = areaItemBonusParam > 0 ? Word("deck_townBonus", areaItemBonusParam) : "";
    }
}
