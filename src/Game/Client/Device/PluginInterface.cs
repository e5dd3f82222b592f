using System.Collections;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Lanelight.Client;

/// <summary>What the game asks of the system beside its window.</summary>
public static class PluginInterface
{
    const long Megabyte = 1 << 20;

    static readonly Lock MakingId = new();
    static string adId = "";

    /// <summary>Seconds after which an opener that still runs has found a program.</summary>
    const double Opening = 5;

    /// <summary>Hands an address to the system. A run without a player puts something quieter here.</summary>
    public static Action<string> Opener { get; set; } = static address =>
    {
        if (Process.Start(new ProcessStartInfo(address) { UseShellExecute = true }) is { } opener)
            APIManager.Instance.StartRoutine(TellIfInVain(opener, address));
    };

    /// <summary>The machine's model where the system tells it, else its kind. Never its host name, which often names a person.</summary>
    public static string GetDeviceName()
    {
        try
        {
            if (File.ReadAllText("/sys/class/dmi/id/product_name").Trim() is { Length: > 0 } model)
                return model;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Only some systems have this file.
        }
        return $"Desktop {RuntimeInformation.OSArchitecture}";
    }

    /// <summary>Free room where downloads go. Where the system doesn't tell, it counts as enough.</summary>
    public static int GetStorageAvailableMB()
    {
        try
        {
            Directory.CreateDirectory(App.DataFolder);
            return (int)Math.Min(int.MaxValue, new DriveInfo(App.DataFolder).AvailableFreeSpace / Megabyte);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The free room is unknown", e);
            return int.MaxValue;
        }
    }

    /// <summary>
    /// The id by which servers recognise this installation. It is made up at the first start, and known at once.
    /// </summary>
    public static void GetAdIdStart()
    {
        var file = Path.Combine(App.DataFolder, "installation");
        lock (MakingId)
        {
            if (!File.Exists(file) || !Guid.TryParse(File.ReadAllText(file), out _))
                WholeFile.Write(file, System.Text.Encoding.UTF8.GetBytes(Guid.NewGuid().ToString()));
            adId = File.ReadAllText(file);
        }
    }

    public static string GetAdId() => adId;

    public static void LaunchMailer(string address, string subject, string body) =>
        Open($"mailto:{address}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");

    /// <summary>
    /// Opens a page in the player's browser, or a mail or store link in the program for it. No browser trusts the certificate of a server
    /// that is known by its fingerprint, so the game shows that one's pages itself.
    /// </summary>
    public static void Open(string address)
    {
        if (ClientConfig.Server.Fingerprint != null && IsOwnPage(address))
        {
            ShowOwnPage(address);
            return;
        }
        try
        {
            Opener(address);
        }
        catch (Exception e)
        {
            Log.Information($"The system can't open {address}: {e.Message}");
            TellInVain(address);
        }
    }

    /// <summary>Under Linux, only the opener's exit code tells that no program takes the address.</summary>
    static IEnumerator TellIfInVain(Process opener, string address)
    {
        using (opener)
        {
            for (var end = Time.RealTime + Opening; !opener.HasExited && Time.RealTime < end;)
                yield return null;
            if (opener.HasExited && opener.ExitCode != 0)
                TellInVain(address);
        }
    }

    /// <summary>The game shows its server's pages itself. Any other address the player can write down.</summary>
    static void TellInVain(string address)
    {
        if (IsOwnPage(address))
            ShowOwnPage(address);
        else
            Dialogs.Tell("word_error", Phrase.Of("dialog_opensInVain_message", address.Replace("mailto:", "").Split('?')[0]));
    }

    static bool IsOwnPage(string address) => address.StartsWith(ClientConfig.WEB_ROOT_DOMAIN, StringComparison.Ordinal);

    static void ShowOwnPage(string address) => APIManager.Instance.StartRoutine(ShowInComingScene(address));

    /// <summary>Who is sent to the title with a page sees it there: its window would go with the scene that is being left.</summary>
    static IEnumerator ShowInComingScene(string address)
    {
        while (Scene.IsLeaving)
            yield return null;
        Dialogs.Show<WebViewDialog>(title: "dialog_ownPage_title").Init(address);
    }
}
