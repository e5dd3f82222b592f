namespace Lanelight.Home;

/// <summary>
/// A dialog's field for a name. A text that breaks the rules is explained, and gives way to the field's default until the next
/// press on the field.
/// </summary>
sealed class NameField(TextInput input, int longest)
{
    AbstractDialog? fault;

    public bool PassesRules()
    {
        if (WrittenText.ShowFault(input, longest) is not { } shown)
            return true;
        fault = shown;
        input.Refuse();
        return false;
    }

    /// <summary>Hands the name on once the game's rules and the server's forbidden words allow it.</summary>
    public void Confirm(Action<string> store)
    {
        // The press that began this click may have submitted a bad text: the name that came back in its place isn't meant.
        if (fault.Exists() || !PassesRules())
            return;
        var name = input.Value;
        WrittenText.CheckWords(name, check =>
        {
            if (check.Succeeded())
                store(name);
        });
    }

    /// <summary>The press on the button has submitted the text, too; who cancels needn't hear what was wrong with it.</summary>
    public void Cancel()
    {
        if (fault.Exists())
            fault.Close();
    }
}
