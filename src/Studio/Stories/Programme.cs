/*
 * Turns the rows of the world's tables into bookings, which pair a scene id with the bundle of its
 * script and the bundle of its voices. Read loads each table and hands its rows to the method that
 * knows that table's naming; cards and area items give several bookings a row, the other tables
 * one. StorySteps.Compile finds scripts by these ids, so a change of pattern here must be matched
 * in the headings of the plays.
 */
using Lanelight.Protocol;
using Lanelight.Studio.World;

namespace Lanelight.Studio.Stories;

/// <summary>A scene that a line of the world's tables names, and the bundles in which the game looks for it and its voices.</summary>
public sealed record Booking(string Id, string Bundle, string VoiceBundle, Entry NamedBy);

/// <summary>All scenes that the world's tables name.</summary>
public static class Programme
{
    const string Voices = "sound/voice/scenario";

    /// <summary>A chapter that is published in this year is an announcement: it needs no script yet.</summary>
    const string NotToldYet = "2099";

    public static IEnumerable<Booking> Read(string world)
    {
        IEnumerable<Entry> Rows(string table) => new Table($"{world}/{table}.csv").Entries;
        IEnumerable<Entry> Told(string table) =>
            Rows(table).Where(row => !row["publishedAt"].StartsWith(NotToldYet, StringComparison.Ordinal));
        return
        [
            .. Told("main_stories").Select(MainChapter),
            .. Told("band_stories").Select(BandChapter),
            .. Rows("event_stories").Select(EventChapter),
            .. Rows("cards").SelectMany(Episodes),
            .. Rows("after_live_talks").Select(AfterLive),
            .. Rows("action_sets").Where(row => row.Words("characterIds").Length > 1)
                .Select(row => OnTheMap(row.Number("actionSetId"), row)),
            .. Rows("area_items").SelectMany(AboutAThing),
        ];
    }

    static Booking MainChapter(Entry row) => new(row["scenarioId"], "scenario/main", $"{Voices}/mainstory{row["mainStoryId"]}", row);

    static Booking BandChapter(Entry row) =>
        new(row["scenarioId"], $"scenario/band/{row.Number("bandId"):D3}", $"{Voices}/bandstory{row["bandStoryId"]}", row);

    static Booking EventChapter(Entry row) =>
        new(row["scenarioId"], $"scenario/eventstory/event{row["eventId"]}", $"{Voices}/eventstory{row["eventId"]}_{row["seq"]}", row);

    static IEnumerable<Booking> Episodes(Entry row)
    {
        var card = row.Number("situationId");
        // Card 1234 gives "res123004" (123 and 4, each padded to three digits), and its episodes
        // are "episode12341" and "episode12342".
        var set = $"resourceset/res{card / 10:D3}{card % 10:D3}";
        return Enumerable.Range(1, 2)
            .Select(number => new Booking($"episode{card:D3}{number}", $"characters/{set}", $"{Voices}/{set}", row));
    }

    static Booking AfterLive(Entry row)
    {
        var id = row.Number("afterLiveTalkId");
        // Scripts and voices are grouped by different sizes: id 300 has its script in group1 and
        // its voices in group3.
        return new(row["scenarioId"], $"scenario/afterlivetalk/group{id / 256}", $"{Voices}/afterlivetalk/group{id / 100}", row);
    }

    /// <summary>
    /// The talks only count here, not their text: category 4 with "a/b" gives 41 and 42. Ten talks
    /// fill a category's range, as an eleventh would get 51, the first id of category 5.
    /// </summary>
    static IEnumerable<Booking> AboutAThing(Entry row) =>
        row["talks"].Split('/').Select((_, level) => OnTheMap(Town.TalkAbout((row.Number("categoryId") * 10) + (uint)level + 1), row));

    /// <summary>
    /// Id 600 has its script in group2 (600 / 256) and its voices in group30 (600 / 20).
    /// </summary>
    static Booking OnTheMap(uint id, Entry row) =>
        new(ScenarioSceneData.IdOfActionSet(id), $"scenario/actionset/group{id / 256}", $"{Voices}/actionset/group{id / 20}", row);
}
