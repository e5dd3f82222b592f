/*
 * Checks what a player can do with an owned card: exchange its duplicates for seals and choose its
 * picture. Both tests start from PlayerWithThreeDuplicates, which registers a caller and has the
 * server give it the cards. The refusals come first and the good exchange last, so that its exact
 * result also proves that the refusals took nothing.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class AlbumTests : ServerTest
{
    const uint Card = 164, NotOwned = 174;

    [Fact]
    public async Task Duplicates_become_seals_and_a_refused_exchange_changes_nothing()
    {
        var (caller, user) = await PlayerWithThreeDuplicates();
        Task<(HttpStatusCode Status, ExchangeUserSituation? Answer)> Offer(params (uint Id, uint Quantity)[] cards) =>
            caller.Call<ExchangeUserSituation>(HttpMethod.Put, $"suite/{user}/situation", new UserSituationExchangeList
            {
                entries = [.. cards.Select(card => new UserSituationExchange { situationId = card.Id, quantity = card.Quantity })],
            });

        Assert.Equal(HttpStatusCode.Conflict, (await Offer((Card, 4))).Status);
        // Each entry alone is covered by the three duplicates, but together they ask for four, so
        // entries for the same card have to be added up.
        Assert.Equal(HttpStatusCode.Conflict, (await Offer((Card, 2), (Card, 2))).Status);
        // The first entry could be paid; it must not be taken when the second is refused.
        Assert.Equal(HttpStatusCode.NotFound, (await Offer((Card, 1), (NotOwned, 1))).Status);
        Assert.Equal(HttpStatusCode.BadRequest, (await Offer()).Status);

        // Needs all three duplicates, so it would fail had a refused offer used up even one.
        var changed = (await Offer((Card, 3))).Answer!.updateResources!;
        var master = await caller.Master();
        Assert.Equal(3 * master.masterCharacterRarityMap!.Get(4)!.seal, changed.user!.userGamedata!.seal);
        Assert.Equal(0u, changed.userSituationMap!.Get(Card)!.duplicateCount);
    }

    /// <summary>
    /// An untrained card has no trained picture, which is a bad request; a picture name that
    /// doesn't exist, or a card that isn't owned, is not found.
    /// </summary>
    [Theory]
    [InlineData(Card, "normal", HttpStatusCode.OK)]
    [InlineData(Card, "after_training", HttpStatusCode.BadRequest)]
    [InlineData(Card, "nonsense", HttpStatusCode.NotFound)]
    [InlineData(NotOwned, "normal", HttpStatusCode.NotFound)]
    public async Task A_card_shows_only_a_picture_that_it_has(uint card, string illust, HttpStatusCode expected)
    {
        var (caller, user) = await PlayerWithThreeDuplicates();
        Assert.Equal(expected, (await caller.Call<UserSituation>(HttpMethod.Put, $"{user}/situation/{card}/illust/{illust}", null)).Status);
    }

    async Task<(Caller Caller, string Path)> PlayerWithThreeDuplicates()
    {
        var caller = await Caller.Register(Server.Address);
        // The first of the four copies becomes the card itself and the other three its duplicates.
        Server.Order($"give situation {Card} 4");
        return (caller, $"user/{caller.Account.userId}");
    }
}
