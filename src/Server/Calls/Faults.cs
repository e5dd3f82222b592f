namespace Lanelight.Server.Calls;

/// <summary>Calls that are to fail, each once, in any way that a game must live with.</summary>
sealed class Faults
{
    readonly List<(string Call, string How)> ordered = [];

    /// <param name="call">Method and path of an endpoint, or * for whatever comes next.</param>
    /// <param name="how">A status and, if the game is to be told why, a code; "stall" never answers; "cut" breaks off within the answer.</param>
    public void Add(string call, string how)
    {
        if (how is not ("stall" or "cut") && !int.TryParse(how.Split(' ')[0], out _))
            throw new FormatException($"No call can fail by '{how}'");
        lock (ordered)
            ordered.Add((call, how));
    }

    public string? Take(Endpoint endpoint)
    {
        lock (ordered)
        {
            var next = ordered.FindIndex(order => order.Call == "*" || order.Call == $"{endpoint.Method} {endpoint.Path}");
            if (next < 0)
                return null;
            var how = ordered[next].How;
            ordered.RemoveAt(next);
            return how;
        }
    }
}
