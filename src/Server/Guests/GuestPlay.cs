using Lanelight.Protocol;

namespace Lanelight.Server.Guests;

/// <summary>
/// A guest's way through a chart, judged by chance and scored roughly as a game scores. It hits its skill notes and fever notes, so that
/// nobody misses a fever for its sake, and it never runs out of life.
/// </summary>
sealed class GuestPlay(GuestDeck deck, ChartOutline chart)
{
    const int FullLife = 1000, LeastLife = 200, Miss = 0, Bad = 1, Good = 2, Great = 3, Perfect = 4, EncoreNote = 6;

    /// <summary>What it makes of anybody's skill: so much more score, for so many milliseconds.</summary>
    const double SkillRate = 1.4, SkillLength = 5000;

    /// <summary>From miss to perfect: how often it comes, what it scores, what it costs.</summary>
    static readonly (double Chance, double Worth, int Damage)[] Judgements =
        [(0.004, 0, 100), (0.002, 0, 60), (0.008, 0.5, 0), (0.15, 0.8, 0), (1, 1.1, 0)];

    readonly uint[] notes = chart.judgements ?? [], skillNotes = chart.skillNotes ?? [];
    readonly int[] counts = new int[Judgements.Length];
    readonly HashSet<int> ownSkillNotes = [];
    int judged, skillNotesPassed, combo, maxCombo, score, life = FullLife;
    double time, skillEnd;
    bool hasFever;

    public bool IsOver => judged == notes.Length;

    public SocketOnePersonResultData Result =>
        new(deck.UserId, maxCombo, notes.Length, score, counts[Miss], counts[Bad], counts[Good], counts[Great], counts[Perfect]);

    int FeverPoints =>
        time < chart.feverStart ? (chart.feverNotes?.Count(note => note <= time) ?? 0) * FeverRules.PointsOfNote(chart.difficulty) : 0;

    public void Hear(SocketRhythmGameAllUserInfoData broadcast)
    {
        if (broadcast.MemberInfoDictionary.FirstOrDefault(member => member.UserId == deck.UserId) is not { } own)
            return;
        ownSkillNotes.Add(Array.IndexOf(broadcast.SkillCharaArray, own.DisplayIndex) + 1);
        if (broadcast.EncoreSkillPlayerIndex == own.DisplayIndex)
            ownSkillNotes.Add(EncoreNote);
        if (broadcast.SkillPlayedIndex >= 0)
            skillEnd = time + SkillLength;
        hasFever |= broadcast.MemberInfoDictionary.All(member => member.FeverPoint >= FeverRules.PointsNeeded);
    }

    /// <summary>Plays on to that second of the song, and returns what the master is to be told.</summary>
    public SocketRhythmGameUserInfoData PlayUpTo(double seconds)
    {
        time = seconds * 1000;
        while (!IsOver && notes[judged] <= time)
            Judge(notes[judged++]);
        var played = 0;
        while (skillNotesPassed < skillNotes.Length && skillNotes[skillNotesPassed] <= time)
            if (ownSkillNotes.Contains(++skillNotesPassed))
                played = skillNotesPassed;
        return new(deck.UserId, combo, life, FullLife, score, counts[Miss], counts[Bad], counts[Good], counts[Great], counts[Perfect],
            FeverPoints, played);
    }

    void Judge(uint at)
    {
        var result = Array.FindIndex(Judgements, judgement => Random.Shared.NextDouble() < judgement.Chance);
        counts[result]++;
        combo = result >= Great ? combo + 1 : 0;
        maxCombo = Math.Max(maxCombo, combo);
        life = Math.Max(LeastLife, life - Judgements[result].Damage);

        var worth = deck.Power * 3 * (1 + ((chart.playLevel - 5.0) / 100)) / notes.Length;
        var comboRate = 1 + Math.Min(0.11, combo / 5000.0);
        var feverRate = hasFever && at >= chart.feverStart && at < chart.feverEnd ? FeverRules.ScoreRate : 1;
        score += (int)(worth * Judgements[result].Worth * comboRate * feverRate * (at < skillEnd ? SkillRate : 1));
    }
}
