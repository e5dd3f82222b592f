using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Story;

/// <summary>Spends an episode's costs and unlocks it.</summary>
public sealed class PostSuiteUserEpisodeAPI(uint episodeId)
    : APICaller<UnlockUserEpisodeRequest, SuitePostUserEpisodeResponse>(Method.POST, new())
{
    protected override string Path => $"suite/user/{PlayerId}/episode/{episodeId}";
}

/// <summary>Reports an episode as read; the first reading raises the card's values.</summary>
public sealed class PutSuiteUserEpisodeAPI(uint episodeId)
    : APICaller<ReadUserEpisodeRequest, SuitePutUserEpisodeResponse>(Method.PUT, new())
{
    protected override string Path => $"suite/user/{PlayerId}/episode/{episodeId}";
}
