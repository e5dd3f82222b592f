using Lanelight.MultiLive.Rooms;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.PlayerKeys;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>What every co-op stage does with the members' snapshots, the party table and the own flags.</summary>
public static class VaskRelayUtil
{
    /// <summary>Without a connection the snapshots stay as they are.</summary>
    public static void UpdateMemberSyncInfo(
        RealTimeNetworkBase networkManager, Dictionary<ulong, VaskSyncMatchingUserInfo> hashMatchingPlayerInfo)
    {
        if (!networkManager.IsConnect)
            return;
        hashMatchingPlayerInfo.Clear();
        foreach (var player in networkManager.Players.Where(player => !networkManager.IsNullPlayerCustomProperty(player)))
            hashMatchingPlayerInfo[player.UserId] = new(player);
    }

    /// <summary>The master writes the party table anew; every member keeps its display index, and one without gets none.</summary>
    public static VaskRoomMember[]? UpdateRoomMemberInfo(RealTimeNetworkBase networkManager)
    {
        var before = networkManager.GetRoomMemberArray() ?? [];
        return WriteParty(networkManager, userId => Array.Find(before, slot => slot.UserId == userId)?.idx);
    }

    public static VaskRoomMember[]? GetPartyMember(RealTimeNetworkBase networkManager) => networkManager.GetRoomMemberArray();

    public static RoomPlayer? GetRelayPlayer(RealTimeNetworkBase networkManager, ulong userId) => networkManager.SearchPlayer(userId);

    /// <summary>Does nothing once the own properties have been cleared.</summary>
    public static void AddMyMultiPlayState(RealTimeNetworkBase networkManager, int state, bool raiseEvent = true)
    {
        if (!networkManager.IsNullPlayerCustomProperty(networkManager.MyPlayer))
            SetMine(networkManager, AddMultiPlayState(networkManager.MyMultiPlayState, state), raiseEvent);
    }

    public static void SubMyMultiPlayState(RealTimeNetworkBase networkManager, int state, bool raiseEvent = true) =>
        SetMine(networkManager, SubMultiPlayState(networkManager.MyMultiPlayState, state), raiseEvent);

    public static void LeaveRoom(RealTimeNetworkBase networkManager)
    {
        networkManager.SetMultiPlayState(MULTIPLAY_STATE_LOBBY);
        networkManager.Client.LeaveRoom();
    }

    /// <summary>
    /// All members hear of a room change afterwards, also when the table is the same: the stages move on by it. However many changes a
    /// member floods the room with, the master tells of them in one push at a time, so that nothing else it says has to wait.
    /// </summary>
    internal static VaskRoomMember[]? WriteParty(RealTimeNetworkBase networkManager, Func<ulong, int?> displayIndexOf)
    {
        if (networkManager.IsNullRoomCustomProperty())
            return null;
        var party = new VaskRoomMember[RealTimeNetworkBase.MAX_PLAYERS];
        Array.Fill(party, new() { lsi = "" });
        foreach (var (slot, player) in networkManager.Players.Take(party.Length).Index())
            if (!networkManager.IsNullPlayerCustomProperty(player) && displayIndexOf(player.UserId) is { } index)
                party[slot] = VaskRoomMember.Of(new(player), index);
        if (networkManager.Players.Count > party.Length)
            Log.Error("<VaskRelayUtil.UpdateRoomMemberInfo> relay player is too much");

        var (json, room) = (MultiPlayUtil.SerializeRoomMemberInfo(party), networkManager.RoomProperties);
        if (!room.IsBeingPushed || room.Text(KEY_MEMBER_INFO_JSON) != json)
        {
            networkManager.SetRoomCustomProperty(KEY_MEMBER_INFO_JSON, json, false);
            networkManager.Client.PushRoomPropertiesOnce();
        }
        return party;
    }

    static void SetMine(RealTimeNetworkBase networkManager, int state, bool raiseEvent) =>
        networkManager.SetPlayerCustomProperty(networkManager.MyPlayer, KEY_MULTI_PLAY_STATE, state, raiseEvent);
}
