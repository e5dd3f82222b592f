namespace Lanelight.Server.Rooms;

/// <summary>Seats members of the server's own in rooms, and acts for them. It has no clock but the beats of a room's master.</summary>
interface IRoomAttendant
{
    /// <summary>Runs under the service's lock after whatever a person did in a room, leaving included, and may make requests.</summary>
    /// <param name="seconds">By how much the room's clock has moved.</param>
    void Attend(RoomService service, Room room, double seconds);
}
