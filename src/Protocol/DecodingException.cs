namespace Lanelight.Protocol;

/// <summary>The data is no message of the class asked for.</summary>
public sealed class DecodingException(string reason, int position)
    : Exception($"Byte {position}: {reason}.")
{
    public int Position => position;
}
