/*
 * Shows a window with one button for the page of questions and four for mails. The four handlers
 * only choose a subject and a message; launchMailer adds the player, the device and the packed
 * logs, then opens the mail program.
 */
using Lanelight.Client;

namespace Lanelight.Home;

/// <summary>The way to help: the page of frequent questions, and four kinds of mail that come filled in.</summary>
public sealed class SupportDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>
    /// Two buttons and their gap fill a row: (780 - 24) / 2 = 378, and 378 + 24 + 378 = 780. The 24
    /// here has to match the gap given to the rows of mails.
    /// </summary>
    const float Wide = 780, Half = (Wide - 24) / 2;

    public static new SceneObject Template()
    {
        var questions = Column(
            Label("FaqHint", Type.Body, Word("dialog_support_faqHint")).Within(Wide),
            Button("FAQButton", Look.Second, Word("dialog_support_faq"), Half).Calls(OnClickFAQButton));
        var mails = Column(
            Label("MailHint", Type.Body, Word("dialog_support_mailHint")).Within(Wide),
            Row(24, Mail("ContactUsButton", Word("dialog_support_contactUs"), OnClickContactUsButton),
                Mail("BuyStarButton", Word("dialog_support_buyStar"), OnClickBuyStarContactUsButton)),
            Row(24, Mail("DataTransferButton", Word("dialog_support_dataTransfer"), OnClickDataTransferContactUsButton),
                Mail("RequestsButton", Word("dialog_support_requests"), OnClickRequestsButton)));
        return Window(new SupportDialog(), DialogSize.L, "dialog_support_title", Column(44, questions, mails));

        static SceneObject Mail(string name, string text, Action write) => Button(name, Look.Second, text, Half).Calls(write);
    }

    static void OnClickFAQButton() => PluginInterface.Open(ClientConfig.FAQ_URL);

    static void OnClickContactUsButton() => launchMailer(Word("dialog_support_mailTitle_1"), Word("dialog_support_mailMessageContactUs"));

    /// <summary>
    /// Contact, stars and data transfer share one message text, so only the subject tells these
    /// mails apart.
    /// </summary>
    static void OnClickBuyStarContactUsButton() =>
        launchMailer(Word("dialog_support_mailTitle_2"), Word("dialog_support_mailMessageContactUs"));

    static void OnClickDataTransferContactUsButton() =>
        launchMailer(Word("dialog_support_mailTitle_3"), Word("dialog_support_mailMessageContactUs"));

    static void OnClickRequestsButton() => launchMailer(Word("dialog_support_mailTitle_4"), Word("dialog_support_mailMessageRequests"));

    /// <summary>A mail link can't carry a file, so the mail names the packed logs for the player to attach.</summary>
    static void launchMailer(string title, string message)
    {
        var account = UserAccountManager.Instance.LoadAccountData();
        // The id goes into both the subject and the body, so a player without an account is marked
        // by the word "none" in both.
        var id = account == null ? "none" : $"{account.userId}";
        // The text takes four values in a fixed order. Without an account all four are empty,
        // which still fills each place in the text.
        var device = account == null
            ? Word("dialog_support_mailMessageDeviceInfo", "", "", "", "")
            : Word("dialog_support_mailMessageDeviceInfo", account.operatingSystem, account.deviceModel, ClientConfig.ClientVersion,
                PersistentDataUtility.LoadInAppCacheData()?.abDataVersion);
        // A null name adds nothing to an interpolated string, so a missing account leaves this
        // line with its caption only.
        var body = $"{Word("dialog_support_mailMessagePlayerName")}{account?.userName}\n" +
            $"{Word("dialog_support_mailMessagePlayerId")}{id}\n{message}\n{device}";
        if (PackLogs() is { } package)
            body += $"\n\n{Word("dialog_support_mailMessageAttach", package)}";
        // Title and id are joined with nothing between them, so any space or sign has to be part
        // of the title's text.
        PluginInterface.LaunchMailer(ClientConfig.SUPPORT_MAIL_ADDRESS, title + id, body);
    }

    /// <summary>The file of the logs as they are now; none when they can't be packed, which never stops the mail.</summary>
    static string? PackLogs()
    {
        var path = Path.Combine(App.CacheFolder, "log", "log.bin");
        try
        {
            // The folder comes first, because File.Delete throws when the directory is missing,
            // though not when only the file is. Deleting before packing means that an older
            // package can't be taken for the new one.
            FileUtility.CreateBaseDirectory(path);
            File.Delete(path);
            MailUtility.Pack(path);
            return path;
        }
        catch (Exception e)
        {
            // The exception ends here; the null tells launchMailer to leave out the line about the
            // attachment.
            Log.Error("The logs can't be packed", e);
            return null;
        }
    }
}
