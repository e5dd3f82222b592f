using Lanelight.Client;

namespace Lanelight.MultiLive.Rooms;

/// <summary>Keeps the game's <see cref="RoomClient"/> across scenes, and dispatches its events once a frame.</summary>
public sealed class RoomNetwork : SingletonComponent<RoomNetwork>
{
    public RoomClient Client { get; } = new();

    /// <summary>Connects to the game's server as the player who is logged in.</summary>
    public void Connect(string version) => Client.Connect(ClientConfig.ServerAddress, version, APIManager.CallerHeaders().ToDictionary());

    protected override void OnUpdate()
    {
        Client.Dispatch();
        Client.Advance(Time.UnscaledDelta);
    }

    protected override void OnEnable() => Scene.Loaded += LeaveAtTitle;

    protected override void OnDisable() => Scene.Loaded -= LeaveAtTitle;

    protected override void OnDestroy() => Client.Disconnect();

    /// <summary>A failed request can send a player to the title from any screen; the others must not wait for them.</summary>
    void LeaveAtTitle()
    {
        if (Scene.Name == SceneNames.Title)
            Client.Disconnect();
    }
}
