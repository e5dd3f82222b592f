using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>
/// Checks and stores what the player submits in the two inputs of their own profile card, one edit at a time. An input shows
/// its text from the moment it passes the game's rules; the player's record changes only when the server has stored it.
/// </summary>
public sealed class ProfileTextEditor : Component
{
    /// <summary>The last text of each input that the server has stored or refused; submitting it again does nothing.</summary>
    readonly Dictionary<TextInput, string> judged = [];
    bool isSending;

    public required TextInput nameInput { get; init; }

    public required TextInput commentInput { get; init; }

    /// <summary>Fills both inputs. These are also the texts that are shown again after one that breaks a rule.</summary>
    public void Setup(string? name, string? comment)
    {
        nameInput.Value = nameInput.DefaultText = name ?? "";
        commentInput.Value = commentInput.DefaultText = comment ?? "";
        // An input that was empty all along has broken no rule.
        foreach (var input in ((TextInput[])[nameInput, commentInput]).Where(input => input.Value == ""))
            judged[input] = "";
    }

    public void OnSubmitNameInput() =>
        Submit(nameInput, GameDefine.USER_NAME_LENGTH, text => new PutUserNameAPI(new() { userName = text }));

    public void OnSubmitCommentInput() =>
        Submit(commentInput, GameDefine.USER_INTRODUCTION_LENGTH, text => new PutUserIntroductionAPI(new() { introduction = text }));

    protected override void OnWake() => (nameInput.OnSubmit, commentInput.OnSubmit) = (OnSubmitNameInput, OnSubmitCommentInput);

    void Submit<A, B>(TextInput input, int longest, Func<string, APICaller<A, B>> store)
    {
        var text = input.Value;
        if (isSending)
            return;
        input.IsFocused = false;
        if (text == judged.GetValueOrDefault(input))
            return;
        if (WrittenText.ShowFault(input, longest) != null)
        {
            input.Refuse();
            return;
        }

        (isSending, input.DefaultText) = (true, text);
        judged.Remove(input);
        WrittenText.CheckWords(text, check =>
        {
            if (check.Succeeded())
                VaskAPIExecutor.Instance.Execute(store(text), End, showLoadingIndicator: false);
            else
                End(check);
        });

        void End<TRequest, TResponse>(APICore<TRequest, TResponse> request)
        {
            isSending = false;
            // A text that only met a bad connection may be submitted again.
            if (request.Succeeded() || request.HttpInfo.ResultInfo.StatusCode == 400)
                judged[input] = text;
            // The header shows the name, and the answer may come after the card was left.
            if (ScreenManager.Instance?.IsActiveScreen(MenuScreenType.Header) == true)
                ScreenManager.Instance.UpdateHeader();
        }
    }
}
