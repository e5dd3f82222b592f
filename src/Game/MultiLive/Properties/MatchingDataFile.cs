using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The local record of a room and its members, by which a live is shown and reported also when the connection has gone.</summary>
public sealed class MatchingDataFile
{
    MatchingData matchingData = new();

    public void SetMatchingData(MatchingData data) => matchingData = data;

    public void SetMatchingData(string roomName, IDictionary<string, LocalMatchingDataMember> memberDataMap) =>
        (matchingData.roomId, matchingData.members) = (roomName, new(memberDataMap));

    public void WriteMatchingData() => PersistentDataUtility.SaveMultiPlayMatchingData(matchingData);

    /// <summary>Null when none is saved.</summary>
    public static MatchingData? ReadMatchingData() => PersistentDataUtility.LoadMultiPlayMatchingData();

    /// <summary>Writes nothing when no record is saved.</summary>
    public static void UpdateLiveSequenceCount(uint count)
    {
        if (ReadMatchingData() is not { } saved)
            return;
        saved.liveSequenceCount = count;
        PersistentDataUtility.SaveMultiPlayMatchingData(saved);
    }

    public static void DeleteFile() => PersistentDataUtility.DeleteMultiPlayMatchingData();
}

/// <summary>A developer's button that skips ahead on the co-op road.</summary>
public sealed class MatchingDebug : Component
{
    public required VaskUIButton NextButton { get; init; }

    public void Init(Action? onClickNextCallback) => NextButton.OnClickEvent = onClickNextCallback;
}
