using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Tells the server that a live begins. The play may start only when this has succeeded.</summary>
public sealed class UserMusicPreProcessAPI(uint musicId, UserMusicPreProcessRequest request)
    : APICaller<UserMusicPreProcessRequest, EmptyResponse>(APICoreParam.Method.POST, request)
{
    protected override string Path => $"user/{PlayerId}/music/{musicId}";

    /// <summary>The request for the play in <see cref="RhythmGameStartData"/>, into which it also writes the open story event.</summary>
    /// <param name="roomId">Only for a co-op play.</param>
    public static UserMusicPreProcessAPI ForComingPlay(string liveType = "free_live", string? roomId = null)
    {
        var start = RhythmGameStartData.Instance;
        var open = EventUtility.GetEvent(MasterEvent.EventType.story, EventUtility.EventState.Open);
        start.StoryEventId = open?.eventId ?? 0;
        return new(start.MusicId, new()
        {
            liveType = liveType,
            eventId = start.StoryEventId,
            liveBoostUseCount = PersistentDataUtility.LoadInAppCacheData()?.liveBoostUseCount ?? 0,
            roomId = roomId,
        });
    }
}
