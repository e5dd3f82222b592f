using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Lanelight.Protocol;

namespace Lanelight.Server;

/// <summary>
/// The certificate that a server makes for itself and keeps. Nobody vouches for it: games know it by the fingerprint that their
/// players pass on.
/// </summary>
static class OwnCertificate
{
    /// <summary>The folder's certificate, made if there is none yet.</summary>
    public static X509Certificate2 In(string folder)
    {
        var file = Path.Combine(folder, "certificate.pfx");
        if (!File.Exists(file))
            Make(file);
        try
        {
            return X509CertificateLoader.LoadPkcs12FromFile(file, password: null);
        }
        catch (CryptographicException e)
        {
            throw new InvalidDataException($"{file} is damaged. Without it the server makes another, which all players have to be told", e);
        }
    }

    static void Make(string file)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using var made = new CertificateRequest("CN=Lanelight", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(100));

        PrivateFiles.CreateFolder(Path.GetDirectoryName(file)!);
        using (var written = PrivateFiles.Create(file + ".new"))
            written.Write(made.Export(X509ContentType.Pfx));
        File.Move(file + ".new", file);
    }
}
