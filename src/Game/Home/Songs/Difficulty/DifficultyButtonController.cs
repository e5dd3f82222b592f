/*
 * Draws one difficulty button and reports its presses. Init gives it a difficulty and a handler
 * and has to come before ShowLevel and SetButtonImage, which both work from that difficulty. A
 * press doesn't select the button: it passes itself to the handler, and DifficultyManager answers
 * by calling SetButtonImage on the buttons it shows.
 */
using Lanelight.Client;
using static Lanelight.Home.DifficultyManager;

namespace Lanelight.Home;

/// <summary>The button of one difficulty: its name above the song's level. The selected one stands up in its colour.</summary>
public sealed class DifficultyButtonController : Component
{
    public delegate void OnClickDifficultyDelegate(DifficultyButtonController clickedButton);

    const float PlateScale = 0.93f;

    /// <summary>
    /// The easy pictures here and below are only a start; Init replaces them through
    /// SetButtonImage.
    /// </summary>
    readonly Sprite plate = Picture("Plate", "level_plate_easy");
    readonly Sprite buttonSprite = Picture("Name", "button_difficulty_easy_off", 112, 32);
    readonly Sprite buttonCoverSprite = Picture("Pressed", "leaning", 138, 80).Tinted(Palette.Paper.WithAlpha(0.35f)).Hidden();
    readonly Label levelLabel = Label("Level", Type.Page.Sized(44));
    readonly VaskUIButton button = new() { ClickSE = ClickSEType.MusicDifficultyChange };
    OnClickDifficultyDelegate? onClickEvent;

    public DifficultyType Difficulty { get; private set; }

    public static DifficultyButtonController Template(string name)
    {
        var made = new DifficultyButtonController();
        made.button.Calls(made.OnClick).EnableWidget = made.buttonCoverSprite;
        return Group(name, made.plate, made.buttonSprite, made.levelLabel, made.buttonCoverSprite)
            .Add(new BoxCollider { Size = new(140, 90) }).Add(made.button).Put(made);
    }

    public void Init(DifficultyType difficulty, OnClickDifficultyDelegate onClick)
    {
        (Difficulty, onClickEvent) = (difficulty, onClick);
        // Follows the assignment above, because the picture names are made from Difficulty.
        SetButtonImage(DifficultyButtonState.Off);
        Object.Active = true;
    }

    public void ShowLevel(MusicData song) => levelLabel.Text = LevelBadge.TextOf(song, Difficulty);

    public void SetButtonImage(DifficultyButtonState state)
    {
        var isOn = state == DifficultyButtonState.On;
        buttonSprite.ImageName = GetDifficultyButtonSpriteName(Difficulty, state);
        buttonSprite.At(4, isOn ? 29 : 21);
        // For hard this gives level_plate_hard_on when selected and level_plate_hard otherwise.
        plate.ImageName = isOn ? $"level_plate_{Difficulty}_on" : $"level_plate_{Difficulty}";
        // The natural size is taken after the picture is changed, so it is that of the new one.
        plate.AtNaturalSize().At(0, isOn ? 2 : 0).Object.Sized(PlateScale);
        levelLabel.Tinted(isOn ? Palette.Paper : Palette.Ink2).At(-1, isOn ? -13 : -11).Object.Sized(isOn ? 1 : 0.78f);
        // Only the selected state pops, and it does so each time it is set, also when a song is
        // first set up.
        if (isOn)
            Object.PopFrom(0.92f, 0.12f).Named("Rise");
    }

    public void SetEnable(bool isEnable) => button.Enabled = isEnable;

    /// <summary>
    /// Before Init there is no handler, and a press does nothing.
    /// </summary>
    public void OnClick() => onClickEvent?.Invoke(this);
}
