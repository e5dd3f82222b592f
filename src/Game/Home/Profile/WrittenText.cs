using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Home;

/// <summary>The two checks of a text that other players will read: the game's own rules, then the server's forbidden words.</summary>
public static class WrittenText
{
    /// <summary>A field that counts its characters at its right end, in pink once they are too many.</summary>
    public static TextInput CountedField(string name, float width, int longest)
    {
        var input = Field(name, width, limit: 2 * longest);
        var length = Label("Length", Type.Caption).ToTheLeft().At(width / 2 - 16, 0);
        input.Object.AddChild(length);
        input.Label.Width -= 64;
        input.OnChange = () => (length.Text, length.Color) =
            (Word("dialog_editUserName_length", input.Value.Length, longest), input.Value.Length > longest ? Palette.Pink : Palette.Ink3);
        input.OnChange();
        return input;
    }

    /// <summary>Whether a text that came from another player keeps the rules.</summary>
    public static bool Keeps(string text, int longest) => FaultOf(text, longest) == null;

    /// <summary>
    /// Tells the player of the first rule that a field's text breaks, and returns that dialog; null when it breaks none. Then the
    /// field gets the focus back.
    /// </summary>
    public static AbstractDialog? ShowFault(TextInput input, int longest) =>
        FaultOf(input.Value, longest) is { } fault ? Explain(input, "dialog_inputError_title", fault) : null;

    /// <summary>Says why a field's text can't stand, and then gives the field the focus back.</summary>
    public static AbstractDialog Explain(TextInput input, string title, Phrase fault) =>
        Dialogs.Tell(title, fault, () => input.IsFocused |= input.Exists() && input.IsLive, layer: DisplayLayerType.Layer_TopMost);

    /// <summary>Asks the server. Whatever it refuses or fails at, the player is told.</summary>
    public static void CheckWords(string text, Action<APICore<NgWordRequest, EmptyResponse>> onFinish) =>
        VaskAPIExecutor.Instance
            .Execute(new CheckNgWordAPI(new() { word = text }), request => onFinish(request),
                errorDialogType: AfterErrorDetectionType.Ok, showLoadingIndicator: false)
            .ErrorHandlingMessageChange = static (http, _) => http.ResultInfo.StatusCode == 400
                ? new(Word("dialog_inputError_ngWord"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay)
                : null;

    static Phrase? FaultOf(string text, int longest)
    {
        if (StringUtility.CheckNullOrEmpty(text))
            return "dialog_inputError_characterEmpty";
        if (StringUtility.ContainUnusableCharacter(text))
            return "dialog_inputError_characterType";
        if (StringUtility.CheckStringLength(text, longest))
            return Phrase.Of("dialog_inputError_characterLength", longest);
        return null;
    }
}
