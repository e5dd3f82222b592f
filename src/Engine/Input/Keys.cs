namespace Lanelight.Engine;

/// <summary>The keys that the game knows; the window leaves out all others.</summary>
public enum Key
{
    Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, Shift, Control,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
}

public static class Keys
{
    static ulong down;
    static ulong wentDown;

    public static bool IsDown(Key key) => (down & Bit(key)) != 0;

    /// <summary>Whether the key was pressed in this step.</summary>
    public static bool WentDown(Key key) => (wentDown & Bit(key)) != 0;

    internal static void BeginStep() => wentDown = 0;

    internal static void Take(Key key, bool isDown)
    {
        if (IsDown(key) == isDown)
            return;
        down ^= Bit(key);
        if (isDown)
            wentDown |= Bit(key);
    }

    /// <summary>Marks a key press of this step as used, so that whoever asks next doesn't see it.</summary>
    internal static void Use(Key key) => wentDown &= ~Bit(key);

    internal static void Reset() => (down, wentDown) = (0, 0);

    static ulong Bit(Key key) => 1UL << (int)key;
}

/// <summary>Enter and Space, which lead on. Everybody who can go on asks them; the first who does so takes the press.</summary>
public static class MainKey
{
    static readonly ClickSeries Presses = new();

    /// <summary>Whether one of them went down in this step and nobody has taken the press.</summary>
    public static bool WentDown => Keys.WentDown(Key.Enter) || Keys.WentDown(Key.Space);

    /// <summary>Whether a press would only belong to a series of quick ones, which was meant for what has been there before.</summary>
    public static bool IsTooSoonFor(SceneObject target) => Presses.IsTooSoonFor(target);

    /// <param name="target">What the press was for; none when it met nothing.</param>
    public static void Use(SceneObject? target)
    {
        Presses.Add(target);
        Keys.Use(Key.Enter);
        Keys.Use(Key.Space);
    }

    internal static void Reset() => Presses.End();
}

/// <summary>The Escape key. Everybody who can go back asks it; the first who does so takes the press.</summary>
public static class BackKey
{
    /// <summary>Whether it went down in this step and nobody has taken the press.</summary>
    public static bool WentDown => Keys.WentDown(Key.Escape);

    public static void Use() => Keys.Use(Key.Escape);
}
