/*
 * Runs a row of difficulty buttons for one song and supplies the names and colours that other
 * screens use for a difficulty. InitDifficultyButton deals the song's charts out to a fixed set of
 * buttons and selects the saved difficulty or the lowest. A press comes back through
 * onClickDifficultyButton, which moves the selection and then tells the owner. The choice reaches
 * the device only when SaveSelectedDifficulty is called.
 */
using Lanelight.Client;
using static Lanelight.Frame.ColorUtility;

namespace Lanelight.Home;

/// <summary>The row of difficulty buttons, the choice that the device remembers, and how each difficulty looks.</summary>
public sealed class DifficultyManager : Component, ITemplate
{
    public enum DifficultyButtonState { On, Off }

    /// <summary>
    /// isChangeDifficulty is false when the pressed button was already the selected one.
    /// </summary>
    public delegate void OnClickDifficultyButtonDelegate(bool isChangeDifficulty, DifficultyButtonController clickedButton);

    const string BUTTON_SELECTED_SPRITE_ATTACHMENT = "on", BUTTON_NOT_SELECTED_SPRITE_ATTACHMENT = "off";
    const float Step = 144;

    /// <summary>
    /// Also decides which difficulties have a word: GetDifficultyWord returns an empty text for one
    /// that has no colour here.
    /// </summary>
    static readonly Dictionary<DifficultyType, Color> difficultyColors = new()
    {
        [DifficultyType.easy] = DIFFICULTYCOLOR_Easy,
        [DifficultyType.normal] = DIFFICULTYCOLOR_Normal,
        [DifficultyType.hard] = DIFFICULTYCOLOR_Hard,
        [DifficultyType.expert] = DIFFICULTYCOLOR_Expert,
    };

    static readonly Dictionary<DifficultyType, Color> difficultyBorderColors = new()
    {
        [DifficultyType.easy] = DIFFICULTYCOLORBORDER_Easy,
        [DifficultyType.normal] = DIFFICULTYCOLORBORDER_Normal,
        [DifficultyType.hard] = DIFFICULTYCOLORBORDER_Hard,
        [DifficultyType.expert] = DIFFICULTYCOLORBORDER_Expert,
    };

    /// <summary>
    /// One button for each enum value, made once and reused for every song. They start hidden, and
    /// Init shows those that are needed.
    /// </summary>
    readonly DifficultyButtonController[] difficultyButtonList =
        [.. Enum.GetValues<DifficultyType>().Select(type => DifficultyButtonController.Template($"DifficultyButton{type}").Hidden())];
    readonly Grid difficultyButtonGrid = new() { CellWidth = Step };
    /// <summary>
    /// Null until a song is set up, and also after that if the song is unknown or has no charts.
    /// </summary>
    DifficultyButtonController? currentDifficultyCtrl;
    OnClickDifficultyButtonDelegate? onClick;
    /// <summary>
    /// Starts false, so presses are ignored until InitDifficultyButton has finished its set-up.
    /// </summary>
    bool isEnableDifficultyButton;

    /// <summary>The saved one until the buttons have been set up for a song.</summary>
    public DifficultyType CurrentDifficulty => currentDifficultyCtrl?.Difficulty ?? SavedDifficulty;

    /// <summary>
    /// Without cached data this is the enum value 0.
    /// </summary>
    static DifficultyType SavedDifficulty => (DifficultyType)(PersistentDataUtility.LoadInAppCacheData()?.rhythmGameDifficulty ?? 0);

    /// <summary>
    /// The active flag is the only record of which buttons the present song uses. The query runs
    /// anew at each use, so it follows every change of that flag.
    /// </summary>
    IEnumerable<DifficultyButtonController> ShownButtons => difficultyButtonList.Where(button => button.Object.Active);

    /// <summary>Four buttons are 576 by 84, around the object's place.</summary>
    public static SceneObject Template()
    {
        var manager = new DifficultyManager();
        var buttons = Group("Buttons", [.. manager.difficultyButtonList.Select(button => button.Object)]);
        // Half of the three steps between four buttons, 1.5 * 144 = 216, shifts the row left so
        // that it is centred.
        return Group(nameof(DifficultyManager), buttons.At(-1.5f * Step, 0).Add(manager.difficultyButtonGrid)).Add(manager);
    }

    public static string GetDifficultyButtonSpriteName(DifficultyType difficulty, DifficultyButtonState state) =>
        GetDifficultyButtonSpriteName(difficulty.ToString(), state);

    /// <summary>
    /// The name is put in lower case, so Hard and On give button_difficulty_hard_on.
    /// </summary>
    public static string GetDifficultyButtonSpriteName(string difficulty, DifficultyButtonState state) =>
        $"button_difficulty_{difficulty.ToLowerInvariant()}_" + state switch
        {
            DifficultyButtonState.On => BUTTON_SELECTED_SPRITE_ATTACHMENT,
            DifficultyButtonState.Off => BUTTON_NOT_SELECTED_SPRITE_ATTACHMENT,
            _ => "",
        };

    public static string GetDifficultyJacketBgFrameImageName(string difficulty) =>
        $"bg_jacket_frame_rank_1_{difficulty.ToLowerInvariant()}";

    public static Color GetDifficultyColor(DifficultyType difficulty) => difficultyColors.GetValueOrDefault(difficulty, Palette.Ink3);

    public static Color GetDifficultyBorderColor(DifficultyType difficulty) =>
        difficultyBorderColors.GetValueOrDefault(difficulty, Palette.Ink2);

    public static string GetDifficultyWord(DifficultyType difficulty) =>
        difficultyColors.ContainsKey(difficulty) ? Word($"difficulty_{difficulty}") : "";

    /// <summary>The saved difficulty if the song has it, or else its lowest.</summary>
    public static DifficultyType GetCachedDifficulty(IReadOnlyList<DifficultyType> difficulties) =>
        SavedDifficulty is var saved && difficulties.Contains(saved) ? saved : difficulties.DefaultIfEmpty().Min();

    /// <summary>One button for each chart of a song. The handler hears of every press, also of the selected button.</summary>
    public void InitDifficultyButton(uint musicId, OnClickDifficultyButtonDelegate? onClick)
    {
        (this.onClick, currentDifficultyCtrl) = (onClick, null);
        var song = MasterMusicUtil.GetMusicData(musicId);
        // An unknown song gives an empty list, which leaves all buttons hidden and none selected.
        // Sorting puts the lowest difficulty on the first button.
        List<DifficultyType> difficulties = [.. song?.GetDifficultyTypeList().Order().AsEnumerable() ?? []];
        // All are hidden first, because Zip stops at the shorter list: a song with three charts
        // sets up three buttons and would leave the fourth from the last song visible.
        foreach (var button in difficultyButtonList)
            button.Hidden();
        // Buttons are dealt out by position, so a button's object name needn't match its chart. Go
        // by its Difficulty instead.
        foreach (var (button, difficulty) in difficultyButtonList.Zip(difficulties))
            button.Init(difficulty, onClickDifficultyButton);
        // With expert saved and a song that has only easy and normal, this gives the lower of
        // those two. The saved value itself stays expert.
        var saved = GetCachedDifficulty(difficulties);
        Select(ShownButtons.FirstOrDefault(button => button.Difficulty == saved));
        if (song != null)
            ShowLevels(song);
        SetEnableDifficultyButton(true);
        // Comes last, once it is settled which buttons are active.
        difficultyButtonGrid.Reposition();
    }

    /// <summary>The same buttons with the levels of another song.</summary>
    public void ShowLevels(MusicData song)
    {
        // Only the level texts change. Each button keeps its difficulty, so the other song should
        // have the same charts.
        foreach (var button in ShownButtons)
            button.ShowLevel(song);
    }

    public void SetEnableDifficultyButton(bool isEnable)
    {
        // The flag is kept beside the buttons' own state because a button's public OnClick reports
        // a press without checking whether it is enabled.
        isEnableDifficultyButton = isEnable;
        foreach (var button in difficultyButtonList)
            button.SetEnable(isEnable);
    }

    /// <summary>
    /// With no button selected, CurrentDifficulty falls back to the saved value, and this writes
    /// the same one again.
    /// </summary>
    public void SaveSelectedDifficulty() =>
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.rhythmGameDifficulty = (uint)CurrentDifficulty);

    void onClickDifficultyButton(DifficultyButtonController pressed)
    {
        if (!isEnableDifficultyButton)
            return;
        // Compared before Select, which overwrites the current button; afterwards the two would
        // always be equal.
        var isChange = pressed != currentDifficultyCtrl;
        if (isChange)
            Select(pressed);
        // The handler runs after the selection has moved, so CurrentDifficulty already gives it
        // the new value.
        onClick?.Invoke(isChange, pressed);
    }

    void Select(DifficultyButtonController? selected)
    {
        currentDifficultyCtrl = selected;
        // Every shown button is redrawn, which turns the former one off. With null, all of them
        // are off.
        foreach (var button in ShownButtons)
            button.SetButtonImage(button == selected ? DifficultyButtonState.On : DifficultyButtonState.Off);
    }
}
