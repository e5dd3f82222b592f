/*
 * Posts an empty request to the song's continue path under the player's account, and hands the
 * returned game data to UserDataManager.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Pays for going on with a song.</summary>
public sealed class PostUserMusicContinueAPI(uint musicId) : APICaller<EmptyRequest, UserGamedata>(APICoreParam.Method.POST, new())
{
    protected override string Path => $"user/{AccountId}/music/{musicId}/continue";

    protected override void Store(UserGamedata answer) => UserDataManager.Instance.UpdateGamedata(answer);
}
