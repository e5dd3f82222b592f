/*
 * Opens the detail of a card that the player doesn't own, first as a reward and then from another
 * player's data, and checks which buttons can be used. The screens are opened by direct calls into
 * the running game, and Play then taps and reads them as a player would.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Flows;

/// <summary>The detail of cards that are not the player's.</summary>
public sealed class CardDetailFlows : FlowTest
{
    [Fact]
    public void A_reward_and_another_players_card_can_only_be_looked_at()
    {
        StartAtHome();
        Play("open Inventory");
        // Takes a card that has a training, so that the disabled button can't be explained by
        // there being none.
        var card = MasterDataManager.Instance.GetMasterCharacterSituation()!.entries!.Values
            .First(each => each.training != null && DeckUtility.GetUserSituationData(each.situationId) == null);

        PlayerResourceUtility.TapResourceInfo(ResourceType.situation, card.situationId, Scene.Find<ScreenLayerInventory>()!.Object);
        Play($"""
            tap "Got it"
            gone TutorialSlide
            expect SituationDetail "{card.prefix}"
            expect Level "1"
            shot detail-reward
            """);
        Assert.All(["TrainingButton", "ChangeImageButton"], name => Assert.False(IsEnabled(name), name));
        Play("tap BackButton\ntap Tab1");

        UserSituation others =
            new() { situationId = card.situationId, level = 40, skillLevel = 3, trainingStatus = "done", illust = "after_training" };
        ScreenLayerSituationDetail.Open(others, SituationDetailViewMode.OthersProfile);
        Play("""
            expect Level "40"
            tap ChangeImageButton
            shot detail-others
            """);
        Assert.False(IsEnabled("TrainingButton"));
        // The card came with its "after_training" picture, so the tap on ChangeImageButton has
        // changed what is shown.
        Assert.Equal(SituationSpecialTrainingResourceStatus.normal, Scene.Find<SituationCard>()!.Illust);

        // The server would refuse a picture for a card that the player doesn't have.
        Play("tap BackButton\ntap Tab0\nwait 0.5");
        Assert.Null(Scene.Find<AbstractDialog>());
    }

    /// <summary>
    /// Throws when the button isn't found, so false means that it is there but disabled.
    /// </summary>
    static bool IsEnabled(string button) => Scene.Find(button)!.Get<VaskUIButton>()!.Enabled;
}
