/*
 * Makes the server's invented players and reduces charts to times. Of turns each line of the
 * guests table into a ranking row, for which Guest checks the deck and Grown raises its cards by
 * the guest's growth. Outline is separate from this and needs only a chart.
 */
using Lanelight.Protocol;
using Lanelight.Studio.Songs.Charts;

namespace Lanelight.Studio.World;

/// <summary>The players whom the server makes up, each as the row that it has in a ranking when an event ends.</summary>
static class Guests
{
    const uint HighestSkillLevel = 5;

    public static RankingUserList Of(SuiteMasterGetResponse master, Tables tables) =>
        new() { entries = [.. tables["guests"].Select(entry => Guest(master, entry))] };

    /// <summary>
    /// A note counts once at its own tick and once for each stop on its way.
    /// </summary>
    public static ChartOutline Outline(int song, string difficulty, Chart chart)
    {
        return new()
        {
            musicId = (uint)song,
            difficulty = difficulty,
            playLevel = (uint)chart.Level,
            judgements = Times(chart.Notes.SelectMany(note => note.Way.Select(stop => stop.Tick).Prepend(note.Tick))),
            skillNotes = Times(chart.Notes.Where(note => note.Mark == NoteMark.Skill).Select(note => note.Tick)),
            feverNotes = Times(chart.Notes.Where(note => note.Mark == NoteMark.Fever).Select(note => note.Tick)),
            feverStart = TimeOf("cmd_fever_start"),
            feverEnd = TimeOf("cmd_fever_end"),
        };

        // Sorted, in milliseconds with fractions cut off: 1.2345 seconds becomes 1234.
        uint[] Times(IEnumerable<int> ticks) => [.. ticks.Order().Select(tick => (uint)(chart.Tempo.SecondsAt(tick) * 1000))];

        // The earliest command of that name, or 0 if the chart has none.
        uint TimeOf(string name) => Times(chart.Commands.Where(order => order.Name == name).Select(order => order.Tick)).FirstOrDefault();
    }

    static RankingUser Guest(SuiteMasterGetResponse master, Entry entry)
    {
        var (guest, cards, growth) = (entry.As<RankingUser>("cards", "growth"), entry.Numbers("cards"), entry.Number("growth"));
        // The first card leads. A card's id without its last digit is its member, so 121 and 123
        // can't share a deck.
        if (cards is not [var leader, var first, var second, var third, var fourth] || cards.DistinctBy(card => card / 10).Count() < 5)
            throw entry.Fault("a deck takes five cards of different members");
        if (growth > 100)
            throw entry.Fault("growth ends at 100");
        guest.userDeck = new() { deckId = 1, leader = leader, member1 = first, member2 = second, member3 = third, member4 = fourth };
        guest.userSituationList = [.. cards.Select(id => Grown(master.masterCharacterSituationMap!.Get(id)!, growth))];
        return guest;
    }

    static UserSituation Grown(MasterCharacterSituation card, uint percent)
    {
        // Whole-number division rounds down, and Max keeps a growth of 0 at level 1. With a top
        // level of 60 and a limit of 50, a growth of 90 gives level 54, which only a trained card
        // can have.
        var level = Math.Max(1, card.parameterMap!.Keys.Max() * percent / 100);
        var isTrained = level > card.levelLimit;
        return new()
        {
            situationId = card.situationId,
            level = level,
            skillLevel = Math.Max(1, HighestSkillLevel * percent / 100),
            trainingStatus = isTrained ? "done" : "not_doing",
            illust = isTrained ? "after_training" : "normal",
        };
    }
}
