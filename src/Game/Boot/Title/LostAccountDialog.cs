using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>The ways on for a player whose account doesn't open: bring one here, or begin anew.</summary>
public sealed class LostAccountDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>How many players there is room for.</summary>
    public const int MostPlayers = 4;

    const float PlayerWidth = 360, PlayerHeight = 76;

    readonly VaskUIButton beginAnewButton = Button("BeginAnewButton", Look.Second, Word("dialog_lostAccount_beginAnew"), 240);

    /// <summary>Where players stand who are known without a password.</summary>
    readonly SceneObject players = Group("Players");

    public static new SceneObject Template()
    {
        var text = Label("Text", Type.Body).Within(780, 5).At(0, 0);
        var dialog = new LostAccountDialog { ContentsText = text };
        dialog.OkButton.Label!.Text = Word("dialog_lostAccount_bring");
        return Window(dialog, new DialogSize(860, 420), "dialog_lostAccount_title", Group("Contents", text, dialog.players),
            [dialog.CancelButton, dialog.beginAnewButton, dialog.OkButton]);
    }

    /// <param name="reason">What has become of the account.</param>
    public void Setup(Phrase reason, Action beginAnew)
    {
        ContentsText!.Text = $"{reason.Text}\n\n{Word("dialog_lostAccount_setAside")}";
        beginAnewButton.Calls(() => CloseThen(beginAnew));
    }

    /// <summary>Offers players to choose from.</summary>
    public void Offer(IReadOnlyList<InheritResponse> known, Action<InheritResponse> choose)
    {
        Resize(new(860, 560));
        ContentsText!.At(0, 100).Text += $"\n{Word("dialog_lostAccount_whoAreYou")}";
        OkButton.Look = Look.Second;
        // The last row stands right above the other ways on.
        players.At(0, -100 + ((known.Count - 1) / 2 * PlayerHeight));
        foreach (var (index, player) in known.Index())
        {
            var place = known.Count == 1 ? 0 : index % 2 - 0.5f;
            var button = Button($"Player{index}", Look.Primary, "", PlayerWidth).Calls(() => CloseThen(() => choose(player)));
            var rank = Word("dialog_takeOver_foundRank", player.rank);
            button.Label!.AsWritten().Text = string.IsNullOrEmpty(player.userName) ? rank : $"{player.userName}  ·  {rank}";
            players.AddChild(button.At(place * (PlayerWidth + 20), -PlayerHeight * (index / 2)));
        }
    }

    protected override void OnPressOKButton() => CloseThen(onPressOK);
}
