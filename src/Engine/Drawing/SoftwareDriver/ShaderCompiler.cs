using System.Globalization;

namespace Lanelight.Engine;

/// <summary>
/// The compiler that a driver without a graphics card brings for its shaders: 50 MB of code, used for the first pictures and then
/// hardly ever.
/// </summary>
static unsafe class ShaderCompiler
{
    /// <summary>
    /// Takes its code out of this process. The system still has the file in its cache, unless it needs the room, so that the next
    /// shader costs some page faults more. Nothing is lost, since nobody writes to that code.
    /// </summary>
    public static void PutAway()
    {
        if (!NativeHeap.HoldsTextures)
            return;
        foreach (var line in File.ReadLines("/proc/self/maps"))
            if (line.Contains(" r-xp ") && line.Contains("/libLLVM"))
                PutAway(line.AsSpan(0, line.IndexOf(' ')));
    }

    static void PutAway(ReadOnlySpan<char> range)
    {
        var middle = range.IndexOf('-');
        var (first, end) = (Address(range[..middle]), Address(range[(middle + 1)..]));
        FreshPages.Empty((void*)first, (int)(end - first));
    }

    static nint Address(ReadOnlySpan<char> digits) => nint.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
}
