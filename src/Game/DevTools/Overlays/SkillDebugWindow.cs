/*
 * Shows how the skill notes of a play fared and which skill is running. Follow ties the window to
 * a skill manager and must come before the first step that isn't stopped, since OnUpdate reads
 * that manager. Judged notes arrive as events and fill the rows from the top, while the running
 * skill and its time are polled at each step. Both ways do nothing while
 * RhythmGameDebugWindow.stopDebugFlag is set. One button swaps the manager's skills for the
 * made-up ones of SituationSkillTestData.
 */
using Lanelight.Client;
using Lanelight.Play;
using static Lanelight.DevTools.DebugParts;
using static Lanelight.Play.SituationSkillActivateEffectType;
using static Lanelight.Play.SituationSkillValueType;

namespace Lanelight.DevTools;

/// <summary>Whom each skill note of the chart went to and whether it was hit, and the skill that plays with its time.</summary>
public sealed class SkillDebugWindow : Component
{
    const int SkillNotes = 6;

    /// <summary>
    /// Notes count from 1 and the array from 0, so entry 0 is the row "Note 1".
    /// </summary>
    readonly SkillDebugCharaStatus[] skillNoteInfoList = [.. Enumerable.Range(1, SkillNotes).Select(SkillDebugCharaStatus.Template)];
    readonly Label descriptionLabel = Lines("Description", 400, 1, 20).At(-230, -104), timerLabel = Lines("Timer", 60, 1, 20).At(180, -104);
    SituationSkillManager skills = null!;
    /// <summary>
    /// The next free row. It only rises, and at SkillNotes the table is full.
    /// </summary>
    int skillNoteIndex;

    public static SkillDebugWindow Template()
    {
        var window = new SkillDebugWindow();
        window.timerLabel.Text = "0.0";
        // Rows are 48 apart from 196 down to 196 - 5 * 48 = -44, which leaves room for the two
        // labels at -104. With more rows the labels would have to move.
        return Picture("Skills", "plate_dark", 520, 440).Object.AddChildren(
        [
            .. window.skillNoteInfoList.Select((row, index) => row.Object.At(0, 196 - (index * 48))),
            window.descriptionLabel,
            window.timerLabel,
            Row(Key("Test skills", window.setupTestSkillData), Key("Hide", window.OnClick)).At(0, -180),
        ]).Put(window);
    }

    /// <summary>It hears of the skill notes also while it is hidden.</summary>
    public void Follow(SituationSkillManager manager)
    {
        skills = manager;
        // The event comes from the manager and not from this window's own steps, which is why a
        // hidden window still fills its rows.
        skills.SkillNoteJudged += SetCharaIndexLabel;
    }

    public void OnClick() => Object.Active = false;

    /// <summary>Fills the row of the next skill note.</summary>
    public void SetCharaIndexLabel(int charaIndex, bool isSuccess)
    {
        // A note judged while the flag is set fills no row and doesn't move the index on.
        if (RhythmGameDebugWindow.stopDebugFlag)
            return;
        // The six rows take indexes 0 to 5; a seventh note is logged instead of reaching past the
        // end of the array.
        if (skillNoteIndex < SkillNotes)
            skillNoteInfoList[skillNoteIndex++].SetCharaIndexLabel(charaIndex, isSuccess);
        else
            Log.Error($"There is no row for skill note {skillNoteIndex}");
    }

    protected override void OnUpdate()
    {
        if (RhythmGameDebugWindow.stopDebugFlag)
            return;
        // Null when no skill data is current, and then the window shows 0.0 and the list of whom
        // the notes go to.
        var playing = skills.CurrentPlayingSkillData?.skill;
        // Held at 0, so that a skill at its very end doesn't show a negative time.
        timerLabel.Text = $"{(playing == null ? 0 : Math.Max(0, skills.SecondsLeft)):0.0}";
        descriptionLabel.Text = playing == null
            ? $"skill note list : {Debug.ConvertToString(skills.SkillCharaList.ToList())}"
            : Describe(playing.activateEffectList.FirstOrDefault());
    }

    /// <summary>
    /// Joins the kind of effect and its size: damage with a rate of 30 reads "Changed damage (30
    /// %)", a score with a real value of 25 "Score up (by 25)". A null effect falls to the last arm
    /// of both switches and gives an empty text.
    /// </summary>
    static string Describe(SituationSkillActivateEffect? effect) =>
        effect?.activateEffectType switch { heal => "Notes heal", damage => "Changed damage", score => "Score up", _ => "" }
        + effect?.activateEffectValueType switch
        {
            rate => $" ({effect.activateEffectValue} %)",
            real_value => $" (by {effect.activateEffectValue})",
            _ => "",
        };

    /// <summary>From now on the test skills stand in for the deck's: the first, and alone also the last four.</summary>
    void setupTestSkillData()
    {
        var tests = SituationSkillTestData.CreateTestData();
        // Test skill 2, at index 1, is left out in both cases, so five skills are set without a
        // room and one within a room.
        skills.ReplaceSkills(skills.InGameManager_.Room == null ? [tests[0], .. tests[2..]] : [tests[0]]);
    }
}

/// <summary>The row of one skill note.</summary>
public sealed class SkillDebugCharaStatus : Component
{
    /// <summary>
    /// Both begin with a space because they are put straight after the index: "3 done", or "-
    /// failed" for a note that is nobody's.
    /// </summary>
    const string successText = " done", failedText = " failed";

    readonly Label charaIndexLabel = Lines("Chara", 100, 1, 22).At(-60, 0), statusLabel = Lines("Status", 140, 1, 22).At(90, 0);

    public static SkillDebugCharaStatus Template(int note)
    {
        // The note's own label is only a local, as its text stays; the other two are fields
        // because SetCharaIndexLabel writes them again.
        var (row, skillNoteLabel) = (new SkillDebugCharaStatus(), Lines("Note", 140, 1, 22).At(-230, 0));
        (skillNoteLabel.Text, row.charaIndexLabel.Text, row.statusLabel.Text) = ($"Note {note}", "-", "waiting");
        return Group($"Note{note}", skillNoteLabel, row.charaIndexLabel, row.statusLabel).Put(row);
    }

    /// <param name="charaIndex">Below 0 when it is nobody's.</param>
    public void SetCharaIndexLabel(int charaIndex, bool isSuccess) =>
        (charaIndexLabel.Text, statusLabel.Text) = ($"{(charaIndex < 0 ? "-" : charaIndex)}{(isSuccess ? successText : failedText)}", "");
}

/// <summary>Six skills that between them have every kind of effect.</summary>
public static class SituationSkillTestData
{
    const string ScoreUp = "Score up!";

    /// <summary>
    /// The order matters to setupTestSkillData, which picks from the array by position. Each call
    /// makes new objects, so a change to one set doesn't reach the next.
    /// </summary>
    public static SituationSkillMaster[] CreateTestData() =>
    [
        Skill(1, 6, ScoreUp, new(score, real_value, NoteResultType.Good, 25)),
        Skill(2, 3.5f, ScoreUp, new(score, rate, NoteResultType.Great, 5)),
        Skill(3, 3, ScoreUp, new(score, rate, NoteResultType.Perfect, 70), new(SituationSkillOnceEffectType.life, real_value, -40)),
        Skill(4, 5, ScoreUp, new(score, real_value, NoteResultType.Perfect, 100)),
        Skill(5, 7, "Less damage!", new(damage, rate, NoteResultType.None, 30)),
        Skill(6, 8, "Life back!", new(heal, real_value, NoteResultType.Great, 4), new(SituationSkillOnceEffectType.life, rate, 15)),
    ];

    /// <summary>
    /// Each skill has exactly one lasting effect, which is also the one Describe shows, and may
    /// have one that works once; left out, that stays null.
    /// </summary>
    static SituationSkillMaster Skill(uint id, float duration, string words, SituationSkillActivateEffect effect,
        SituationSkillOnceEffect? once = null) => new()
        {
            situationSkillId = id,
            skillName = $"Test skill {id}",
            simpleDescription = words,
            description = words,
            duration = duration,
            level = 1,
            onceEffect = once,
            activateEffectList = [effect],
        };
}
