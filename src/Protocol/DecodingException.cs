namespace Lanelight.Protocol;

/// <summary>The data is no message of the class asked for.</summary>
public sealed class DecodingException(string reason, int position) : Exception
{
    string path = "";

    /// <summary>Says what is wrong, at which byte, and within which messages.</summary>
    public override string Message => $"{reason} (byte {position}{path})";

    public int Position => position;

    /// <summary>Notes a message on the way out; a filter, so always false.</summary>
    internal bool Within(string message)
    {
        path += $" of {message}";
        return false;
    }
}
