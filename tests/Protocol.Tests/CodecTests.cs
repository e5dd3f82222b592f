/*
 * Writes a list with a filled and an empty entry and reads it back.
 */
namespace Lanelight.Protocol.Tests;

public class CodecTests
{
    static readonly QovSerializer Serializer = new();

    [Fact]
    public void Messages_come_back_as_they_were()
    {
        var rewards = new PlayerResourceList { entries = [new() { resourceType = "coin", quantity = 300 }, new()] };

        var bytes = Serializer.Serialize(rewards);

        // Fixed bytes catch a change of format made in both directions at once, which a round trip
        // would miss.
        Assert.Equal("0A091204636F696E18AC020A00", Convert.ToHexString(bytes));
        Assert.Equivalent(rewards, Serializer.Deserialize<PlayerResourceList>(bytes));
    }
}
