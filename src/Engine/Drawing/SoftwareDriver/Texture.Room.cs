namespace Lanelight.Engine;

/// <summary>The memory that a driver without a graphics card takes from this process for a texture. With one, there is none.</summary>
partial class Texture
{
    /// <summary>From <see cref="PrepareUpload"/> until the texture is created.</summary>
    NativeHeap.Reservation? room;

    /// <summary>What the driver allocates: whole cache lines in each row and whole blocks of rows.</summary>
    long DriverBytes => 4L * ((Width + 15) & ~15) * ((Height + 3) & ~3);

    bool AwaitsRoom => room is { Fetching.IsCompleted: false };

    void PrepareRoom() => room ??= NativeHeap.Reserve(DriverBytes);

    nint CreateInRoom(IGraphics graphics)
    {
        var made = room?.SpendOn(Make) ?? Make();
        room = null;
        return made;

        nint Make() => graphics.CreateTexture(Width, Height, isTarget);
    }

    /// <summary>Call it when the driver has let go of the texture.</summary>
    void LeaveRoom()
    {
        room?.Dispose();
        if (handle != 0 || room != null)
            NativeHeap.NoteUnloaded(DriverBytes);
        room = null;
    }
}
