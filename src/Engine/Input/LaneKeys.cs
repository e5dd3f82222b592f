using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// Plays the seven lanes with S D F Space J K L. Each key is a finger on its lane: it comes down on the button, flicks
/// up in the next step, and flicks back before it lifts, so that every kind of note can be played with keys.
/// </summary>
public static class LaneKeys
{
    /// <summary>How far a key's finger flicks, as a share of half the view's width.</summary>
    const float FlickShare = 0.06f;
    const long None = 0;

    static readonly Key[] Lanes = [Key.S, Key.D, Key.F, Key.Space, Key.J, Key.K, Key.L];

    /// <summary>For each lane the source of the finger that its key holds.</summary>
    static readonly long[] Held = new long[Lanes.Length];

    /// <summary>For each lane where the slide under its finger goes next; -1 for nowhere.</summary>
    static readonly int[] NextLanes = new int[Lanes.Length];

    static Func<int, Vector2>? buttonOnScreen;
    static long lastSource = Input.Mouse;

    /// <summary>Turns the keys on. The play tells where a lane's button is on the screen; it is asked at each press.</summary>
    public static void TurnOn(Func<int, Vector2> buttonOnScreen) => LaneKeys.buttonOnScreen = buttonOnScreen;

    /// <summary>Turns the keys off and lifts their fingers.</summary>
    public static void TurnOff()
    {
        foreach (var source in Held)
            if (source != None)
                Input.Lift(source);
        Reset();
    }

    /// <summary>
    /// Tells to which lane the slide that a finger holds goes next. Pressing that lane's key moves the finger there,
    /// and from then on that key holds it. Fingers on the glass find their own way.
    /// </summary>
    public static void LeadSlide(int fingerId, int nextLane)
    {
        for (var lane = 0; lane < Held.Length; lane++)
            if (Held[lane] != None && Touches.FingerOf(Held[lane]) == fingerId)
                NextLanes[lane] = nextLane;
    }

    internal static void Take(Key key, bool isDown)
    {
        var lane = Array.IndexOf(Lanes, key);
        if (lane < 0 || buttonOnScreen == null)
            return;
        if (isDown)
            Press(lane, buttonOnScreen(lane));
        else
            Release(lane, buttonOnScreen(lane));
    }

    internal static void Reset()
    {
        Array.Clear(Held);
        buttonOnScreen = null;
    }

    static Vector2 Up => new(0, Display.Width / 2 * FlickShare);

    static void Press(int lane, Vector2 button)
    {
        var from = SlideTo(lane);
        if (from >= 0)
        {
            (Held[lane], Held[from]) = (Held[from], None);
        }
        else
        {
            Held[lane] = ++lastSource;
            Input.Press(Held[lane], button);
        }
        NextLanes[lane] = -1;
        Input.Flick(Held[lane], button + Up);
    }

    static void Release(int lane, Vector2 button)
    {
        if (Held[lane] == None)
            return;
        Input.Flick(Held[lane], button);
        Input.Lift(Held[lane]);
        Held[lane] = None;
    }

    /// <summary>The lane whose finger holds a slide that goes to this lane; -1 for none.</summary>
    static int SlideTo(int lane)
    {
        for (var from = 0; from < Held.Length; from++)
            if (from != lane && Held[from] != None && NextLanes[from] == lane)
                return from;
        return -1;
    }
}
