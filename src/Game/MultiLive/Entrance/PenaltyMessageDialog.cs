namespace Lanelight.MultiLive;

/// <summary>Counts down the time for which the player is barred from co-op lives, and closes when it is over.</summary>
public sealed class PenaltyMessageDialog : ConfirmCommonDialog, ITemplate
{
    readonly Label leftTimeLabel = Label("LeftTime", Type.Page.In(Palette.Pink));
    ulong penaltyTime;

    public static new SceneObject Template()
    {
        var dialog = new PenaltyMessageDialog();
        var text = Label("Text", Type.Body, Word("dialog_penalty_message")).Within(560, 2);
        return Window(dialog, DialogSize.S, "dialog_penalty_title", Column(8, text, dialog.leftTimeLabel));
    }

    /// <summary>A unit shows only once it is exceeded: a full hour is still sixty minutes.</summary>
    public static string TimeText(ulong seconds)
    {
        List<string> parts = [];
        foreach (var (length, key) in (ReadOnlySpan<(ulong, string)>)[(3600, "word_hour"), (60, "word_minute")])
        {
            if (seconds <= length)
                continue;
            parts.Add(seconds / length + Word(key));
            seconds %= length;
        }
        return string.Join(' ', [.. parts, seconds + Word("word_second")]);
    }

    /// <param name="penalty">When the penalty ends, in milliseconds of the server's time.</param>
    public void Init(ulong penalty) => (penaltyTime, leftTimeLabel.Text) = (penalty, "");

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var now = TimeUtility.GetNowTime();
        leftTimeLabel.Text = penaltyTime < now ? "" : TimeText((penaltyTime - now) / 1000);
        if (penaltyTime < now)
            Close();
    }
}
