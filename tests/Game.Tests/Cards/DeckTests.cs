/*
 * Tests how decks are changed, recommended, measured and drawn, starting from the regular player's
 * data. The first tests work on data alone and compare decks as text made by Slots. The later ones
 * put components into the UI layer through Make, which is why the constructor opens the screens.
 * Figures load their assets in the background, so those tests step until the asset manager is idle
 * before they look at a sprite.
 */
using System.Security.Cryptography;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Game.Tests.Cards;

/// <summary>
/// With the regular player, whose third deck is 14, 23, 33, 43 and 53. A card's id is ten times its character's, and its stars.
/// </summary>
public sealed class DeckTests : ClientTest
{
    public DeckTests()
    {
        Master.UseBuiltTables();
        User.UpdateAll(Player("regular"));
        Open();
    }

    /// <summary>
    /// 164 simply replaces 14. 33 is already in the deck, so it trades places with 14. 22 takes the
    /// slot of 23, the same character, and no twin is left elsewhere. 41 is the character of 43, so
    /// Member3 falls to 0 and the change reports that it empties another slot.
    /// </summary>
    [Theory]
    [InlineData(DeckMemberType.Leader, 164u, "164 23 33 43 53", false)]
    [InlineData(DeckMemberType.Leader, 33u, "33 23 14 43 53", false)]
    [InlineData(DeckMemberType.Member1, 22u, "14 22 33 43 53", false)]
    [InlineData(DeckMemberType.Member1, 41u, "14 41 33 0 53", true)]
    public void A_card_replaces_swaps_or_sends_its_twin_away(DeckMemberType slot, uint chosen, string expected, bool empties)
    {
        var change = SlotChange.Of(new(0, 3, "", slot), chosen);

        Assert.Equal((expected, empties), (Slots(change.Deck), change.EmptiesAnotherSlot));
        // The change is made on a copy; the player's own deck must stay as it was.
        Assert.Equal("14 23 33 43 53", Slots(User.Deck!.Get(3)!));
    }

    [Fact]
    public void A_card_in_an_empty_slot_begins_a_deck_whose_request_leaves_the_others_out()
    {
        // Without a stored deck 3 the change has to begin from an empty one.
        User.Deck!.entries!.Remove(3);
        var deck = SlotChange.Of(new(0, 3, "New", DeckMemberType.Member2), 33).Deck;

        Assert.True(EditUserDeckAPI.RequestFor(deck, deck.deckName)
            is { deckName: "New", leader: null, member1: null, member2: 33, member3: null, member4: null });
    }

    [Fact]
    public void A_recommendation_takes_each_character_once_and_the_preferred_band_first()
    {
        // Cuts the player's cards down to the given ids and writes the recommendation as text, or
        // "none" when there is none.
        string Recommended(uint band, params uint[] cards)
        {
            var owned = Player("regular").userSituationMap!.entries!.Where(card => cards.Contains(card.Key));
            User.UpdateUserSituationMap(new() { entries = new(owned) });
            return DeckRecommendation.For(band) is { } made
                ? $"{made.leader} {made.member1} {made.member2} {made.member3} {made.member4}"
                : "none";
        }

        // Of 21, 22 and 23, one character, only 23 is taken.
        Assert.Equal("164 224 33 23 11", Recommended(0, 11, 21, 22, 23, 33, 164, 224));
        // The cards of band 1, 23 and 11, come before those with four stars from elsewhere. Five
        // slots are then full, so 214 stays out.
        Assert.Equal("23 11 164 184 224", Recommended(1, 11, 21, 23, 164, 184, 214, 224));
        Assert.Empty(Errors);
        // Two characters fill two slots and the rest are 0; with no card at all there is no
        // recommendation.
        Assert.Equal("164 23 0 0 0", Recommended(0, 21, 23, 164));
        Assert.Equal("none", Recommended(0));
    }

    [Fact]
    public void The_viewer_before_a_play_measures_each_deck_against_the_chart()
    {
        var song = MasterMusicUtil.GetMusicDataList()[0];
        // The viewer's gauge depends on the chosen song and difficulty, so the choice must be made
        // before Init.
        Scene.Add(new SceneObject("Start")).Put(new RhythmGameStartData()).Choose(song, DifficultyType.expert);
        var chart = MasterMusicUtil.GetMusicDifficulty(song.MusicId, DifficultyType.expert)!;
        (chart.playLevel, chart.scoreS, chart.scoreC) = (26, 600000, 200000);
        // Leaves a gap after deck 3, for the last step of the test.
        User.Deck!.entries!.Remove(4);
        var viewer = Make<DeckSelectViewer>();
        var gauge = viewer.ExpectationScoreGauge;

        viewer.Init(2, User.Deck.Get(2), null, null);
        viewer.DeckSelector.OnClickNextDeckSelectButton();
        var power = DeckUtility.GetDeckTotalParameter(User.Deck.Get(3)!);
        // The gauge is full at 800,000, so the S mark of 600,000 lies below the top.
        Assert.Equal(power * 1.21 * 3 / 800000, gauge.TotalParamSlider.Value, 0.0001);
        Assert.Equal(gauge.TotalParamSlider.Value, gauge.AreaItemBonusSlider.Value, 0.0001);
        Assert.Equal(4, gauge.RankObjectRoot.Children.Count);
        Assert.Equal(144, Find("ScoreGaugeRank_C").X, 0.01);

        viewer.DeckSelector.OnClickNextDeckSelectButton();
        // A deck that does not exist still gets a name from its number, and its figures and gauge
        // go back to zero.
        Assert.Equal(("Band 4", "0", "0", 0), (viewer.DeckName, viewer.DeckLifeLabel.Text, viewer.DeckParameterTotalLabel.Text,
            gauge.TotalParamSlider.Value));
    }

    [Fact]
    public void A_figure_shows_only_the_card_that_it_was_given_last()
    {
        // The figure named once loads a single card and serves as the measure for the one that
        // changes.
        var (changed, emptied, once) = (Make<DeckEditSDChara>(), Make<DeckEditSDChara>(), Make<DeckEditSDChara>());
        once.Load(14);
        changed.Load(164);
        // Follows at once, with no step between, so the assets of 164 may arrive when they are no
        // longer wanted; the same goes for the emptied figure.
        changed.Load(14);
        emptied.Load(174);
        emptied.SetupSDCharacterToEmpty();
        StepUntil(() => SpotAssetManager.Instance.IsIdle);

        Assert.NotNull(once.BodySprite.Atlas);
        Assert.Equal(once.BodySprite.Atlas.Skin, changed.BodySprite.Atlas?.Skin);
        Assert.Equal((true, false), (changed.BodySprite.Object.Active, emptied.BodySprite.Object.Active));
    }

    [Fact]
    public void A_figure_wears_the_costume_that_the_player_chose_in_place_of_the_cards_own()
    {
        var (plain, dressed) = (Make<DeckEditSDChara>(), Make<DeckEditSDChara>());
        // The costume is settled when Load is called: this figure keeps the card's own, though the
        // player's choice is stored before the assets arrive.
        plain.Load(164);
        User.UpdateAll(new() { userCharacterMap = new() { entries = new() { [16] = new() { characterId = 16, costumeId = 163 } } } });
        dressed.Load(164);
        // Asks for both atlases by name, without a figure, to have something to compare with. The
        // results may be read only after the wait.
        var (own, chosen) = (AskForFigure("sd016002"), AskForFigure("sd016003"));
        StepUntil(() => SpotAssetManager.Instance.IsIdle);

        Assert.Equal(Fingerprint(own.loadedResource), Fingerprint(plain.BodySprite.Atlas));
        Assert.Equal(Fingerprint(chosen.loadedResource), Fingerprint(dressed.BodySprite.Atlas));
        Assert.NotEqual(Fingerprint(plain.BodySprite.Atlas), Fingerprint(dressed.BodySprite.Atlas));

        static SpotAssetManager.ItemElement AskForFigure(string name) => SpotAssetManager.Instance.LoadAsset(
            AssetBundleNames.GetLiveSDCharacterBundleName(name), SDFigure.AssetName, doCache: true, showDLIndicator: false, null);
        // Compares atlases by their bytes, so two separately loaded copies count as equal. A
        // missing or wrong resource fails here.
        static string Fingerprint(object? atlas) => Convert.ToHexString(SHA256.HashData(Assert.IsType<SkeletonAtlas>(atlas).ToBytes()));
    }

    [Fact]
    public void A_figure_of_the_town_stays_clear_through_a_change_of_card_until_it_is_faded_in()
    {
        // Loads a character's assets on the spot and fails the test if either part is missing,
        // since Setup is given them ready.
        static CharacterCacheData Assets(uint id)
        {
            var assets = new CharacterCacheData();
            assets.Init(id);
            Assert.True(assets.LoadBundle() && assets.LoadResource());
            return assets;
        }
        var (chara, copy) = (Make<DeckEditChara>(), Make<DeckEditChara>());
        chara.Setup(14, 1, Assets(1), DeckEditInfo.UserSituationType.Leader);
        chara.ReloadModel(23, 2, Assets(2));
        // Makes the copy from the first figure's model, but with another card and its assets.
        copy.DuplicateSetup(33, 3, chara.CharaModel!, Assets(3), DeckEditInfo.UserSituationType.Member1);
        Assert.Equal(0, chara.CharaModel!.Skeleton!.Color.A);

        // Only the copy is faded in. After 1.5 seconds it must be opaque and the first figure
        // still clear, so the two share no colour.
        copy.Fader.Set(Color.White);
        Seconds(1.5);
        Assert.Equal((0, 1), (chara.CharaModel.Skeleton.Color.A, copy.CharaModel!.Skeleton!.Color.A));
        Assert.Equal("Idle", copy.CharaModel.GetCurrentAnimation(0)?.Name);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// A slot that is 0 prints as 0 and one that is null as nothing, so the text tells them apart.
    /// </summary>
    static string Slots(UserDeck deck) => $"{deck.leader} {deck.member1} {deck.member2} {deck.member3} {deck.member4}";

    static T Make<T>() where T : Component, ITemplate =>
        WidgetUtil.InstantiateTemplate(T.Template, Screens.GetLayerObject(DisplayLayerType.Layer_UI), typeof(T).Name).Get<T>()!;
}
