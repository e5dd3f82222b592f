using System.Numerics;

namespace Lanelight.Engine;

/// <summary>What a key's finger does when the key comes up.</summary>
public enum KeyRelease
{
    Lift,

    /// <summary>Flicks back for a step, then lifts.</summary>
    Flick,

    /// <summary>Stays down for a short while, so that the next key can take it over.</summary>
    Linger,
}

/// <summary>What the keys ask the play at each press and release.</summary>
public interface IKeyGuide
{
    Vector2 ButtonOnScreen(int lane);

    /// <summary>The finger that this lane's key moves, because its slide comes this way; -1 for a new finger.</summary>
    int FingerFor(int lane);

    KeyRelease ReleaseOf(int fingerId, int lane);
}

/// <summary>
/// Plays the seven lanes with the keys S D F Space J K L, or with those that have their places on another layout. Each key is a finger
/// on its lane: it comes down on the button and flicks up in the next step. A slide's finger goes from key to key, whether their
/// strokes overlap or leave a gap.
/// </summary>
public static class LaneKeys
{
    /// <summary>How far a key's finger flicks, as a share of half the view's width.</summary>
    const float FlickShare = 0.06f;
    const int LingerSteps = 8;

    static readonly Key[] Lanes = [Key.S, Key.D, Key.F, Key.Space, Key.J, Key.K, Key.L];
    static readonly List<KeyFinger> Fingers = new(2 * Lanes.Length);

    /// <summary>One bit for each lane.</summary>
    static int down, wentDown;
    static IKeyGuide? guide;
    static long lastSource = Input.Mouse;

    /// <summary>Whether one of the seven keys was pressed in this step; also while they are turned off.</summary>
    public static bool WentDown => wentDown != 0;

    public static Key KeyOf(int lane) => Lanes[lane];

    /// <summary>What the player's own keyboard has at the place. Where the font lacks that, the Latin letter beside it.</summary>
    public static string NameOf(int lane, Font font) =>
        Clipboard.Services?.NameOfLaneKey(lane) is { Length: > 0 } name && font.Has(name) ? name : $"{Lanes[lane]}";

    public static void TurnOn(IKeyGuide guide) => LaneKeys.guide = guide;

    /// <summary>Turns the keys off and lifts their fingers.</summary>
    public static void TurnOff()
    {
        foreach (var finger in Fingers)
            Input.Lift(finger.Source);
        Fingers.Clear();
        guide = null;
    }

    /// <summary>Lifts the lingering fingers that no key has taken over in time.</summary>
    internal static void BeginStep()
    {
        wentDown = 0;
        for (var i = Fingers.Count - 1; i >= 0; i--)
        {
            if (Fingers[i].StepsLeft == 0)
                Lift(i);
            else
                Fingers[i] = Fingers[i] with { StepsLeft = Fingers[i].StepsLeft - 1 };
        }
    }

    internal static int LaneOf(Key key) => Array.IndexOf(Lanes, key);

    internal static void Take(int lane, bool isDown)
    {
        // A held key repeats.
        if (lane < 0 || (down & 1 << lane) != 0 == isDown)
            return;
        down ^= 1 << lane;
        if (isDown)
            wentDown |= 1 << lane;
        if (guide == null)
            return;
        if (isDown)
            Press(lane, guide);
        else
            Release(lane, guide);
    }

    internal static void Reset()
    {
        Fingers.Clear();
        (guide, down, wentDown) = (null, 0, 0);
    }

    static void Press(int lane, IKeyGuide guide)
    {
        var button = guide.ButtonOnScreen(lane);
        var source = TakeOver(guide.FingerFor(lane)) ?? Touch(button);
        Fingers.Add(new KeyFinger(source, lane));
        Input.Flick(source, button + new Vector2(0, Display.Width / 2 * FlickShare));
    }

    /// <summary>Takes a finger from the key that has it; none for a finger on the glass, which finds its own way.</summary>
    static long? TakeOver(int fingerId)
    {
        for (var i = 0; fingerId >= 0 && i < Fingers.Count; i++)
        {
            var source = Fingers[i].Source;
            if (Touches.FingerOf(source) != fingerId)
                continue;
            Fingers.RemoveAt(i);
            return source;
        }
        return null;
    }

    static long Touch(Vector2 button)
    {
        Input.PressExactly(++lastSource, button);
        return lastSource;
    }

    static void Release(int lane, IKeyGuide guide)
    {
        var index = IndexOfHeld(lane);
        if (index < 0)
            return;
        var finger = Fingers[index];
        var release = guide.ReleaseOf(Touches.FingerOf(finger.Source), lane);
        if (release == KeyRelease.Linger)
        {
            Fingers[index] = finger with { StepsLeft = LingerSteps };
            return;
        }
        if (release == KeyRelease.Flick)
            Input.Flick(finger.Source, guide.ButtonOnScreen(lane));
        Lift(index);
    }

    static void Lift(int index)
    {
        Input.Lift(Fingers[index].Source);
        Fingers.RemoveAt(index);
    }

    static int IndexOfHeld(int lane)
    {
        for (var i = 0; i < Fingers.Count; i++)
            if (Fingers[i].Lane == lane && Fingers[i].StepsLeft == null)
                return i;
        return -1;
    }

    /// <summary>The steps left are those of a lingering finger; none while its key is down.</summary>
    readonly record struct KeyFinger(long Source, int Lane, int? StepsLeft = null);
}
