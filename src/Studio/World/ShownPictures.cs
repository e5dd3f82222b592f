/*
 * Compares the pictures that the tables' lines call for with those that the steps make, and
 * reports what is missing. All walks the tables and gives each picture as bundle and asset,
 * together with the line that needs it. Check looks these pairs up among the steps, then makes
 * sure that each song's jacket has colours, and raises the collected faults at the end. The names
 * built in All must equal those of the steps to the letter, or a picture that is made counts as
 * missing.
 */
using Lanelight.Studio.Pictures;

namespace Lanelight.Studio.World;

/// <summary>The pictures that the game looks up by what the world's tables say: an entry shows nothing until somebody draws it.</summary>
public sealed class ShownPictures(Tables tables)
{
    /// <exception cref="BadAssetsException">
    /// A table can't be read, or some pictures aren't drawn; each fault names the table's line and the missing drawing.
    /// </exception>
    public static void Check(Tables tables, IEnumerable<IStep> steps, string folder = "assets/pictures")
    {
        // All relies on complete tables, so faults found while reading them end the check here,
        // before any drawing is called missing.
        tables.Faults.Stop();
        var drawn = steps.Select(step => (step.Bundle, step.Asset)).ToHashSet();
        var faults = new Faults();
        // Where DrawingOf knows no drawing for a picture, the fault names the asset and its bundle
        // instead.
        foreach (var (entry, bundle, asset) in new ShownPictures(tables).All().Where(shown => !drawn.Contains((shown.Bundle, shown.Asset))))
            faults.Add(entry.Fault(PictureSteps.DrawingOf(bundle, asset, folder) is { } drawing
                ? $"{drawing} isn't drawn" : $"nothing makes the picture {asset} of {bundle}"));
        var colours = $"{folder}/jackets/colours.txt";
        var coloured = new HashSet<string>();
        foreach (var row in Row.Read(colours))
        {
            if (row.Cells.Length != 4 || !row.Cells[1..].All(colour => colour.Length == 6 && colour.All(char.IsAsciiHexDigit)))
                faults.Add(row.Fault("expected a jacket and three colours, such as: 07  FFE08A  FF8A3C  0B6C7E"));
            // A row with bad colours still registers its jacket, so its songs don't bring a second
            // fault below.
            if (!coloured.Add(row.Cells[0]))
                faults.Add(row.Fault($"the jacket {row.Cells[0]} has colours already"));
        }
        // Jackets are compared as text, so a song with 7 doesn't find the colours of 07.
        foreach (var song in tables["songs"].Where(song => !coloured.Contains(song["jacketImage"])))
            faults.Add(song.Fault($"{colours} has no colours for the jacket {song["jacketImage"]}"));
        faults.Stop();
    }

    IEnumerable<(Entry Entry, string Bundle, string Asset)> All()
    {
        foreach (var card in tables["cards"])
        {
            var (id, rarity) = (card.Number("situationId"), card.Number("rarity"));
            // Card 1234 gives res123004: the number without its last digit, then that digit, each
            // filled to three places.
            var set = $"res{id / 10:D3}{id % 10:D3}";
            if (rarity < 3)
                yield return (card, $"characters/resourceset/{set}", "ground");
            // Cards of rarity 3 and up have a second state and need ten pictures; lower ones need
            // five and the ground above.
            foreach (var state in rarity > 2 ? new[] { "normal", "after_training" } : ["normal"])
            {
                yield return (card, $"characters/resourceset/{set}", $"card_{state}");
                yield return (card, $"characters/resourceset/{set}", $"trim_{state}");
                yield return (card, $"characters/ingameresourceset/{set}", $"cutin_small_{state}");
                yield return (card, $"characters/ingameresourceset/{set}", $"cutin_big_{state}");
                // Thumbnails are bundled by fifty: cards 100 to 149 share card00002.
                yield return (card, $"thumb/chara/card{id / 50:D5}", $"{set}_{state}");
            }
        }
        foreach (var costume in tables["costumes"])
        {
            var (id, wear) = (costume.Number("costumeId"), costume["wear"]);
            // Unlike a card's, this group number isn't padded: costume 123 lies in group2, and its
            // asset starts with 012_.
            yield return (costume, $"thumb/costume/group{id / 50}", $"{id / 10:D3}_{wear}");
            yield return (costume, $"characters/livesd/sd{id / 10:D3}{id % 10:D3}", "sdchara.prefab");
        }
        foreach (var song in tables["songs"])
            yield return (song, $"musicjacket/{song["jacketImage"]}", "jacket");
        foreach (var item in tables["items"])
            yield return (item, "thumb/material", $"material{item.Number("resourceId"):D3}");
        foreach (var item in tables["area_items"])
            yield return (item, "thumb/areaitem/group00000", $"areaItemRes{item.Number("resourceId"):D5}");
        foreach (var item in tables["area_items"])
            yield return (item, $"map/areaitem/{item.Number("resourceId"):D5}", $"AreaItem{item.Number("resourceId"):D5}_atlas");
        foreach (var character in tables["characters"])
            yield return (character, $"sdchara/{character.Number("characterId"):D5}", "buildData");
        // The id is joined as it is written in the table, and any type but practice gets the
        // skillticket_ name.
        foreach (var ticket in tables["tickets"])
            yield return (ticket, "thumb/common",
                (ticket["ticketType"] == "practice" ? "practiceTicket" : "skillticket_") + ticket["practiceTicketId"]);
        foreach (var ticket in tables["gacha_tickets"])
            yield return (ticket, "thumb/common", $"gachaTicket{ticket["gachaTicketId"]}");
        foreach (var badge in tables["event_items"])
            yield return (badge, "thumb/eventbadge", badge["resourceName"]);
        foreach (var title in tables["degrees"])
            yield return (title, "thumb/degree", title["imageName"]);
        foreach (var stamp in tables["stamps"])
            yield return (stamp, "stamp/01", stamp["imageName"]);
        foreach (var comic in tables["comics"])
            yield return (comic, "loading/downloading", comic["assetBundleName"]);
        foreach (var banner in tables["banners"])
            yield return (banner, "homebanner", banner["assetBundleName"]);
        foreach (var draw in tables["gachas"])
            yield return (draw, $"gacha/screen/{draw["resourceName"]}", "logo");
        foreach (var special in tables["events"])
            yield return (special, $"event/{special["assetBundleName"]}/images", "banner");
        // A room without a day is found by its id, one with a day by its resourceName.
        foreach (var room in tables["rooms"])
            yield return room["dayOfWeek"].Length == 0
                ? (room, "multiplay/roomimages/common", $"room{room["id"]}")
                : (room, "multiplay/roomimages/weekly", room["resourceName"]);
        // The lower-case word names the table and the bundle, the capital one the asset: a main
        // chapter with coverImage 3 needs MainStoryScreenImage3 in story/bg/main/mainstory3.
        foreach (var (kind, name) in new[] { ("main", "Main"), ("band", "Band"), ("event", "Event") })
            foreach (var chapter in tables[$"{kind}_stories"])
            {
                yield return (chapter, $"story/bg/{kind}/{kind}story{chapter["coverImage"]}", $"{name}StoryScreenImage{chapter["coverImage"]}");
                yield return (chapter, "story/bg/background", $"StoryBackground{chapter["backgroundImage"]}");
            }
    }
}
