using System.Reflection;
using Lanelight.Protocol;
using Lanelight.Server.Players;

namespace Lanelight.Server.Calls;

/// <summary>
/// What all calls have in common: bodies are enciphered, players prove who they are, a call happens as a whole or not
/// at all, a repeated one happens once, and tables that it changed go back with its answer.
/// </summary>
sealed class Api(Store store, World world, Faults faults, Action<string> log)
{
    static readonly QovSerializer Serializer = new();
    static readonly AESCrypt Cipher = Ciphers.Calls;

    readonly Answers answers = new(store);

    public async Task Answer(HttpContext http, Endpoint endpoint)
    {
        try
        {
            var fault = faults.Take(endpoint);
            if (fault?.Split(' ') is [var status, .. var code] && int.TryParse(status, out var number))
                throw new Refusal(number, code.FirstOrDefault(""));

            var body = await Read(http.Request);
            var (answer, token) = Carry(http, endpoint, body);
            if (fault == "stall")
                await Task.Delay(Timeout.Infinite, http.RequestAborted);
            else if (fault == "cut")
                await Send(http.Response, 200, answer, token, sentLength: answer.Length / 2);
            else
                await Send(http.Response, 200, answer, token);
        }
        catch (Refusal refusal)
        {
            await Refuse(http.Response, refusal.Status, refusal.Message);
        }
        catch (DecodingException)
        {
            await Refuse(http.Response, 400, "damaged_request");
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            log($"{endpoint.Method} {endpoint.Path}: {e}");
            http.Response.StatusCode = 500;
        }
    }

    (byte[] Answer, string? Token) Carry(HttpContext http, Endpoint endpoint, byte[] body) => store.Change(() =>
    {
        world.Tick();
        var call = new Call(http, store, world);
        call.Identify(endpoint.Access);

        var request = endpoint.IsRepeatable ? "" : http.Request.Headers["X-Request"].ToString();
        if (request != "" && answers.Find(request) is { } earlier)
            return (earlier, call.Token);

        var message = endpoint.Run(call, body);
        if (endpoint.Access == Access.Player)
            AddChanges(message, call.Player.Save());
        var answer = Encipher(message);
        if (request != "")
            answers.Keep(request, answer);
        return (answer, call.Token);
    });

    static void AddChanges(object message, SuiteUserGetResponse changes) =>
        message.GetType().GetProperty("updateResources", BindingFlags.Public | BindingFlags.Instance)?.SetValue(message, changes);

    static async Task<byte[]> Read(HttpRequest request)
    {
        if (request.ContentLength is not > 0)
            return [];
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return Cipher.DecryptBytes(body.ToArray(), 0) ?? throw new Refusal(400, "damaged_request");
    }

    static byte[] Encipher(object message) => Cipher.Encrypt(Serializer.Serialize(message), 0)!;

    static Task Refuse(HttpResponse response, int status, string code) =>
        Send(response, status, code == "" ? [] : Encipher(new ClientErrorResponse { httpStatus = (uint)status, errorCode = code }), null);

    /// <param name="sentLength">With less than the whole body the connection ends there.</param>
    static async Task Send(HttpResponse response, int status, byte[] body, string? token, int? sentLength = null)
    {
        response.StatusCode = status;
        response.ContentType = "application/octet-stream";
        response.ContentLength = body.Length;
        if (token != null)
            response.Headers["X-Token"] = token;
        await response.Body.WriteAsync(body.AsMemory(..(sentLength ?? body.Length)));
    }
}
