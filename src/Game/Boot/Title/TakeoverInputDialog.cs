using System.Collections;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>
/// Brings an account from another device here: the player gives its id and password, sees whose account it is, and
/// confirms. Then the game begins anew with that account.
/// </summary>
public sealed class TakeoverInputDialog : SelectableCommonDialog, ITemplate
{
    const float AdIdPatience = 4;

    public required TextInput inputTakeoverId { get; init; }

    public required TextInput inputPassword { get; init; }

    /// <summary>Takes all touches while something is under way.</summary>
    public required SceneObject coverCollider { get; init; }

    static UserAccountManager Account => UserAccountManager.Instance;

    public static new SceneObject Template()
    {
        var id = Field("Id", 420, Word("dialog_takeOver_inputId"), 32);
        var password = Field("Password", 420, Word("dialog_takeOver_inputPassword"), 32);
        var guide = Label("Guide", Type.Body, Word(PlayerFolder.HoldsServer ? "dialog_takeOver_inputGuideHere" : "dialog_takeOver_inputGuide"))
            .Within(540, 3);
        var cover = Group("Cover").Add(new BoxCollider { Size = new(1500, 1100) });
        cover.Active = false;
        var dialog = new TakeoverInputDialog { inputTakeoverId = id, inputPassword = password, coverCollider = cover };
        id.OnChange = password.OnChange = dialog.TakeCopyApart;
        return Window(dialog, DialogSize.M, "dialog_takeOver_titleInput", Column(20, guide, id, password), "dialog_takeOver_find")
            .AddChild(cover);
    }

    protected override void OnPressOKButton()
    {
        coverCollider.Active = true;
        if (IsPossible(inputTakeoverId.Value) && IsPossible(inputPassword.Value))
            Account.VerifyTakeOverUserAPI(inputTakeoverId.Value, inputPassword.Value, Confirm);
        else
            Dialogs.Tell("word_error", "dialog_takeOver_errorNotFound", EndWork);
    }

    /// <summary>The old device copies both at once, each behind its label. Pasted into one field, they fill the two.</summary>
    void TakeCopyApart()
    {
        if (Lines(Word("dialog_takeOver_clipboard", "", "")) is [var idLabel, var passwordLabel]
            && TextInput.Current?.Value.StartsWith(idLabel, StringComparison.Ordinal) == true
            && Lines(Clipboard.Text) is [var id, var password]
            && id.StartsWith(idLabel, StringComparison.Ordinal) && password.StartsWith(passwordLabel, StringComparison.Ordinal))
            (inputTakeoverId.Value, inputPassword.Value) = (id[idLabel.Length..].Trim(), password[passwordLabel.Length..].Trim());

        static string[] Lines(string text) =>
            text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>Ids and passwords hold letters and digits alone.</summary>
    static bool IsPossible(string text) => StringUtility.IsAlphanumericCharacters(text);

    void Confirm(APICore<UserInherit, InheritResponse> request)
    {
        EndWork();
        if (request.Succeeded(out var verifyData))
            Dialogs.Show<TakeoverInputConfirmDialog>(() => MakeRoomFor(verifyData.userId))
                .Setup(verifyData.userName ?? "", verifyData.rank);
    }

    /// <summary>Whoever is played on this device now is named before they go. One that can't be played any more just goes.</summary>
    void MakeRoomFor(ulong newcomer)
    {
        coverCollider.Active = true;
        if (Account.LoadAccountData() == null)
            TakeOver();
        else
            Account.LoginUser(request =>
            {
                if (request.Succeeded())
                    VaskAPIExecutor.Instance.Execute(new GetUserAPI(new()), AskAboutPresentPlayer, EndWork);
                else if (TitleController.LeavesHome(request))
                    MakeRoomFor(newcomer);
                else if (UserAccountManager.IsRefused(request))
                    TakeOver();
            }, EndWork);

        void AskAboutPresentPlayer(APICore<UserGetRequest, UserGetResponse> request)
        {
            if (!request.Succeeded(out var present))
                return;
            UserDataManager.Instance.UpdateUserInfoData(present);
            if (present.userGamedata!.userId == newcomer)
                TakeOver();
            else
                Dialogs.Show<PresentPlayerLeavesDialog>(TakeOver, EndWork)
                    .Setup(present.userRegistration?.userName ?? "", present.userGamedata.rank);
        }
    }

    void TakeOver()
    {
        coverCollider.Active = true;
        Account.StartGetAdId(null);
        StartRoutine(ExecuteWithAdId());
    }

    IEnumerator ExecuteWithAdId()
    {
        for (var waited = 0f; Account.AdId.Length == 0 && waited < AdIdPatience; waited += Time.Delta)
            yield return null;
        Account.ExecuteTakeOverUserAPI(inputTakeoverId.Value, inputPassword.Value, Complete);
    }

    void Complete(APICore<InheritRequest, InheritResponse> request)
    {
        EndWork();
        if (!request.Succeeded())
            return;
        AskAboutVoicesAgain();
        Finish();
    }

    /// <summary>The server has moved the account, so that it must not get lost here: writing it is tried until it works.</summary>
    void Finish()
    {
        if (!Account.HasUnsavedAccount || Account.OverwriteAccountData())
            Dialogs.Tell("dialog_takeOver_titleComplete", "dialog_takeOver_descriptionComplete", () => Scene.Load(SceneNames.Title));
        else
            Dialogs.Tell("word_error", SaveTrouble.Reason, Finish, "dialog_button_retry");
    }

    /// <summary>Whoever did without the voices that can be added is asked once more, on this device.</summary>
    static void AskAboutVoicesAgain()
    {
        if (PersistentDataUtility.LoadAdditionalDLSettings() is not { isAdditionalVoiceDL: false } settings)
            return;
        settings.isConfirmAdditionalDL = true;
        PersistentDataUtility.SaveAdditionalDLSettings(settings);
    }

    void EndWork() => coverCollider.Active = false;
}

/// <summary>Shows whose account was found.</summary>
public class TakeoverInputConfirmDialog : SelectableCommonDialog, ITemplate
{
    public Label labelUserName { get; } = Label("UserName", Type.Page).AsWritten().Within(520);

    public Label labelRank { get; } = Label("Rank", Type.Strong.In(Palette.Ink2)).Within(520);

    public static new SceneObject Template()
    {
        var dialog = new TakeoverInputConfirmDialog();
        return Window(dialog, DialogSize.S, "dialog_takeOver_titleConfirm", Column(12, dialog.labelUserName, dialog.labelRank),
            "dialog_takeOver_bring");
    }

    public void Setup(string userName, uint rank) =>
        (labelUserName.Text, labelRank.Text) = (userName, Word("dialog_takeOver_foundRank", rank));
}

/// <summary>
/// Shows whose account makes room on this device. With a password of its own it can be brought back, so that is what Enter does.
/// </summary>
public sealed class PresentPlayerLeavesDialog : TakeoverInputConfirmDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var dialog = new PresentPlayerLeavesDialog();
        dialog.OkButton.Label!.Text = Word("dialog_takeOver_leave");
        dialog.OkButton.Look = Look.Second;
        var contents = Column(12, dialog.labelUserName, dialog.labelRank,
            Label("Text", Type.Body, Word("dialog_takeOver_presentLeaves")).Within(700, 3));
        var password = Button("PasswordButton", Look.Primary, Word("dialog_takeOver_passwordFirst"), 260)
            .Calls(() => Dialogs.Show<TakeoverSettingDialog>());
        return Window(dialog, new DialogSize(860, 420), "dialog_takeOver_titlePresent", contents,
            [dialog.CancelButton, password, dialog.OkButton]);
    }
}
