namespace Lanelight.Frame;

/// <summary>A figure or picture of the stage that has a colour of its own and one that multiplies it.</summary>
public interface ITwoColored
{
    Color BaseColor { get; set; }

    Color MultiplicationColor { get; set; }
}
