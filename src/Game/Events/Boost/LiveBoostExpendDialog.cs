/*
 * Lets the player pick one, two or three boosts per live and keeps the pick on the device.
 * Template makes a tile for each count and binds it, and Open fills in the rates and marks the
 * saved count. A tap changes only the pending choice; confirming writes it to the cache. Other
 * code reads the setting through SavedUseCount, which gives 1 when nothing is stored and keeps the
 * value within the rules' limit.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>Lets the player choose how many boosts a live spends, and shows what each choice brings.</summary>
public sealed class LiveBoostExpendDialog : ConfirmCommonDialog, ITemplate
{
    const float TileWidth = 172, TileHeight = 222;

    /// <summary>
    /// The pending choice. Closing the dialog without confirming leaves the saved setting as it
    /// was.
    /// </summary>
    uint liveBoostUseCount;

    /// <summary>The tile of one boost first.</summary>
    public required IReadOnlyList<Choice> Choices { get; init; }

    /// <summary>The setting as it is saved on this device.</summary>
    public static uint SavedUseCount =>
        Math.Clamp(PersistentDataUtility.LoadInAppCacheData()?.liveBoostUseCount ?? 1, 1, LiveBoostRules.MostPerLive);

    public static new SceneObject Template()
    {
        // The tiles should cover each count that SavedUseCount can give, or Open would mark none
        // of them.
        var dialog = new LiveBoostExpendDialog { Choices = [Tile(1), Tile(2), Tile(3)] };
        foreach (var choice in dialog.Choices)
            choice.Button.Calls(() => dialog.OnClickSettingButton(choice.Count));
        var contents = Column(
            Label("Text", Type.Row.In(Palette.Ink2), Word("dialog_liveBoostExpend_message")),
            Row(14, [.. dialog.Choices.Select(choice => choice.Button.Object)]));
        return Window(dialog, DialogSize.M, "dialog_liveBoostExpend_title", contents, "dialog_button_ok");
    }

    /// <summary>
    /// Rates and the event part are worked out at each opening, since an event may have begun or
    /// ended in between.
    /// </summary>
    public override void Open()
    {
        base.Open();
        var hasEvent = EventUtility.GetEvent(MasterEvent.EventType.story, EventUtility.EventState.Open) != null;
        foreach (var choice in Choices)
        {
            choice.RewardsRateLabel.Text = $"{MasterDataManager.Instance.GetConstants()?.RewardRate(choice.Count)}";
            choice.EventPRateLabel.Text = EventRate(choice.Count);
            choice.EventOnly.Active = hasEvent;
            if (!hasEvent)
                choice.Everyday.At(0, 0);
        }
        // Goes through the tap handler so that the field is set along with the mark. Confirming
        // without a tap then stores the same count again.
        OnClickSettingButton(SavedUseCount);
    }

    public void OnClickSettingButton(uint count)
    {
        liveBoostUseCount = count;
        foreach (var choice in Choices)
            choice.Pressed.Active = choice.Count == count;
    }

    /// <summary>
    /// Saves before the base method runs, so that whatever that sets off already reads the new
    /// count.
    /// </summary>
    protected override void onPressConfirmButton()
    {
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.liveBoostUseCount = liveBoostUseCount);
        base.onPressConfirmButton();
    }

    static string EventRate(uint count)
    {
        // The table holds percent and the tile shows a whole factor, with the fraction cut off:
        // 300 gives 3, and 250 gives 2. A missing table or row is logged and shows a dash, so the
        // dialog still opens.
        if (MasterDataManager.Instance.GetMasterStoryEventLiveBoostMap()?.Get(count) is { } rate)
            return $"{(uint)(rate.percent / 100)}";
        Log.Error($"There is no event-point rate for {count} live boosts");
        return "-";
    }

    static Choice Tile(uint count)
    {
        // The mark's centre lies 10 units inside the tile's upper left corner: 10 - 172 / 2 = -76
        // across and 222 / 2 - 10 = 101 up.
        var pressed = Picture("Pressed", "tray_chosen", TileWidth, TileHeight).Object
            .AddChild(Picture("Mark", "mark_chosen").At(10 - TileWidth / 2, TileHeight / 2 - 10));
        var (rewards, points) = (Label("Rate", Type.Page), Label("Rate", Type.Page.In(Palette.Pink)));
        var everyday = Group("Everyday", StaminaObject.Signs(count, 54).At(0, 36), Rate("Rewards", "word_reward", rewards).At(0, -32));
        var eventOnly = Rate("EventOnly", "dialog_liveBoostExpend_eventPoints", points);
        var button = Picture($"Use{count}", "tray", TileWidth, TileHeight).Object
            .AddChildren(pressed, everyday.At(0, 34), eventOnly.At(0, -68))
            .Add(new BoxCollider()).Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 });
        return new(count, button, pressed, rewards, points, everyday, eventOnly);
    }

    /// <summary>
    /// The times sign takes its colour from the rate label, so the two match in both rows.
    /// </summary>
    static SceneObject Rate(string name, string caption, Label rate) => Group(name,
        Label("Caption", Type.Caption, Word(caption)).At(0, 18),
        Label("Times", Type.Strong.In(rate.Color), Word("word_times")).ToTheLeft().At(-10, -12),
        rate.ToTheRight().At(-8, -10));

    /// <summary>The tile of one use count. While no event is open, its everyday part moves to the middle.</summary>
    public sealed record Choice(uint Count, VaskUIButton Button, SceneObject Pressed, Label RewardsRateLabel, Label EventPRateLabel,
        SceneObject Everyday, SceneObject EventOnly);
}
