using Lanelight.Protocol;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Calls;

/// <summary>
/// What all calls have in common: bodies are enciphered, players prove who they are, a call happens as a whole or not
/// at all, a repeated one happens once, and tables that it changed go back with its answer.
/// </summary>
sealed class Api(Store store, World world, Faults faults, ServerOptions options)
{
    static readonly QovSerializer Serializer = new();
    static readonly AESCrypt Cipher = Ciphers.Calls;

    public async Task Answer(HttpContext http, Endpoint endpoint)
    {
        try
        {
            var fault = faults.Take(endpoint.Method, endpoint.Path);
            if (fault.Refusal != null)
                throw fault.Refusal;
            var (answer, token) = await Carry(http, endpoint, await ReadBody(http.Request));
            if (token != null)
                http.Response.Headers["X-Token"] = token;
            await fault.Send(http, Cipher.Encrypt(answer, 0));
        }
        catch (Refusal refusal)
        {
            await Refuse(http, refusal.Status, refusal.Message);
        }
        catch (BadHttpRequestException e)
        {
            await Refuse(http, e.StatusCode, "damaged_request");
        }
        catch (Exception e) when (!http.RequestAborted.IsCancellationRequested)
        {
            // Games try again for as long as the disk is full, so one line has to do.
            var isDiskFull = Store.CantWrite(e);
            options.Log($"{endpoint.Method} {http.Request.Path}: {(isDiskFull ? e.Message : e)}");
            http.Response.StatusCode = isDiskFull ? StatusCodes.Status507InsufficientStorage : 500;
        }
    }

    /// <summary>The logged-in player whose signature and token a request carries, or null. For connections that aren't calls.</summary>
    public ulong? WhoIs(HttpContext http)
    {
        try
        {
            return Read(http, Access.Player, call => call.CallerId);
        }
        catch (Refusal)
        {
            return null;
        }
    }

    /// <summary>Looks at players apart from a request.</summary>
    public T Read<T>(Func<Call, T> work) => Read(new DefaultHttpContext(), Access.Anyone, work);

    /// <summary>Changes players apart from a request, as a whole or not at all.</summary>
    /// <param name="values">What <see cref="Call.Text"/> finds.</param>
    public Task Change(Action<Call> work, RouteValueDictionary? values = null) => store.Change(database =>
    {
        var call = new Call(new DefaultHttpContext { Request = { RouteValues = values ?? [] } }, database, world);
        work(call);
        return call.Save();
    });

    async Task<(byte[] Answer, string? Token)> Carry(HttpContext http, Endpoint endpoint, byte[] body)
    {
        var request = Decode(endpoint, body);
        if (endpoint.Prepare is { } prepare)
            request = await Read(http, endpoint.Access, call => prepare(call, request));
        if (!endpoint.Changes)
            return Read(http, endpoint.Access, call => (Run(endpoint, call, request), call.Token));

        var kept = endpoint.IsIdempotent ? null : KeptAnswer.Of(http.Request, endpoint.Access, body);
        return await store.Change(database =>
        {
            var call = new Call(http, database, world);
            call.Identify(endpoint.Access);
            if (kept?.Find(database) is { } earlier)
                return (Repeat(endpoint, call, earlier), call.Token);

            var written = database.RowsWritten;
            var answer = Run(endpoint, call, request);
            if (endpoint.Method != "GET" || database.RowsWritten != written)
                kept?.Keep(database, call.CallerId, answer);
            return (answer, call.Token);
        });
    }

    T Read<T>(HttpContext http, Access access, Func<Call, T> work) => store.Read(database =>
    {
        var call = new Call(http, database, world);
        call.Identify(access);
        return work(call);
    });

    /// <summary>An endpoint answers with a message, or with the bytes of one.</summary>
    static byte[] Run(Endpoint endpoint, Call call, object? request)
    {
        var message = endpoint.Run(call, request);
        var changed = call.Save();
        if (message is IUpdatesResources updates)
            updates.updateResources = changed;
        return message as byte[] ?? Serializer.Serialize(message);
    }

    /// <summary>The first answer again, but with the tables that it brings as they are by now.</summary>
    static byte[] Repeat(Endpoint endpoint, Call call, byte[] first)
    {
        if (endpoint.Reread(first) is not { updateResources: { } tables } answer)
            return first;
        call.Player.Renew(tables);
        return Serializer.Serialize(answer);
    }

    static async Task<byte[]> ReadBody(HttpRequest request)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return body.Length == 0 ? [] : Cipher.DecryptBytes(body.ToArray(), 0) ?? throw new Refusal(400, "damaged_request");
    }

    static object? Decode(Endpoint endpoint, byte[] body)
    {
        try
        {
            return endpoint.Decode(body);
        }
        catch (DecodingException)
        {
            throw new Refusal(400, "damaged_request");
        }
    }

    static Task Refuse(HttpContext http, int status, string code)
    {
        http.Response.StatusCode = status;
        var reason = new ClientErrorResponse { httpStatus = (uint)status, errorCode = code };
        return Fault.None.Send(http, code == "" ? [] : Cipher.Encrypt(Serializer.Serialize(reason), 0));
    }
}
