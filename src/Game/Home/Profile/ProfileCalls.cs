/*
 * Holds the calls that check a text for forbidden words and store the player's name or comment.
 * Both stores send a PUT to the same path and differ in their body. Their Store methods then copy
 * the sent value, not one from the answer, into the player's record.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Home;

/// <summary>Fails with status 400 when the text holds a forbidden word.</summary>
public sealed class CheckNgWordAPI(NgWordRequest request) : APICaller<NgWordRequest, EmptyResponse>(Method.POST, request)
{
    protected override string Path => "validation/ngword";
}

/// <summary>Stores the player's name, also in the account file.</summary>
public sealed class PutUserNameAPI(UserNamePutRequest request) : APICaller<UserNamePutRequest, UserNamePutResponse>(Method.PUT, request)
{
    protected override string Path => $"user/{PlayerId}/";

    protected override void Store(UserNamePutResponse answer)
    {
        UserDataManager.Instance.RegistrationInfo?.userName = Request.userName;
        // Without an account only the record in memory changes. OverwriteAccountData takes no
        // argument, so the name is set on the loaded account before it is called.
        if (UserAccountManager.Instance.LoadAccountData() is not { } account)
            return;
        account.userName = Request.userName;
        UserAccountManager.Instance.OverwriteAccountData();
    }
}

/// <summary>Stores the comment of the player's profile.</summary>
public sealed class PutUserIntroductionAPI(UserIntroductionPutRequest request)
    : APICaller<UserIntroductionPutRequest, UserIntroductionPutResponse>(Method.PUT, request)
{
    protected override string Path => $"user/{PlayerId}/";

    /// <summary>
    /// Unlike the name, the comment isn't written to the account file.
    /// </summary>
    protected override void Store(UserIntroductionPutResponse answer) =>
        UserDataManager.Instance.RegistrationInfo?.introduction = Request.introduction;
}
