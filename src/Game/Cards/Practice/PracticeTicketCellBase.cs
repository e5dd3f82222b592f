/*
 * Draws one row of the ticket list and keeps the count chosen in it. The list makes a row from a
 * subclass's Template, calls Init, then registers its handler. The buttons and the SelectedCount
 * setter go through Choose, which stores and shows the count before raising the event; the list
 * records it and, only for a button, tells the screen. ResetData skips the event, so whoever calls
 * it must clear the list's totals as well.
 */
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>The row of one kind of ticket, with the buttons that choose how many to spend.</summary>
public abstract class PracticeTicketCellBase : Component
{
    public const float Width = 620, Height = 106;

    readonly Sprite chosenTray = Picture("Chosen", "tray_chosen", Width, Height).Hidden();
    readonly CommonItemThumbnail ticketThumbnail = CommonItemThumbnail.Template().At(-254, 0).Get<CommonItemThumbnail>()!;
    readonly Label ticketNameLabel = Label("Name", Type.Strong).ToTheRight().Within(208).At(-196, 14);
    readonly Label ticketExpLabel = Label("Exp", Type.Caption).ToTheRight().Within(208).At(-196, -14);
    readonly Label selectedCountLabel = Label("Count", Type.Heading.Sized(24), "0").Within(50).At(146, 0);
    readonly Image underLine = Fill("Line", Palette.Line, Width - 36, 2).At(0, -Height / 2);
    /// <summary>
    /// Null until Init, so neither Plus nor Max may be pressed before it.
    /// </summary>
    ScreenLayerPracticeBase practicePage = null!;
    uint selectedCount;

    /// <summary>
    /// The list records the count whatever isCallEvent says; true marks a button press, after which
    /// the screen must refresh too.
    /// </summary>
    public delegate void CountHandler(uint itemId, uint count, uint expValue, bool isCallEvent);

    event CountHandler? onChangeSelectedCount;

    public uint PracticeTicketId { get; private set; }

    /// <summary>How many the player holds.</summary>
    public uint TicketCount { get; private set; }

    /// <summary>The experience of one ticket.</summary>
    public uint ExpValue { get; private set; }

    /// <summary>Setting it tells the list, but not the screen.</summary>
    public uint SelectedCount { get => selectedCount; set => Choose(value, isCallEvent: false); }

    public void Init(uint itemId, uint ticketCount, string ticketName, uint expValue, bool drawUnderLine,
        ScreenLayerPracticeBase practicePage)
    {
        (PracticeTicketId, TicketCount, ExpValue, this.practicePage) = (itemId, ticketCount, expValue, practicePage);
        (ticketNameLabel.Text, ticketExpLabel.Text) = (ticketName, Word("practice_ticketExp", expValue));
        underLine.Object.Active = drawUnderLine;
        ResetData();
        ticketThumbnail.Setup(ResourceType.practice_ticket, itemId);
        ticketThumbnail.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.SM);
        ticketThumbnail.LoadThumbnail();
        ticketThumbnail.SetQuantity(ticketCount);
        ticketThumbnail.DisableCollider();
    }

    public void RegisterCallbackChangeItemSelectedCount(CountHandler callback) => onChangeSelectedCount += callback;

    /// <summary>Back to none, without telling anybody.</summary>
    public void ResetData() => Show(0);

    /// <summary>
    /// The count is unsigned, so 0 - 1 would wrap round to 4294967295; at 0 a press chooses 0
    /// again.
    /// </summary>
    public void OnClickMinusButton() => Choose(selectedCount > 0 ? selectedCount - 1 : 0, isCallEvent: true);

    /// <summary>
    /// Stops at the tickets held, and also once the choice of all rows together reaches the level
    /// limit. A blocked press still raises the event, with the count unchanged.
    /// </summary>
    public void OnClickPlusButton() =>
        Choose(selectedCount < TicketCount && practicePage.TakesMore ? selectedCount + 1 : selectedCount, isCallEvent: true);

    /// <summary>
    /// The page allows for what is already chosen: with 1000 experience needed and one ticket of
    /// 300 chosen here and none elsewhere, the missing 700 takes 3 more, so the count becomes 4, or
    /// the number held if that is lower.
    /// </summary>
    public void OnClickSuperPlusButton() => Choose(practicePage.CalcSelectMaxTicketCount(PracticeTicketId), isCallEvent: true);

    public void OnClickSuperMinusButton() => Choose(0, isCallEvent: true);

    /// <summary>The clear box keeps room for the chosen row's frame, which covers the lines at its edges.</summary>
    protected SceneObject Build() => Group("Ticket",
        Fill("Room", Color.Clear, Width, Height),
        underLine,
        chosenTray,
        ticketThumbnail,
        ticketNameLabel,
        ticketExpLabel,
        Picture("Stepper", "choice_rail", 146, 44).At(146, 0),
        selectedCountLabel,
        RoundButton("Clear", "thin_reset").At(42, 0).Calls(OnClickSuperMinusButton),
        StepButton("Minus", "thin_minus").At(96, 0).Calls(OnClickMinusButton),
        StepButton("Plus", "thin_plus").At(196, 0).Calls(OnClickPlusButton),
        Button("Max", Look.Quiet, Word("practice_max"), 76, SmallButtonHeight).At(264, 1).Calls(OnClickSuperPlusButton)).Add(this);

    void Choose(uint count, bool isCallEvent)
    {
        // Comes first, so that a handler which reads SelectedCount finds the new count.
        Show(count);
        onChangeSelectedCount?.Invoke(PracticeTicketId, count, ExpValue, isCallEvent);
    }

    void Show(uint count) => (selectedCount, selectedCountLabel.Text, chosenTray.Object.Active) = (count, $"{count}", count > 0);
}

public sealed class TrainingTicketCell : PracticeTicketCellBase, ITemplate
{
    /// <summary>
    /// Build attaches the new cell to its group, where the list looks it up by the base type.
    /// </summary>
    public static SceneObject Template() => new TrainingTicketCell().Build();
}

public sealed class SkillPracticeTicketCell : PracticeTicketCellBase, ITemplate
{
    public static SceneObject Template() => new SkillPracticeTicketCell().Build();
}
