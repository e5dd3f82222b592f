using Lanelight.Client;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Home;

/// <summary>The name plate of the home screen, in which the player can write a new name.</summary>
public sealed class NickNameChange : Component
{
    public const int NICK_NAME_MAX_LENGTH = Protocol.GameDefine.USER_NAME_LENGTH;
    const float Width = 256;

    public required TextInput nickname { get; init; }

    public bool IsEditable { set => Get<BoxCollider>()!.Enabled = value; }

    public static NickNameChange Template()
    {
        var input = Field("NamePlate", Width, Word("label_nickName_placeholder"), 2 * NICK_NAME_MAX_LENGTH);
        input.Label.Width -= 30;
        var plate = input.Object.AddChild(Picture("Pencil", "thin_pencil").Tinted(Palette.Ink3).At(Width / 2 - 26, 0))
            .Put(new NickNameChange { nickname = input });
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
        if (name == UserDataManager.Instance.RegistrationInfo?.userName)
            return;
        if (name.Length > NICK_NAME_MAX_LENGTH)
            Dialogs.Tell("dialog_nickNameChange_title", Phrase.Of("dialog_nickNameChange_message", NICK_NAME_MAX_LENGTH),
                ShowStored);
        else if (WrittenText.ShowFault(nickname, NICK_NAME_MAX_LENGTH) == null)
            WrittenText.CheckWords(name, check => Store(name, check.Succeeded()));
    }

    void ShowStored() => SetNickName(UserDataManager.Instance.RegistrationInfo?.userName);

    void Store(string name, bool isAllowed)
    {
        if (!isAllowed)
            ShowStored();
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
