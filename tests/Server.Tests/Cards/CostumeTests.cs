/*
 * Checks that a band member can be dressed only in a costume that is owned and made for that
 * member, and that the choice can be taken back. The test picks one owned and one missing costume
 * by comparing the master data with the player's tables, then sends its requests through Ask.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class CostumeTests : ServerTest
{
    [Fact]
    public async Task A_member_wears_only_owned_costumes_of_their_own_until_the_choice_is_taken_back()
    {
        var caller = await Caller.Register(Server.Address);
        var master = await caller.Master();
        var tables = await caller.Tables();
        var owned = tables.userCostumeMap!.entries!.Values.First();
        var missing = master.masterCostumeMap!.entries!.Values.First(costume => !tables.userCostumeMap.IsExist(costume.costumeId));
        // The path resolves to "api//suite/…", with a doubled slash. The leading dot is needed,
        // since a path that starts with two slashes would be read as naming a host.
        Task<(HttpStatusCode Status, SuiteUserCharacter? Answer)> Ask(HttpMethod method, uint member, string costume) =>
            caller.Call<SuiteUserCharacter>(method, $".//suite/user/{caller.Account.userId}/character/{member}/costume{costume}", null);

        // The costume belongs to this member, so only the missing ownership can be the reason.
        Assert.Equal(HttpStatusCode.BadRequest, (await Ask(HttpMethod.Put, missing.characterId, $"/{missing.costumeId}")).Status);
        Assert.Equal(HttpStatusCode.NotFound, (await Ask(HttpMethod.Put, owned.characterId + 1, $"/{owned.costumeId}")).Status);

        // Who asks twice hasn't heard the first answer.
        for (var i = 0; i < 2; i++)
        {
            var (_, dressed) = await Ask(HttpMethod.Put, owned.characterId, $"/{owned.costumeId}");
            Assert.Equal(owned.costumeId, dressed!.updateResources!.userCharacterMap!.Get(owned.characterId)!.costumeId);
        }
        for (var i = 0; i < 2; i++)
        {
            var (_, reset) = await Ask(HttpMethod.Delete, owned.characterId, "");
            // Taking the choice back removes the member's entry altogether, and doing it again is
            // no error.
            Assert.False(reset!.updateResources!.userCharacterMap!.IsExist(owned.characterId));
        }
    }
}
