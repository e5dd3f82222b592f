/*
 * Makes a text field into a name plate whose new name is checked and then sent off to be stored. A
 * submit goes through OnSubmitNickName for the local checks, then WrittenText.CheckWords, then
 * Store for the request. A name that fails on the way is refused with the stored name, which is
 * read from the user data at that moment.
 */
using Lanelight.Client;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Home;

/// <summary>The name plate of the home screen, in which the player can write a short new name.</summary>
public sealed class NickNameChange : Component
{
    public const int NICK_NAME_MAX_LENGTH = 6;
    const float Width = 256;

    public required TextInput nickname { get; init; }

    public required SceneObject Pencil { get; init; }

    /// <summary>
    /// Works through the collider, so the plate can be shown without reacting to taps.
    /// </summary>
    public bool IsEditable { set => Get<BoxCollider>()!.Enabled = value; }

    static string StoredName => UserDataManager.Instance.RegistrationInfo?.userName ?? "";

    public static NickNameChange Template()
    {
        var input = WrittenText.CountedField("NamePlate", Width, NICK_NAME_MAX_LENGTH);
        input.DefaultText = Word("label_nickName_placeholder");
        var pencil = Picture("Pencil", "thin_pencil").Tinted(Palette.Ink3).At(Width / 2 - 26, 0).Object;
        var plate = input.Object.AddChild(pencil).Put(new NickNameChange { nickname = input, Pencil = pencil });
        input.OnSubmit = plate.OnSubmitNickName;
        return plate;
    }

    /// <summary>No name shows the placeholder.</summary>
    public void SetNickName(string? name) => nickname.Value = name ?? "";

    /// <summary>Other players read this name too, so it passes the same checks as on the profile.</summary>
    public void OnSubmitNickName()
    {
        var name = nickname.Value;
        nickname.IsFocused = false;
        // An unchanged name ends here, without checks or a request.
        if (name == StoredName)
            return;
        // Seven letters get the explanation with the limit of 6; a name within the limit goes to
        // ShowFault, where null means that no fault was found. Length counts UTF-16 units, so an
        // emoji may take two or more.
        var fault = name.Length > NICK_NAME_MAX_LENGTH
            ? WrittenText.Explain(nickname, "dialog_nickNameChange_title",
                Phrase.Of("dialog_nickNameChange_message", NICK_NAME_MAX_LENGTH))
            : WrittenText.ShowFault(nickname, NICK_NAME_MAX_LENGTH);
        if (fault != null)
            nickname.Refuse(StoredName);
        else
            WrittenText.CheckWords(name, check => Store(name, check.Succeeded()));
    }

    /// <summary>The pencil gives its place to the count of letters while somebody writes.</summary>
    protected override void OnUpdate() =>
        (Pencil.Active, Object.Child("Length")!.Active) = (!nickname.IsFocused, nickname.IsFocused);

    /// <summary>
    /// Runs when the word check has answered. The name is the one captured at the submit, so what
    /// is stored is what was checked, whatever the field holds by then.
    /// </summary>
    void Store(string name, bool isAllowed)
    {
        if (!isAllowed)
            nickname.Refuse(StoredName);
        else
            VaskAPIExecutor.Instance.Execute(new PutUserNameAPI(new() { userName = name }),
                request => onFinishPutUserNameAPI(request.Succeeded()),
                afterInterruptionType: AfterInterruptionType.Restart, showLoadingIndicator: false);
    }

    static void onFinishPutUserNameAPI(bool isStored)
    {
        if (!isStored)
            return;
        ScreenManager.Instance.UpdateHeader();
        Dialogs.Tell("dialog_nickNameChanged_title", "dialog_nickNameChanged_message", layer: DisplayLayerType.Layer_TopMost);
    }
}
