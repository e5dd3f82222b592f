using Lanelight.Protocol;

namespace Lanelight.Server.Calls;

/// <summary>Who may call.</summary>
enum Access
{
    /// <summary>A player who has logged in, for their own data.</summary>
    Player,

    /// <summary>A player by their account alone, to log in.</summary>
    Account,

    Anyone,
}

/// <summary>
/// One call of the game: its address, the message that it takes, what it does, the message that it answers.
/// Everything else is the same for all of them, see <see cref="Api"/>.
/// </summary>
/// <remarks>
/// Whatever it changes of <see cref="Call.Player"/> is saved, and put into the answer's "updateResources" if it has any;
/// a <see cref="Refusal"/> undoes all of it.
/// </remarks>
sealed record Endpoint(string Method, string Path, Func<Call, byte[], object> Run)
{
    static readonly QovSerializer Serializer = new();

    public Access Access { get; init; } = Access.Player;

    /// <summary>Answered afresh when it is repeated. Any other call is carried out once, and its answer given again.</summary>
    public bool IsRepeatable => Method == "GET" || Access == Access.Account;

    public static Endpoint Get<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("GET", path, (call, _) => answer(call));

    public static Endpoint Delete<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("DELETE", path, (call, _) => answer(call));

    public static Endpoint Post<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("POST", path, (call, _) => answer(call));

    public static Endpoint Put<TAnswer>(string path, Func<Call, TAnswer> answer) where TAnswer : class =>
        new("PUT", path, (call, _) => answer(call));

    public static Endpoint Post<TRequest, TAnswer>(string path, Func<Call, TRequest, TAnswer> answer) where TAnswer : class =>
        new("POST", path, (call, body) => answer(call, Serializer.Deserialize<TRequest>(body)));

    public static Endpoint Put<TRequest, TAnswer>(string path, Func<Call, TRequest, TAnswer> answer) where TAnswer : class =>
        new("PUT", path, (call, body) => answer(call, Serializer.Deserialize<TRequest>(body)));
}
