using Lanelight.Protocol;

namespace Lanelight.Server.Calls;

/// <summary>Who may call.</summary>
enum Access
{
    /// <summary>A player who has logged in, for their own data.</summary>
    Player,

    /// <summary>
    /// The same, also with the tables of the last season: a live that began before midnight is paid and shown, and what was chosen
    /// until then is kept.
    /// </summary>
    PlayerInLive,

    /// <summary>A player by their account alone, to log in.</summary>
    Account,

    Anyone,
}

/// <summary>
/// One call of the game: its address, the message that it takes, what it does, the message that it answers.
/// Everything else is the same for all of them, see <see cref="Api"/>.
/// </summary>
/// <remarks>
/// Whatever it changes of any player is saved, and the caller's changed tables go into an answer that is
/// <see cref="IUpdatesResources"/>; a <see cref="Refusal"/> undoes all of it.
/// </remarks>
sealed record Endpoint(string Method, string Path, Func<Call, object?, object> Run)
{
    static readonly QovSerializer Serializer = new();

    public Access Access { get; init; } = Access.Player;

    /// <summary>
    /// Whether it may change anything; a GET doesn't unless it says so. Changes take turns, so they must be quick, and one that
    /// is repeated gets its first answer again, unless it <see cref="IsIdempotent"/>. All other calls run side by side, and fail if they
    /// write.
    /// </summary>
    public bool Changes { get; init; } = Method != "GET";

    /// <summary>
    /// Whether doing it twice does what doing it once does, as when it only sets a value. It is carried out however often it is sent:
    /// its first answer would be wrong once another value has been set.
    /// </summary>
    public bool IsIdempotent { get; init; }

    /// <summary>Makes the request of its body.</summary>
    public Func<byte[], object?> Decode { get; private init; } = _ => null;

    /// <summary>Reads an answer again that has brought tables of the player; null for any other.</summary>
    public Func<byte[], IUpdatesResources?> Reread { get; private init; } = _ => null;

    /// <summary>Slow work that a change needs, done before its turn; what it returns takes the request's place.</summary>
    public Func<Call, object?, Task<object?>>? Prepare { get; private init; }

    public static Endpoint Get<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("GET", path, (call, _) => answer(call));

    public static Endpoint Delete<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("DELETE", path, (call, _) => answer(call)) { Reread = Read<TAnswer> };

    public static Endpoint Post<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("POST", path, (call, _) => answer(call)) { Reread = Read<TAnswer> };

    public static Endpoint Put<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("PUT", path, (call, _) => answer(call)) { Reread = Read<TAnswer> };

    public static Endpoint Post<TRequest, TAnswer>(string path, Func<Call, TRequest, TAnswer> answer) where TAnswer : class =>
        new("POST", path, (call, request) => answer(call, (TRequest)request!))
        {
            Decode = body => Serializer.Deserialize<TRequest>(body),
            Reread = Read<TAnswer>,
        };

    public static Endpoint Put<TRequest, TAnswer>(string path, Func<Call, TRequest, TAnswer> answer) where TAnswer : class =>
        Post(path, answer) with { Method = "PUT" };

    /// <summary>A change with slow work before it, such as hashing or counting.</summary>
    /// <param name="prepare">Runs beside other calls. It may read through its call until its first await.</param>
    public static Endpoint Prepared<TRequest, TReady>(
        string method, string path, Func<Call, TRequest, Task<TReady>> prepare, Func<Call, TReady, object> answer) =>
        new(method, path, (call, ready) => answer(call, (TReady)ready!))
        {
            Changes = true,
            Decode = body => Serializer.Deserialize<TRequest>(body),
            Prepare = async (call, request) => await prepare(call, (TRequest)request!),
        };

    static IUpdatesResources? Read<TAnswer>(byte[] answer) =>
        typeof(TAnswer).IsAssignableTo(typeof(IUpdatesResources)) ? (IUpdatesResources)Serializer.Deserialize<TAnswer>(answer)! : null;
}
