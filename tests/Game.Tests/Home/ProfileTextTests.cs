/*
 * Tests the editing of the player's name and comment against the test server: the checks before
 * sending, where a confirmed name is stored, and what happens when a request fails. Confirm fills
 * in the name dialog and presses its button; the tests then use Settle to wait for the outcome.
 * The tutorial manager joins the scene before each test because its state decides whether an
 * unchanged name is sent.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Client;
using Lanelight.Home;
using Lanelight.Tutorial;
using static Lanelight.Frame.Templates;

namespace Lanelight.Game.Tests.Home;

public sealed class ProfileTextTests : RequestTest
{
    readonly TutorialManager tutorial = new();
    int confirmed;

    public ProfileTextTests() => Scene.Add(new SceneObject("Tutorial", tutorial));

    /// <summary>
    /// Asks the server anew at each read, so it shows what was stored there and not the client's
    /// copy.
    /// </summary>
    static string? NameOnServer => Answer(new GetUserAPI(new()))!.userRegistration!.userName;

    /// <summary>
    /// The first two names are also longer than ten characters, so they prove the order: empty,
    /// then character type, then length.
    /// </summary>
    [Theory]
    [InlineData("            ", "dialog_inputError_characterEmpty")]
    [InlineData("Eleven ☃ long", "dialog_inputError_characterType")]
    [InlineData("Eleven long", "dialog_inputError_characterLength")]
    [InlineData("Admin", "dialog_inputError_ngWord")]
    public void The_dialog_names_the_first_broken_rule_and_stays(string name, string message)
    {
        var dialog = Confirm(name);
        Settle(() => Dialog != null);
        Assert.Equal(Word(message, 10), Dialog!.ContentsText!.Text);
        Assert.Equal((true, 0, "Minato"), (dialog.Exists(), confirmed, NameOnServer));
    }

    /// <summary>
    /// A demo closes the dialog and calls back as usual, but leaves the name as it was in memory,
    /// in the saved account and on the server.
    /// </summary>
    [Theory]
    [InlineData(false, "Ten a name")]
    [InlineData(true, "Minato")]
    public void A_confirmed_name_is_stored_everywhere_unless_it_is_a_demo(bool isDemo, string stored)
    {
        var dialog = Confirm("Ten a name", isDemo);
        Settle(() => !dialog.Exists());
        Assert.Equal((1, stored, stored, stored),
            (confirmed, User.RegistrationInfo!.userName, Account.LoadAccountData()!.userName, NameOnServer));
    }

    [Theory]
    [InlineData("end", true)]
    [InlineData("start", false)]
    public void An_unchanged_name_is_sent_only_during_the_tutorial(string status, bool closes)
    {
        tutorial.Initialize(status);
        // The failure makes a request visible: if one is sent, an error comes up and the dialog
        // stays; if none is sent, it just closes.
        Server.Order("fail PUT * 503");
        var dialog = Confirm("Minato");
        Settle(() => !dialog.Exists() || Dialog != null);
        Assert.Equal(closes, !dialog.Exists());
    }

    [Fact]
    public void The_card_sends_a_text_again_after_a_failure_but_not_after_a_verdict()
    {
        var editor = new ProfileTextEditor { nameInput = Field("Name", 300), commentInput = Field("Comment", 300) };
        Screens.GetLayerObject(DisplayLayerType.Layer_UI)!.AddChild(Group("Card", editor.nameInput, editor.commentInput).Add(editor));
        editor.Setup("Minato", "Hello");

        // 21 characters are one too many. The field goes back to the stored text, but on focus
        // returns what was typed, so that the player can correct it.
        Submit("Twenty-one characters");
        Dismiss();
        Assert.Equal("Hello", editor.commentInput.Value);
        editor.commentInput.IsFocused = true;
        Assert.Equal("Twenty-one characters", editor.commentInput.Value);

        Submit("You idiot");
        Dismiss();
        Server.Order("fail POST * 503");
        // This text was already refused and must not be sent again. If it were, it would use up
        // the ordered failure, and the next text would be stored too early.
        Submit("You idiot");
        Submit("Twenty of characters");
        Dismiss();
        Assert.Null(User.RegistrationInfo!.introduction);
        // The same text as before, but its request failed without a verdict, so this time it has
        // to go out.
        Submit("Twenty of characters");
        Settle(() => User.RegistrationInfo.introduction == "Twenty of characters");

        void Submit(string comment)
        {
            editor.commentInput.Value = comment;
            editor.commentInput.OnSubmit!();
        }

        static void Dismiss()
        {
            Settle(() => Dialog != null);
            Dialog!.destroyMyself();
        }
    }

    /// <summary>
    /// Returns right after the click, before any answer, so callers have to settle first. The
    /// dialog's current name is "Minato", so entering that counts as unchanged.
    /// </summary>
    EditUserNameDialog Confirm(string name, bool isDemo = false)
    {
        var dialog = Dialogs.Show<EditUserNameDialog>(() => confirmed++);
        dialog.Setup(EditUserNameDialog.Mode.Menu, "Minato");
        (dialog.nameInput.Value, dialog.IsDemo) = (name, isDemo);
        dialog.ConfirmButton.OnClick();
        return dialog;
    }
}
