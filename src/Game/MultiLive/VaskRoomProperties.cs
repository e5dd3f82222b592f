namespace Lanelight.MultiLive;

/// <summary>What a co-op room says about itself.</summary>
public static class VaskRoomProperties
{
    /// <summary>Rooms of every day, and those of one day of the week.</summary>
    public enum RoomType { Normal, Weekly }
}
