namespace Lanelight.Server.Calls;

/// <summary>Requests that are to fail, each once, in any way that a game must live with.</summary>
sealed class Faults
{
    readonly List<(string Method, string Path, Fault Fault)> ordered = [];

    /// <param name="path">Of an endpoint or a route, with its placeholders; * stands for any path, and for any method.</param>
    /// <param name="how">A status, with a code if the game is to be told why; "stall" never answers; "cut" breaks off halfway.</param>
    public void Add(string method, string path, string how)
    {
        var fault = how.Split(' ') switch
        {
            ["stall"] => new Fault { Stalls = true },
            ["cut"] => new Fault { Cuts = true },
            [var status, .. var code] when int.TryParse(status, out var number) =>
                new Fault { Refusal = new(number, code.FirstOrDefault("")) },
            _ => throw new FormatException($"No call can fail by '{how}'"),
        };
        lock (ordered)
            ordered.Add((method, path, fault));
    }

    /// <summary>What is to become of this request; mostly, nothing special.</summary>
    /// <param name="anyPath">What an order calls any path of this kind.</param>
    public Fault Take(string method, string path, string anyPath = "*")
    {
        lock (ordered)
        {
            var next = ordered.FindIndex(order =>
                (order.Method == "*" || order.Method == method) && (order.Path == anyPath || order.Path == path));
            if (next < 0)
                return Fault.None;
            var fault = ordered[next].Fault;
            ordered.RemoveAt(next);
            return fault;
        }
    }
}

/// <summary>How one request fails.</summary>
sealed record Fault
{
    public static readonly Fault None = new();

    public Refusal? Refusal { get; init; }

    public bool Stalls { get; init; }

    public bool Cuts { get; init; }

    /// <summary>Answers with the body, as far as the fault lets it through.</summary>
    public async Task Send(HttpContext http, ReadOnlyMemory<byte> body)
    {
        if (Refusal != null)
        {
            http.Response.StatusCode = Refusal.Status;
            return;
        }
        if (Stalls)
            await Task.Delay(Timeout.Infinite, http.RequestAborted);
        http.Response.ContentType ??= "application/octet-stream";
        http.Response.ContentLength = body.Length;
        await http.Response.Body.WriteAsync(Cuts ? body[..(body.Length / 2)] : body);
    }
}
