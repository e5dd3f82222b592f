using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Client;

/// <summary>How a device comes to its account: a new one, the one that it has, or one from another device.</summary>
partial class UserAccountManager
{
    /// <summary>The answer is the new account as <see cref="SaveAccountData"/> takes it.</summary>
    public void RegisterUserAccount(OnAPIEventHandler<UserPostRequest, byte[]> callback, Action cancelCallback)
    {
        var device = DeviceUtility.Device;
        var request = new UserPostRequest
        {
            clientVersion = ClientConfig.ClientVersion,
            platform = device.os,
            deviceModel = device.model,
            operatingSystem = device.osVersion,
        };
        VaskAPIExecutor.Instance.Execute(new PostUserAPI(request), callback, cancelCallback);
    }

    /// <summary>The server may not know the account any more; what to do then is up to the caller.</summary>
    public void LoginUser(OnAPIEventHandler<UserAuthRequest, EmptyResponse> callback, Action cancelCallback)
    {
        var request = VaskAPIExecutor.Instance.Execute(new UserAuthAPI(), callback, cancelCallback);
        request.ErrorHandlingMessageChange = (_, _) => IsRefused(request)
            ? new APIErrorHandleActionAssign("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay)
            : null;
    }

    /// <summary>Whether the server has no place for the account of a log-in, as against one that failed on the way.</summary>
    public static bool IsRefused(APICoreParam logIn) =>
        logIn.HttpInfo.ResultInfo.StatusCode is 403 or ClientErrorResponse.STATUS_SAVED_DATA_DAMAGED;

    /// <summary>Asks whose account an id and a password belong to.</summary>
    public void VerifyTakeOverUserAPI(string takeOverId, string password, OnAPIEventHandler<UserInherit, InheritResponse> callback)
    {
        var request = VaskAPIExecutor.Instance.Execute(new VerifyTakeOverAPI(new() { inheritId = takeOverId, password = password }),
            callback, errorDialogType: AfterErrorDetectionType.Ok);
        request.ErrorHandlingMessageChange = static (http, _) => http.ResultInfo.StatusCode switch
        {
            400 or 404 => new(Word("dialog_takeOver_errorNotFound"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay),
            429 => new(Word("dialog_takeOver_errorTooManyTries"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay),
            _ => null,
        };
    }

    /// <summary>Moves that account to this device.</summary>
    public void ExecuteTakeOverUserAPI(string takeOverId, string password, OnAPIEventHandler<InheritRequest, InheritResponse> callback)
    {
        var device = DeviceUtility.Device;
        var request = new InheritRequest
        {
            inheritId = takeOverId,
            password = password,
            deviceModel = device.model,
            platform = device.os,
            operatingSystem = device.osVersion,
            udid = CreateUserUdid(),
        };
        VaskAPIExecutor.Instance.Execute(new ExecuteTakeOverAPI(request), callback);
    }

    /// <summary>From now on this is the account of this device. When it can't be written, see <see cref="HasUnsavedAccount"/>.</summary>
    public void TakeOverUser(InheritResponse response)
    {
        var device = DeviceUtility.Device;
        KeepCopyOfAccountFile();
        SaveAccountData(serializer.Serialize(new UserPostResponse
        {
            userId = response.userId,
            hash = response.hash,
            userName = response.userName,
            clientVersion = ClientConfig.ClientVersion,
            platform = device.os,
            deviceModel = device.model,
            operatingSystem = device.osVersion,
        }), isAPI: false);
    }
}

/// <summary>Asks for a new account, which comes as the device keeps it.</summary>
public sealed class PostUserAPI(UserPostRequest request) : APICaller<UserPostRequest, byte[]>(Method.POST, request)
{
    protected override string Path => "user/";

    public override string Execute(OnAPIEventHandler<UserPostRequest, byte[]>? onCallBackResponse)
    {
        Request.udid = UserAccountManager.Instance.CreateUserUdid();
        return base.Execute(onCallBackResponse);
    }
}

/// <summary>Logs the device's account in.</summary>
public sealed class UserAuthAPI() : APICaller<UserAuthRequest, EmptyResponse>(Method.PUT, new())
{
    protected override string Path => $"user/{AccountId}/auth";

    public override string Execute(OnAPIEventHandler<UserAuthRequest, EmptyResponse>? onCallBackResponse)
    {
        Request.userId = AccountId;
        Request.deviceModel = UserAccountManager.Instance.LoadAccountData()?.deviceModel;
        Request.udid = UserAccountManager.Instance.CreateUserUdid();
        return base.Execute(onCallBackResponse);
    }
}
