using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// Where things are in a play. The drawings measure it in units of 1334 by 750 from the top left; the play counts in
/// world units from the middle, of which the camera shows half a height of 5.388.
/// </summary>
public static class PlayField
{
    public const float CameraSize = 5.388f;

    /// <summary>World units of one unit of the drawings.</summary>
    public const float Unit = CameraSize / 375;

    const float Middle = 667;

    /// <summary>Where all lanes meet, far away.</summary>
    internal const float FarY = 40;
    const float LineY = 612;
    const float LanePitch = 150;

    public static Vector3 Far => At(Middle, FarY);

    public static Vector3 Line => At(Middle, LineY);

    public static Vector3 Button(int lane) => At(Middle + (lane - 3) * LanePitch, LineY);

    public static Vector3 At(float x, float y) => new((x - Middle) * Unit, (375 - y) * Unit, 0);
}
