using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Story;

/// <summary>A request without a body whose outcome can be polled, as routines do.</summary>
public abstract class StoryAPI<TAnswer>(Method method) : APICaller<EmptyRequest, TAnswer>(method, new())
{
    public bool IsDone { get; private set; }

    public bool IsSuccess { get; private set; }

    public override string Execute(OnAPIEventHandler<EmptyRequest, TAnswer>? onCallBackResponse)
    {
        (IsDone, IsSuccess) = (false, false);
        return base.Execute(onCallBackResponse);
    }

    protected override void onCallBack(APICore<EmptyRequest, TAnswer> apiCore)
    {
        (IsDone, IsSuccess) = (true, apiCore.Succeeded(out _));
        base.onCallBack(apiCore);
    }
}

/// <summary>Reports a chapter of the main story as read.</summary>
public sealed class PostUserMainStoryAPI(uint mainStoryId) : StoryAPI<SuiteUserMainStoryResponse>(Method.POST)
{
    protected override string Path => $"suite/user/{PlayerId}/mainstory/{mainStoryId}";
}

/// <summary>Reports a chapter of a band's story as read.</summary>
public sealed class PostSuiteUserBandStoryAPI(uint bandId, uint bandStoryId) : StoryAPI<SuiteUserBandStoryResponse>(Method.POST)
{
    protected override string Path => $"suite/user/{PlayerId}/bandstory/{bandId}/id/{bandStoryId}";
}

/// <summary>Reports a chapter of an event as read. The answer brings none of the player's tables.</summary>
public sealed class PostUserEventStoryAPI(uint eventId, uint seq) : StoryAPI<UserStoryEventReadStoryResponse>(Method.POST)
{
    protected override string Path => $"user/{PlayerId}/event/{eventId}/story/readstory/{seq}";
}

public sealed class UserStoryAPI() : StoryAPI<UserStoryList>(Method.GET)
{
    protected override string Path => $"user/{PlayerId}/story/main";
}

public sealed class UserBandStoryAPI(uint bandId) : StoryAPI<UserBandStoryList>(Method.GET)
{
    protected override string Path => $"user/{PlayerId}/bandstory/{bandId}";
}

public sealed class GetUserEventStoryAPI(uint eventId) : StoryAPI<UserStoryEventStoryList>(Method.GET)
{
    protected override string Path => $"user/{PlayerId}/event/{eventId}/story/storylist";
}
