using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.DialogManager;

namespace Lanelight.Boot;

/// <summary>
/// Brings an account from another device here: the player gives its id and password, sees whose account it is, and
/// confirms. Then the game begins anew with that account.
/// </summary>
public sealed class TakeoverInputDialog : SelectableCommonDialog, ITemplate
{
    const float AdIdPatience = 4;

    InheritResponse? verifyData;

    public required TextInput inputTakeoverId { get; init; }

    public required TextInput inputPassword { get; init; }

    /// <summary>Takes all touches while something is under way.</summary>
    public required SceneObject coverCollider { get; init; }

    static SceneObject? dialogLayer => ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_TopMost);

    static UserAccountManager Account => UserAccountManager.Instance;

    public static new SceneObject Template()
    {
        var title = Label("Title", Type.Heading);
        var id = Field("Id", 420, Word("dialog_takeOver_inputId"), 32);
        var password = Field("Password", 420, Word("dialog_takeOver_inputPassword"), 32);
        var cancel = Button("CancelButton", Look.Quiet, Word("dialog_button_cancel"));
        var ok = Button("OkButton", Look.Primary, Word("dialog_takeOver_find"), 260);
        var cover = Group("Cover").Add(new BoxCollider { Size = new(1500, 1100) });
        return Window("TakeoverInputDialog", DialogSize.M, title, Column(24, id, password), cancel, ok).AddChild(cover)
            .Add(new TakeoverInputDialog { TitleLabel = title, OkButton = ok, CancelButton = cancel, inputTakeoverId = id, inputPassword = password, coverCollider = cover });
    }

    public override void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel, string okButtonLabel, string cancelButtonLabel, eDialogSize dialogSize)
    {
        base.InitSelectableDialog(title, contents, onPressOK, onPressCancel, okButtonLabel, cancelButtonLabel, dialogSize);
        EndWork();
    }

    protected override void OnPressOKButton()
    {
        coverCollider.Active = true;
        if (IsPossible(inputTakeoverId.Value) && IsPossible(inputPassword.Value))
            Account.VerifyTakeOverUserAPI(inputTakeoverId.Value, inputPassword.Value, Confirm);
        else
            Tell("word_error", "dialog_takeOver_errorNotFound", EndWork);
    }

    /// <summary>Ids and passwords hold letters and digits alone.</summary>
    static bool IsPossible(string text) => StringUtility.IsAlphanumericCharacters(text);

    void Confirm(APICore<UserInherit, InheritResponse> request)
    {
        EndWork();
        if (request.Result!.state != APIState.SuccessComplete)
            return;
        verifyData = request.Response!;
        DialogManager.Instance.ShowSelectableDialog(dialogLayer, Word("dialog_takeOver_titleConfirm"), "", TakeOver, EndWork, dialogType: eDialogType.TakeoverInputConfirmDialog)
            ?.Get<TakeoverInputConfirmDialog>()?.Setup(verifyData.userName ?? "", verifyData.rank);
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
        if (request.Result!.state != APIState.SuccessComplete)
            return;
        AskAboutVoicesAgain();
        Finish();
    }

    /// <summary>The server has moved the account, so that it must not get lost here: writing it is tried until it works.</summary>
    void Finish()
    {
        if (!Account.HasUnsavedAccount || Account.OverwriteAccountData())
            Tell("dialog_takeOver_titleComplete", "dialog_takeOver_descriptionComplete", () => Scene.Load(Scenes.First));
        else
            Tell("word_error", "dialog_error_saveDataErrorMessage", Finish, "dialog_button_retry");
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

    static void Tell(string title, string text, Action onConfirm, string button = "dialog_button_ok") =>
        DialogManager.Instance.ShowConfirmCommonDialog(dialogLayer, Word(title), Word(text), onConfirm, Word(button), dialogSize: eDialogSize.Small);
}

/// <summary>Shows whose account was found.</summary>
public sealed class TakeoverInputConfirmDialog : SelectableCommonDialog, ITemplate
{
    public required Label labelUserName { get; init; }

    public required Label labelRank { get; init; }

    public static new SceneObject Template()
    {
        var title = Label("Title", Type.Heading);
        var name = Label("UserName", Type.Page).Within(520);
        name.ShowsBrackets = true;
        var rank = Label("Rank", Type.Strong.In(Palette.Ink2)).Within(520);
        var cancel = Button("CancelButton", Look.Quiet, Word("dialog_button_cancel"));
        var ok = Button("OkButton", Look.Primary, Word("dialog_takeOver_bring"), 260);
        return Window("TakeoverInputConfirmDialog", DialogSize.S, title, Column(12, name, rank), cancel, ok)
            .Add(new TakeoverInputConfirmDialog { TitleLabel = title, OkButton = ok, CancelButton = cancel, labelUserName = name, labelRank = rank });
    }

    public void Setup(string userName, uint rank) =>
        (labelUserName.Text, labelRank.Text) = (userName, string.Format(Word("dialog_takeOver_foundRank"), rank));
}
