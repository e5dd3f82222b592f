/*
 * Tests how NamedServer reads an address typed by a player, and how it derives the folder name
 * from it. Each accepted server is also written out and parsed again, which must give an equal
 * one.
 */
using Lanelight.Client;

namespace Lanelight.Game.Tests.Client;

public sealed class NamedServerTests
{
    static readonly string Fingerprint = new('A', 64);

    [Theory]
    [InlineData("127.0.0.1:5050", "http://127.0.0.1:5050/", "localhost-5050")]
    [InlineData("localhost:5050", "http://localhost:5050/", "localhost-5050")]
    [InlineData("[::1]:5050", "http://[::1]:5050/", "localhost-5050")]
    [InlineData("friends.example:5051", "https://friends.example:5051/", "friends.example-5051")]
    [InlineData("https://friends.example", "https://friends.example/", "friends.example-443")]
    [InlineData("https://[fe80::1]:5051", "https://[fe80::1]:5051/", "fe80--1-5051")]
    public void An_address_needs_no_scheme(string text, string address, string folder)
    {
        // Without a scheme, loopback addresses get http and others https. The loopback spellings
        // share one folder, a missing port counts as 443, and the colons of an IPv6 address become
        // dashes.
        var server = NamedServer.Parse(text);
        Assert.Equal((address, folder), (server.Address.AbsoluteUri, server.FolderName));
        Assert.Equal(server, NamedServer.Parse(server.ToString()));
    }

    [Fact]
    public void A_fingerprint_stays_when_the_address_changes()
    {
        var (before, after) = (NamedServer.Parse($"https://192.168.1.20:5051#{Fingerprint.ToLowerInvariant()}"),
            NamedServer.Parse($"127.0.0.1:5051#{Fingerprint}"));
        // The fingerprint in capitals is the folder's name, whatever the address, and it brings
        // https even to a loopback address.
        Assert.Equal((Fingerprint, "https://127.0.0.1:5051/"), (before.FolderName, after.Address.AbsoluteUri));
        Assert.Equal(before.FolderName, after.FolderName);
        Assert.Equal(before, NamedServer.Parse(before.ToString()));
    }

    [Theory]
    [InlineData("http://192.168.1.20:5050", "*https*")]
    [InlineData("ftp://friends.example", "*https*")]
    [InlineData("https://192.168.1.20:5051#AB12", "*isn't whole*")]
    [InlineData("https://192.168.1.20:5051#", "*isn't whole*")]
    [InlineData("", "*no server's address*")]
    [InlineData("https://", "*no server's address*")]
    [InlineData("friends:port", "*no server's address*")]
    public void What_is_no_address_is_refused_with_a_reason(string text, string reason) =>
        Assert.Matches(reason.Replace("*", ".*"), Assert.Throws<FormatException>(() => NamedServer.Parse(text)).Message);
}
