using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>
/// Keeps two drives' clocks together: every tenth of a game second each writes the other a line and waits for the other's. However
/// the machine treats them, neither can use up its patience while the other stands still.
/// </summary>
sealed class Lockstep(TextReader from, TextWriter to)
{
    const int StepsBetween = Time.StepsPerSecond / 10;

    int steps;

    /// <summary>A line for the other program, which goes out with the next meeting.</summary>
    public string Outgoing { private get; set; } = "";

    /// <summary>What the other program has said, until the reader empties it.</summary>
    public string Incoming { get; set; } = "";

    /// <summary>Whether the other program has ended.</summary>
    public bool IsAlone { get; private set; }

    public void Step()
    {
        if (IsAlone || ++steps % StepsBetween != 0)
            return;
        var heard = Meet();
        (IsAlone, Outgoing) = (heard == null, "");
        if (heard is { Length: > 0 })
            Incoming = heard;
    }

    string? Meet()
    {
        try
        {
            to.WriteLine(Outgoing);
            to.Flush();
            return from.ReadLine();
        }
        catch (IOException)
        {
            return null;
        }
    }
}
