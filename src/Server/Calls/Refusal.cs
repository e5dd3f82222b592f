namespace Lanelight.Server.Calls;

/// <summary>Ends a call: nothing of it has happened, and the game is told why.</summary>
sealed class Refusal(int status, string code) : Exception(code)
{
    public int Status => status;

    public static Refusal NotFound(string what) => new(404, $"{what}_not_found");
}
