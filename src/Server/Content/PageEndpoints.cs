/*
 * Builds the HTML pages for news and featured cards or members, and sends the other files of the
 * pages folder as they are. The built pages take their data from the world's present master and go
 * through Fill, which puts encoded values into a template; lists are made row by row and then
 * inserted into the finished page. A builder returns null where there is nothing to show, and Send
 * turns that into a 404. SendFile finds its files in a map made once, when the class is first
 * used.
 */
using System.Globalization;
using System.Net;
using Lanelight.Protocol;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Content;

/// <summary>The pages that the game shows: news, answers to questions, what is closed at the moment, who is featured.</summary>
sealed class PageEndpoints(World world) : EndpointGroup
{
    public const string Html = "text/html; charset=utf-8";

    /// <summary>
    /// Must stay above Files: static fields are initialised in the order in which they are written,
    /// and Files reads this one.
    /// </summary>
    public static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "pages");

    /// <summary>By address, as far as there is such a page. Each version of the game may have a page for its maintenance.</summary>
    static readonly Dictionary<string, string> Files = Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories)
        .Where(file => Path.GetExtension(file) != ".template")
        .ToDictionary(file => Path.GetRelativePath(Folder, file).Replace('\\', '/'));

    /// <summary>
    /// Asked for at each use, so that a page follows the master of the moment.
    /// </summary>
    SuiteMasterGetResponse Master => world.Present().Master;

    public override void AddRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapGet("webview/information", http => Send(http, News()));
        routes.MapGet("webview/gacha/{id}/pickup.html", http => Send(http, GachaPickup));
        routes.MapGet("webview/event/{id}/pickup.html", http => Send(http, EventPickup));
        // Takes the addresses that the routes above don't match; a more specific route wins
        // whatever the order here.
        routes.MapGet("webview/{**page}", SendFile);
    }

    /// <summary>The events and draws of these days.</summary>
    string News()
    {
        // One reading of the time serves the whole page, so events and draws are judged by the
        // same moment.
        var (now, master) = (world.Present().Now, Master);
        // Starts are inclusive and ends exclusive. That is why the last day is taken from endAt -
        // 1: an event that ends at midnight as 11 May begins reads "Until 10 May".
        var events = master.masterEventMap!.entries!.Values.Where(item => item.publicStartAt <= now && now < item.publicEndAt)
            .Select(item => Fill("information/event", ("name", item.eventName), ("news",
                now < item.startAt ? $"It begins on {DayOf(item.startAt)}."
                : now < item.endAt ? $"Until {DayOf(item.endAt - 1)} every live earns its points, and they open its story."
                : now < item.aggregateEndAt ? $"It's over. The places will be known on {DayOf(item.aggregateEndAt)}."
                : "It's over, and its ranking is final.")));
        // A draw without a closing time is left out of the news, even while it is open.
        var draws = master.masterGachaMap!.entries!.Values.Where(gacha => gacha.closedAt is { } end && gacha.IsOpen(now, null) && now < end)
            .Select(gacha => Fill("information/draw",
                ("name", gacha.gachaName), ("description", gacha.description)));
        // The rows go in by a plain Replace, since Fill would encode their tags and show them as
        // text.
        return Fill("information/index").Replace("{events}", string.Concat(events)).Replace("{draws}", string.Concat(draws));
    }

    /// <summary>As the server's machine counts days.</summary>
    string DayOf(ulong time) => TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds((long)time), world.Clock.LocalTimeZone)
        .ToString("d MMMM", CultureInfo.InvariantCulture);

    /// <summary>A draw that features nobody shows its rarest cards.</summary>
    string? GachaPickup(uint id)
    {
        if (Master.masterGachaMap!.Get(id) is not { details: { } details } gacha)
            return null;
        var featured = details.Where(detail => detail.pickup).ToList();
        var cards = (featured is [] ? [.. details] : featured)
            .Select(detail => Master.masterCharacterSituationMap!.Get(detail.situationId)!);
        // Only the highest rarity present is kept: of cards with rarities 2, 3, 4 and 4, both
        // fours are shown.
        var shown = featured is [] ? cards.GroupBy(card => card.rarity).MaxBy(rarity => rarity.Key)! : cards;
        var page = Fill(featured is [] ? "gacha/rarest" : "gacha/pickup",
            ("name", gacha.gachaName), ("description", gacha.description), ("screen", gacha.resourceName));
        return page.Replace("{cards}", string.Concat(shown.Select(card => Fill("gacha/card",
            ("id", card.situationId), ("title", card.prefix)))));
    }

    string? EventPickup(uint id)
    {
        // Only story events have this page; for other ids the answer is a 404.
        if (Master.masterStoryEventMap!.Get(id) is not { } story)
            return null;
        // The id is padded to three digits, so character 7 becomes "007".
        var members = story.characters?.Select(bonus =>
            Fill("event/member", ("id", $"{bonus.characterId:D3}"), ("member", NameOf(bonus.characterId)), ("percent", bonus.percent)));
        var attributes = story.attributes?.Select(bonus =>
            Fill("event/attribute", ("attribute", bonus.attribute), ("percent", bonus.percent)));
        // Read with the same id as the story event, so each story event needs a row in the event
        // table too.
        var shown = Master.masterEventMap!.Get(id)!;
        return Fill("event/pickup", ("name", shown.eventName), ("event", shown.assetBundleName))
            .Replace("{members}", string.Concat(members ?? []))
            .Replace("{attributes}", string.Concat(attributes ?? []));
    }

    string? NameOf(uint character) => Master.masterCharacterInfoMap!.Get(character)?.characterName;

    /// <summary>A template with each {name} replaced by its value, as text.</summary>
    public static string Fill(string template, params (string Name, object? Value)[] values) => values.Aggregate(
        File.ReadAllText(Path.Combine(Folder, template + ".template")),
        (page, field) => page.Replace($"{{{field.Name}}}", WebUtility.HtmlEncode($"{field.Value}")));

    /// <summary>
    /// An id that isn't a whole number in the range of uint, such as "abc" or "-1", gives a 404
    /// like an unknown one.
    /// </summary>
    static Task Send(HttpContext http, Func<uint, string?> pageOf) =>
        Send(http, uint.TryParse(http.GetRouteValue("id") as string, out var id) ? pageOf(id) : null);

    static Task Send(HttpContext http, string? page)
    {
        if (page == null)
            return NotFound(http);
        http.Response.ContentType = Html;
        return http.Response.WriteAsync(page);
    }

    static Task SendFile(HttpContext http)
    {
        var page = http.GetRouteValue("page") as string ?? "";
        // The address is only looked up as a key, never joined to a path, so files added after the
        // map was made aren't found. For "maintenance/9.9" it tries that name, then
        // "maintenance/9.9/index.html", then the shared "maintenance/index.html", which therefore
        // has to exist.
        var file = Files.GetValueOrDefault(page)
            ?? Files.GetValueOrDefault($"{page.TrimEnd('/')}/index.html")
            ?? (page.StartsWith("maintenance/", StringComparison.Ordinal) ? Files["maintenance/index.html"] : null);
        if (file == null)
            return NotFound(http);
        http.Response.ContentType = file.EndsWith(".html", StringComparison.Ordinal) ? Html : "application/octet-stream";
        return http.Response.SendFileAsync(file);
    }

    static Task NotFound(HttpContext http)
    {
        http.Response.StatusCode = 404;
        return Task.CompletedTask;
    }
}
