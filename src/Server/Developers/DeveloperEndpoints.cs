/*
 * Lets developers move the world's clock, start a player afresh and try out sample records.
 * Endpoints wraps each call in Refused unless the options say that the server is for developers;
 * the plain sample route lies outside that list and checks for itself. Clock changes go through
 * MoveClock, which also writes the shift to a file that the constructor reads at the next start.
 * The sample records are shared by all calls and are touched only under a lock on them.
 */
using System.Security.Cryptography;
using System.Text;
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Developers;

/// <summary>What the developers' window and samples call. A server that wasn't started for developers refuses all of it.</summary>
sealed class DeveloperEndpoints : EndpointGroup
{
    readonly World world;
    readonly ServerOptions options;

    /// <summary>The sample's records live as long as the server runs.</summary>
    readonly SortedDictionary<ulong, BasicResoponse> examples = new(
        new ulong[] { 1, 5, 37 }.ToDictionary(id => id, id => new BasicResoponse { id = id, num = (uint)id, text = $"Record {id}" }));

    /// <summary>A date that was changed stays so through a restart for developers, until it is reset.</summary>
    public DeveloperEndpoints(World world, ServerOptions options)
    {
        (this.world, this.options) = (world, options);
        // The saved shift is added to the present time, so the moved clock has run on while the
        // server was down. The result is checked again, as it may have left the range of seasons
        // since; a negative date becomes a huge number in the cast and fails the check too.
        if (options.IsForDevelopers && File.Exists(ShiftFile) && long.TryParse(File.ReadAllText(ShiftFile), out var shift)
            && world.Now.ToUnixTimeMilliseconds() + shift is var date && IsInASeason((ulong)date))
            world.Now = DateTimeOffset.FromUnixTimeMilliseconds(date);
    }

    /// <summary>Holds by how many milliseconds the world's clock is ahead.</summary>
    string ShiftFile => Path.Combine(options.DataFolder, "clock-shift.txt");

    public override IEnumerable<Endpoint> Endpoints => new[]
    {
        Get("user/{user}/debug/date", _ => Dates()),
        Put("user/{user}/debug/date/{date}", ChangeDate),
        Delete("user/{user}/debug/date", _ => MoveClock(world.Clock.GetUtcNow())),
        Post("debug/user/{user}", Reset),
        Get("example.map", ListExamples),
        Post<ExampleDataPostRequest, EmptyResponse>("example", (_, record) => Keep(null, record.num, record.text)),
        Put<ExampleDataPutRequest, EmptyResponse>("example/{id}", (call, record) => Keep(call.Number("id"), record.num, record.text)),
        Delete("example/{id}", DeleteExample),
    }.Select(endpoint => options.IsForDevelopers ? endpoint : Refused(endpoint));

    /// <summary>
    /// Refused doesn't reach this route, so AnswerPlainSample has to look at IsForDevelopers
    /// itself.
    /// </summary>
    public override void AddRoutes(IEndpointRouteBuilder routes) => routes.MapGet("api/example", AnswerPlainSample);

    /// <summary>
    /// Only Run is replaced, so the route still exists and keeps its path and access.
    /// </summary>
    static Endpoint Refused(Endpoint endpoint) => endpoint with { Run = (_, _) => throw new Refusal(403, "not_for_developers") };

    static bool IsInASeason(ulong date) => date >= Season.StartOf(0) && date < Season.StartOf(10_000);

    UserDebugDateResponse Dates()
    {
        var now = (ulong)world.Now.ToUnixTimeMilliseconds();
        // The first two follow the world's clock, which can be moved; systemDate is the real time.
        return new() { userDate = now, date = now, systemDate = (ulong)world.Clock.GetUtcNow().ToUnixTimeMilliseconds() };
    }

    /// <summary>The world has one clock, so the date changes for everybody on this server.</summary>
    UserDebugDateResponse ChangeDate(Call call) =>
        ulong.TryParse(call.Text("date"), out var date) && IsInASeason(date)
            ? MoveClock(DateTimeOffset.FromUnixTimeMilliseconds((long)date))
            : throw new Refusal(400, "bad_date");

    UserDebugDateResponse MoveClock(DateTimeOffset date)
    {
        world.Now = date;
        // The distance from the real time is kept, not the date: two days ahead is written as
        // 172800000, and a date in the past as a negative number. The format leaves whole
        // milliseconds, which the constructor needs to parse it.
        File.WriteAllText(ShiftFile, $"{(date - world.Clock.GetUtcNow()).TotalMilliseconds:0}");
        return Dates();
    }

    /// <summary>The account and its take-over stay; every other row of the player goes, whichever feature it belongs to.</summary>
    static DebugUserPostResponse Reset(Call call)
    {
        // Tables are found by their "player" column, so a new table is covered as soon as it has
        // one. A table that names its player in another column would keep its rows.
        var tables = call.Database.List(row => row.GetString(0), """
            SELECT owner.name FROM sqlite_schema AS owner, pragma_table_info(owner.name) AS field
            WHERE owner.type = 'table' AND field.name = 'player' AND owner.name != 'transfers'
            """);
        // SQL takes no parameter for a table's name, so the name from the schema goes into the
        // text, and only the player is bound.
        foreach (var table in tables)
            call.Database.Do($"DELETE FROM {table} WHERE player = ?1", call.CallerId);
        // Has to follow the deletes, which would remove any rows that it writes for the player.
        call.Begin(call.CallerId!.Value);
        return new();
    }

    ExampleDataListMapResponse ListExamples(Call call)
    {
        // The offset is capped before the cast, which could otherwise turn it negative. The limit
        // is 10 if none is given and 100 at most.
        var (offset, limit) = ((int)Math.Min(call.Query("offset") ?? 0, int.MaxValue), (int)Math.Min(call.Query("limit") ?? 10, 100));
        lock (examples)
            return new() { entries = new(examples.Skip(offset).Take(limit)) };
    }

    /// <param name="id">None for a new record.</param>
    EmptyResponse Keep(ulong? id, int num, string? text)
    {
        lock (examples)
        {
            // A given id must exist already, so a Put changes records but never creates one.
            if (id is { } known && !examples.ContainsKey(known))
                throw Refusal.NotFound("example");
            // The keys are sorted, so the last is the highest: after 1, 5 and 37 comes 38. With no
            // records left, the default of 0 makes the next id 1.
            var key = id ?? examples.Keys.LastOrDefault() + 1;
            // The stored number is unsigned, so a negative one such as -3 is kept as 0.
            examples[key] = new() { id = key, num = (uint)Math.Max(0, num), text = text };
        }
        return new();
    }

    EmptyResponse DeleteExample(Call call)
    {
        lock (examples)
            return examples.Remove(call.Number("id")) ? new() : throw Refusal.NotFound("example");
    }

    Task AnswerPlainSample(HttpContext http)
    {
        // The time this comparison takes doesn't depend on where the two texts first differ.
        var isKnown = CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(http.Request.Headers.Authorization.ToString()), Encoding.UTF8.GetBytes(SampleLogin.Authorization));
        // The kind of server is judged first: one that isn't for developers answers 403 even to
        // the right login.
        http.Response.StatusCode = !options.IsForDevelopers ? 403 : isKnown ? 200 : 401;
        return http.Response.StatusCode == 200 ? http.Response.WriteAsync("""{"userId":1}""") : Task.CompletedTask;
    }
}
