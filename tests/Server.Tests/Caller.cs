/*
 * Plays the client in the tests: it serializes and encrypts a request, sends it with the headers
 * of the account, and decrypts and deserializes the answer. Register creates the account and logs
 * in, which leaves a ready caller; Get and LogIn are short forms of Call. Account and Token are
 * the state between calls, and Call replaces the token whenever an answer brings one.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

/// <summary>A game, as far as the server can tell.</summary>
public sealed class Caller(Uri server)
{
    static readonly QovSerializer Serializer = new();
    static readonly AESCrypt Cipher = Ciphers.Calls;

    /// <summary>
    /// The slash at the end keeps "api/" when a relative path is resolved against it; a path that
    /// began with a slash would lose it.
    /// </summary>
    readonly HttpClient http = new() { BaseAddress = new Uri(server, "api/") };

    public UserPostResponse Account { get; set; } = new();

    /// <summary>Sends bodies without saying how long they are.</summary>
    public bool SendsInChunks { get; set; }

    public string? Token { get; private set; }

    /// <summary>Of the tables that it says it has; without one the server asks no questions.</summary>
    public string? MasterDataVersion { get; set; }

    /// <summary>The same game at a server that has moved.</summary>
    public Caller At(Uri address) => new(address) { Account = Account, Token = Token };

    public static async Task<Caller> Register(Uri server)
    {
        var caller = new Caller(server);
        var (_, account) = await caller.Call<UserPostResponse>(HttpMethod.Post, "user/", new UserPostRequest { platform = "Android" });
        // Must come before LogIn, which takes the userId for its path and body and the hash for
        // its signature from here.
        caller.Account = account!;
        await caller.LogIn();
        return caller;
    }

    public Task<(HttpStatusCode Status, EmptyResponse? Answer)> LogIn() =>
        Call<EmptyResponse>(HttpMethod.Put, $"user/{Account.userId}/auth", new UserAuthRequest { userId = Account.userId });

    public Task<(HttpStatusCode Status, T? Answer)> Get<T>(string path) where T : class => Call<T>(HttpMethod.Get, path, null);

    public async Task<(HttpStatusCode Status, T? Answer)> Call<T>(HttpMethod method, string path, object? request, string? id = null)
        where T : class
    {
        var message = new HttpRequestMessage(method, path);
        message.Headers.TryAddWithoutValidation("X-Signature", Account.hash);
        message.Headers.TryAddWithoutValidation("X-Token", Token);
        message.Headers.TryAddWithoutValidation("X-MasterDataVersion", MasterDataVersion);
        // A test that repeats a request passes the same id twice; the others get a fresh one, so
        // that no call is taken for a repeat.
        message.Headers.TryAddWithoutValidation("X-Request", id ?? Guid.NewGuid().ToString("N"));
        if (request != null)
            message.Content = new ByteArrayContent(Cipher.Encrypt(Serializer.Serialize(request), 0)!);
        message.Headers.TransferEncodingChunked = SendsInChunks;

        using var response = await http.SendAsync(message);
        // An answer without the header leaves the token as it is; one with two values makes Single
        // throw.
        if (response.Headers.TryGetValues("X-Token", out var tokens))
            Token = tokens.Single();
        var body = await response.Content.ReadAsByteArrayAsync();
        // A refusal gives a null Answer and its body is not decoded, so tests of refusals look
        // only at the status.
        return (response.StatusCode, response.IsSuccessStatusCode ? Serializer.Deserialize<T>(Cipher.DecryptBytes(body, 0)!) : null);
    }
}
