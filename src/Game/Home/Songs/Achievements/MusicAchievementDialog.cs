/*
 * Shows a song's goals as three rows of four buttons. The achievement type joins everything: it is
 * the button's object name, and the goals from the master data, the reached ones and the new ones
 * are matched against it. Init sets up the buttons and marks what is reached. After a live it also
 * starts MarkNew, which stamps the new goals in turn and ends in ShowRewards. While isAnimating is
 * set, taps on goals are ignored and closing the dialog still brings up the rewards.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>A song's twelve goals with their rewards. After a live it marks the new ones one by one, then shows what they paid.</summary>
public sealed class MusicAchievementDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>
    /// Three new goals take 20 + 3 * 8 + 20 = 64 frames from the start to the rewards.
    /// </summary>
    const int FramesAround = 20, FramesPerMark = 8;

    static readonly string[] Ranks = ["c", "b", "a", "s"], Difficulties = ["easy", "normal", "hard", "expert"];

    /// <summary>
    /// The order matters, because Template cuts this list into fours and pairs them with its three
    /// captions. The names have to equal the achievement types in the data, or a goal finds no
    /// button.
    /// </summary>
    readonly AchievementButton[] achievementButtonList =
    [
        .. Ranks.Select(rank => AchievementButton.Template($"score_rank_{rank}", Picture("Sign", $"icon_scorerank_{rank}", 38, 42))),
        .. Difficulties.Select(difficulty => AchievementButton.Template($"combo_{difficulty}", Chip(difficulty))),
        .. Difficulties.Select(difficulty => AchievementButton.Template($"full_combo_{difficulty}", Chip(difficulty))),
    ];

    /// <summary>
    /// Stays null unless Init was called with isAutoResult, hence the null check when the dialog is
    /// closed.
    /// </summary>
    Routine? marking;
    PlayerResourceList? rewards;
    bool isAnimating;

    public static new SceneObject Template()
    {
        var dialog = new MusicAchievementDialog();
        string[] captions = ["dialog_achievement_scoreRank", "dialog_achievement_combo", "dialog_achievement_fullCombo"];
        var rows = dialog.achievementButtonList.Chunk(4).Zip(captions, (buttons, caption) => Row(10,
        [
            Label("Caption", Type.Strong.Sized(17).In(Palette.Ink2), Word(caption)).ToTheRight().Within(124, 2),
            .. buttons.Select(button => button.Object),
        ]));
        return Window(dialog, DialogSize.L, null, Column(10, [.. rows]));
    }

    /// <summary>The types of the goals that the player has reached in a song.</summary>
    public static IEnumerable<string?> ReachedIn(uint musicId) =>
        (UserDataManager.Instance.GetUserMusicAchievementList()?.entries ?? [])
            .Where(reached => reached.musicId == musicId).Select(reached => reached.achievementType);

    /// <summary>
    /// newAchievements and rewards are used only with isAutoResult. Without it the dialog just
    /// shows the present state.
    /// </summary>
    public void Init(uint musicId, bool isAutoResult = false, UserMusicAchievementList? newAchievements = null,
        PlayerResourceList? rewards = null)
    {
        TitleLabel.Text = $"{MasterMusicUtil.GetMusicData(musicId)?.Title} {Word("dialog_achievement_viewReward")}";
        WindowObject.GetBelow<DialogHeader>()?.Setup();
        var goals = MasterDataManager.Instance.GetMasterMusicAchievements(musicId) ?? [];
        foreach (var button in achievementButtonList)
            SetUp(button, Array.Find(goals, goal => goal.achievementType == button.Object.Name));
        // The tutorial's song is a short version, and its goals count that one's notes.
        if (TutorialManager.Instance.IsComplete)
            ShowNotes(musicId);
        // This has to follow SetUp, which resets each button and hides its mark.
        foreach (var button in ButtonsOf(ReachedIn(musicId)))
            button.SetMarkActive(isAnimation: false);
        if (isAutoResult)
        {
            this.rewards = rewards;
            // The new goals are stamped in the order of the buttons, not in that of the list
            // passed in. A type that has no button is passed over.
            marking = StartRoutine(MarkNew(ButtonsOf((newAchievements?.entries ?? []).Select(reached => reached.achievementType))));
        }
    }

    /// <summary>Who closes it before all is marked still sees what they have won.</summary>
    protected override void onPressConfirmButton()
    {
        // The routine is stopped first, or it would reach its own ShowRewards later and show them
        // twice. If it has already finished, isAnimating is false and nothing is repeated.
        marking?.Stop();
        if (isAnimating)
            ShowRewards();
        base.onPressConfirmButton();
    }

    static SceneObject Chip(string difficulty) =>
        Picture("Sign", DifficultyManager.GetDifficultyButtonSpriteName(difficulty, DifficultyManager.DifficultyButtonState.On), 105, 30);

    void ShowNotes(uint musicId)
    {
        foreach (var chart in MasterMusicUtil.GetMusicDifficultyList(musicId))
        {
            // The combo goal takes half of the chart's notes, rounded up: 301 notes give 302 / 2 =
            // 151, and 300 give 150.
            ButtonsOf([$"combo_{chart.difficulty}"]).ForEach(half => half.ShowNotes((chart.notesQuantity + 1) / 2));
            ButtonsOf([$"full_combo_{chart.difficulty}"]).ForEach(full => full.ShowNotes(chart.notesQuantity));
        }
    }

    /// <summary>
    /// Walks the buttons and not the types, so the result keeps the buttons' order and has each
    /// button once, even if a type is repeated.
    /// </summary>
    List<AchievementButton> ButtonsOf(IEnumerable<string?> types) =>
        [.. achievementButtonList.Where(button => types.Contains(button.Object.Name))];

    /// <summary>A goal that the tables lack has no reward to show.</summary>
    void SetUp(AchievementButton button, MasterMusicAchievement? goal)
    {
        // Clears mark, click handler and old reward picture, so that a second Init doesn't add to
        // the first.
        button.Init();
        button.Button.Enabled = goal != null;
        if (goal == null)
            return;
        var reward = new PlayerResource { resourceId = goal.rewardId, resourceType = goal.rewardType, quantity = goal.quantity };
        // With its collider off, the thumbnail doesn't take the taps meant for the button it lies
        // on.
        PlayerResourceUtility.CreateThumbnail(goal.rewardType ?? "", goal.rewardId, goal.quantity, button.RewardRoot,
            ThumbnailBase.ThumbnailSizeType.SL)?.DisableCollider();
        button.Button.Calls(() =>
        {
            // Checked at the tap and not at set-up, since MarkNew starts only after the handlers
            // are in place.
            if (!isAnimating)
                ShowRewardDialog<PresentReceiveSingleDialog>().InitForReward(reward);
        });
    }

    IEnumerator MarkNew(List<AchievementButton> buttons)
    {
        isAnimating = true;
        // Init may already have marked these as reached. They are hidden again so that the stamp
        // can be seen.
        buttons.ForEach(button => button.SetMarkDeactivate());
        yield return Frames(FramesAround);
        foreach (var button in buttons)
        {
            SoundManager.Instance.PlaySEOneShot("SE_RESULT_ACHIEVEMENT");
            button.SetMarkActive(isAnimation: true);
            yield return Frames(FramesPerMark);
        }
        yield return Frames(FramesAround);
        ShowRewards();
    }

    void ShowRewards()
    {
        // Cleared before the check for rewards, so that the goals can be tapped again even when
        // nothing was won.
        isAnimating = false;
        if (rewards?.entries is not { Length: > 0 })
            return;
        SoundManager.Instance.PlaySEOneShot("SE_DIALOG_HAPPY");
        ShowRewardDialog<PresentReceiveBulkDialog>().Init(rewards);
    }

    static Wait Frames(int count)
    {
        // The target is fixed at the call: eight frames from frame 100 wait until frame 108.
        var end = Time.Frame + count;
        return Wait.Until(() => Time.Frame >= end);
    }

    /// <summary>
    /// The dialog is already open when it is returned, and the caller then fills it through its own
    /// Init.
    /// </summary>
    static T ShowRewardDialog<T>() where T : ConfirmCommonDialog, ITemplate
    {
        var dialog = Dialogs.Show<T>(title: "dialog_achievement_reward", layer: DisplayLayerType.Layer_DialogTop);
        dialog.ContentsText?.Text = "";
        dialog.ConfirmButtonLabel!.Text = Word("dialog_button_close");
        dialog.ConfirmButton.ClickSE = ClickSEType.Cancel;
        return dialog;
    }
}
