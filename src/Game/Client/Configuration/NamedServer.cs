using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;

namespace Lanelight.Client;

/// <summary>A server that plays for several games, as its players pass it on: https://ADDRESS:PORT#FINGERPRINT.</summary>
public sealed record NamedServer
{
    const int FingerprintLength = 64;

    /// <param name="address">Only this machine itself is spoken to in the clear.</param>
    /// <param name="fingerprint">Of its certificate, SHA-256 in hexadecimal; none leaves it to the system whom to believe.</param>
    public NamedServer(Uri address, string? fingerprint = null)
    {
        if (address.Scheme != Uri.UriSchemeHttps && (address.Scheme != Uri.UriSchemeHttp || !address.IsLoopback))
            throw new FormatException($"{address} is no https address, which any server but one of this machine needs");
        (Address, Fingerprint) = (address, fingerprint);
    }

    /// <summary>Everything online lies below it.</summary>
    public Uri Address { get; }

    public string? Fingerprint { get; }

    /// <summary>Tells this server from others in the name of a folder. A certificate stays when the address changes.</summary>
    public string FolderName => Fingerprint ?? string.Create(CultureInfo.InvariantCulture,
        $"{(Address.IsLoopback ? "localhost" : Address.IdnHost.Replace(':', '-'))}-{Address.Port}");

    /// <summary>Whether it runs on this machine.</summary>
    public bool IsHere => Address.IsLoopback || (IPAddress.TryParse(Address.IdnHost, out var address) && NetworkInterface
        .GetAllNetworkInterfaces().Any(card => card.GetIPProperties().UnicastAddresses.Any(own => own.Address.Equals(address))));

    /// <summary>Throws a <see cref="FormatException"/> that says what can't be understood. A missing scheme is added.</summary>
    public static NamedServer Parse(string text)
    {
        var (place, fingerprint) = text.Split('#', 2) is [var before, var after] ? (before, after.ToUpperInvariant()) : (text, null);
        if (fingerprint != null && (fingerprint.Length != FingerprintLength || !fingerprint.All(char.IsAsciiHexDigit)))
            throw new FormatException($"{text} isn't whole: {FingerprintLength} letters and digits follow the #");
        if (!place.Contains("://", StringComparison.Ordinal))
            place = Read("http://" + place) is { IsLoopback: true } && fingerprint == null ? "http://" + place : "https://" + place;
        var address = Read(place) ?? throw new FormatException($"{text} is no server's address, such as https://192.168.1.20:5051");
        return new(address, fingerprint);

        static Uri? Read(string address) => Uri.TryCreate(address, UriKind.Absolute, out var read) && read.Host != "" ? read : null;
    }

    public override string ToString() => Fingerprint == null ? Address.AbsoluteUri : $"{Address.AbsoluteUri}#{Fingerprint}";
}
