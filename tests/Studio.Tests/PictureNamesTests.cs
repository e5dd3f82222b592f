/*
 * Compares the pictures that the world tables call for with those that the build steps make. Shown
 * turns rows of the CSV tables into pairs of bundle and asset name, and the test looks for each
 * pair in the set gathered from PictureSteps and SkeletonSteps. Shown spells the names out by
 * itself, so a name that changes in the steps has to change there too, or the test fails.
 */
using Lanelight.Studio.Pictures;
using Lanelight.Studio.Skeletons;
using Lanelight.Studio.World;

namespace Lanelight.Studio.Tests;

public class PictureNamesTests
{
    /// <summary>A new card, song or stamp in the tables shows nothing until somebody draws it.</summary>
    [Fact]
    public void EverythingThatTheWorldShowsIsDrawn()
    {
        var drawn = PictureSteps.All(Path.Combine(Repository.Root, "assets/pictures"))
            .Select(step => (step.Bundle, step.Asset))
            .ToHashSet();
        // Both kinds of step count as drawn, so a pair is missing only when neither makes it.
        drawn.UnionWith(SkeletonSteps.All(Path.Combine(Repository.Root, "assets")).Select(step => (step.Bundle, step.Asset)));

        // Only this direction is checked: a step whose pair no table asks for still passes. The
        // whole list of missing pairs is compared with nothing, so a failure shows several of them
        // at once, in order.
        Assert.Empty(Shown().Where(picture => !drawn.Contains(picture)).Order());
    }

    static IEnumerable<(string Bundle, string Asset)> Shown()
    {
        foreach (var card in Rows("cards"))
        {
            var (id, rarity) = (card.Number("situationId"), card.Number("rarity"));
            // Tens and units are padded apart: situation 123 gives res012003. Its thumbnail lies
            // in card00002, since 123 / 50 is 2.
            var set = $"res{id / 10:D3}{id % 10:D3}";
            // Rarities up to 2 have just the normal state. From 3 on the trained one is needed as
            // well, which makes ten pairs for a card instead of five.
            foreach (var state in rarity > 2 ? new[] { "normal", "after_training" } : ["normal"])
            {
                yield return ($"characters/resourceset/{set}", $"card_{state}");
                yield return ($"characters/resourceset/{set}", $"trim_{state}");
                yield return ($"characters/ingameresourceset/{set}", $"cutin_small_{state}");
                yield return ($"characters/ingameresourceset/{set}", $"cutin_big_{state}");
                yield return ($"thumb/chara/card{id / 50:D5}", $"{set}_{state}");
            }
        }
        foreach (var costume in Rows("costumes"))
        {
            var (id, wear) = (costume.Number("costumeId"), costume["wear"]);
            // Costume 123 lies in group2 as 012_ and its wear. The group number isn't padded,
            // unlike that of a card's thumbnail.
            yield return ($"thumb/costume/group{id / 50}", $"{id / 10:D3}_{wear}");
            yield return ($"characters/livesd/sd{id / 10:D3}{id % 10:D3}", "sdchara.prefab");
        }
        foreach (var song in Rows("songs"))
            yield return ($"musicjacket/{song["jacketImage"]}", "jacket");
        foreach (var item in Rows("items"))
            yield return ("thumb/material", $"material{item.Number("resourceId"):D3}");
        foreach (var item in Rows("area_items"))
            yield return ("thumb/areaitem/group00000", $"areaItemRes{item.Number("resourceId"):D5}");
        foreach (var item in Rows("area_items"))
            yield return ($"map/areaitem/{item.Number("resourceId"):D5}", $"AreaItem{item.Number("resourceId"):D5}_atlas");
        foreach (var character in Rows("characters"))
            yield return ($"sdchara/{character.Number("characterId"):D5}", "buildData");
        // A practice ticket has its own prefix and any other type takes skillticket_, but the
        // number comes from practiceTicketId for both.
        foreach (var ticket in Rows("tickets"))
            yield return ("thumb/common",
                (ticket["ticketType"] == "practice" ? "practiceTicket" : "skillticket_") + ticket["practiceTicketId"]);
        foreach (var ticket in Rows("gacha_tickets"))
            yield return ("thumb/common", $"gachaTicket{ticket["gachaTicketId"]}");
        foreach (var badge in Rows("event_items"))
            yield return ("thumb/eventbadge", badge["resourceName"]);
        foreach (var title in Rows("degrees"))
            yield return ("thumb/degree", title["imageName"]);
        foreach (var stamp in Rows("stamps"))
            yield return ("stamp/01", stamp["imageName"]);
        foreach (var comic in Rows("comics"))
            yield return ("loading/downloading", comic["assetBundleName"]);
        foreach (var banner in Rows("banners"))
            yield return ("homebanner", banner["assetBundleName"]);
        foreach (var draw in Rows("gachas"))
            yield return ($"gacha/screen/{draw["resourceName"]}", "logo");
        foreach (var special in Rows("events"))
            yield return ($"event/{special["assetBundleName"]}/images", "banner");
        // A room without a day of the week is named by its id in the common bundle; one with a day
        // takes its resourceName in the weekly bundle.
        foreach (var room in Rows("rooms"))
            yield return room["dayOfWeek"].Length == 0
                ? ("multiplay/roomimages/common", $"room{room["id"]}")
                : ("multiplay/roomimages/weekly", room["resourceName"]);
        foreach (var (kind, name) in new[] { ("main", "Main"), ("band", "Band"), ("event", "Event") })
            foreach (var chapter in Rows($"{kind}_stories"))
            {
                // The cover's number is pasted in as text, so its zeros come from the table: 003
                // in main_stories gives story/bg/main/mainstory003 and MainStoryScreenImage003.
                yield return ($"story/bg/{kind}/{kind}story{chapter["coverImage"]}", $"{name}StoryScreenImage{chapter["coverImage"]}");
                yield return ("story/bg/background", $"StoryBackground{chapter["backgroundImage"]}");
            }
    }

    static IReadOnlyList<Entry> Rows(string table) =>
        new Table(Path.Combine(Repository.Root, $"assets/world/{table}.csv")).Entries;
}
