using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Gives the player's account an id, with which another device can take it over.</summary>
public sealed class PostTakeOverSettingAPI(UserInherit request) : APICaller<UserInherit, UserInherit>(APICoreParam.Method.POST, request)
{
    protected override string Path => $"user/{PlayerId}/inherit";
}

/// <summary>Asks for the account's take-over id; fails with status 404 while it has none.</summary>
public sealed class GetTakeOverSettingAPI() : APICaller<EmptyRequest, UserInherit>(APICoreParam.Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/inherit";
}

/// <summary>Gives that id a new password.</summary>
public sealed class PutTakeOverSettingAPI(UserInherit request) : APICaller<UserInherit, UserInherit>(APICoreParam.Method.PUT, request)
{
    protected override string Path => $"user/{PlayerId}/inherit/{Request.inheritId}";
}

/// <summary>Asks whose account a take-over id and its password belong to.</summary>
public sealed class VerifyTakeOverAPI(UserInherit request) : APICaller<UserInherit, InheritResponse>(APICoreParam.Method.POST, request)
{
    protected override string Path => $"inherit/{Request.inheritId}";
}

/// <summary>Moves that account to this device.</summary>
public sealed class ExecuteTakeOverAPI(InheritRequest request)
    : APICaller<InheritRequest, InheritResponse>(APICoreParam.Method.PUT, request)
{
    protected override string Path => $"inherit/{Request.inheritId}";

    protected override void Store(InheritResponse answer) => UserAccountManager.Instance.TakeOverUser(answer);
}
