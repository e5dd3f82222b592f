namespace Lanelight.Protocol;

/// <summary>A level of a card or of its skill, or a rank with a band, with the experience gathered within it.</summary>
/// <param name="ExpToReach">The experience from the level before to the given one.</param>
public readonly record struct LevelProgress(uint Level, uint Exp, uint Limit, Func<uint, uint> ExpToReach)
{
    public bool IsAtLimit => Level >= Limit;

    /// <summary>The experience that the whole present level takes; zero at the limit.</summary>
    public uint ExpOfLevel => IsAtLimit ? 0 : ExpToReach(Level + 1);

    /// <summary>Where more experience leads; what goes beyond the limit is lost.</summary>
    public LevelProgress Plus(ulong gained)
    {
        var (reached, left) = (this, Exp + gained);
        while (!reached.IsAtLimit && left >= reached.ExpOfLevel)
            (left, reached) = (left - reached.ExpOfLevel, reached.NextLevel());
        return reached with { Exp = reached.IsAtLimit ? 0 : (uint)left };
    }

    /// <summary>The experience from here to where the same card has come.</summary>
    public uint ExpTo(LevelProgress later) =>
        Level < later.Level ? ExpOfLevel - Exp + NextLevel().ExpTo(later) : later.Exp - Exp;

    public LevelProgress NextLevel() => this with { Level = Level + 1, Exp = 0 };
}
