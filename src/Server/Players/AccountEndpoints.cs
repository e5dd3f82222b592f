using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Cards;
using Lanelight.Server.Events;
using Lanelight.Server.Gacha;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Players;

/// <summary>A player's account: made, logged in, read, described.</summary>
sealed class AccountEndpoints(World world) : EndpointGroup
{
    const ulong Hour = 60 * 60 * 1000;

    static readonly ulong FirstYear = (ulong)new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();

    /// <summary>By where a game calls from, so that strangers can't fill the disk with new accounts.</summary>
    readonly Quota<string> newAccounts = new(world, 30, Hour);

    public override IEnumerable<Endpoint> Endpoints =>
    [
        Post<UserPostRequest, UserPostResponse>("user", Register) with { Access = Access.Anyone },
        Put<UserAuthRequest, EmptyResponse>("user/{user}/auth", LogIn) with { Access = Access.Account },
        Get("suite/user/{user}", AllTables) with { Changes = true },
        Get("user/{user}", call => call.Player.Tables.user!),
        Put<UserPutRequest, UserPutResponse>("user/{user}", Describe) with { IsIdempotent = true },
        Post<NgWordRequest, EmptyResponse>("validation/ngword", CheckWords),
        Get("user/{user}/practiceticket", call => call.Player.Tables.userPracticeTicketList!),
    ];

    public override IEnumerable<Order> Orders =>
    [
        new("tutorial PLAYER STATE", "puts a player into a state of the tutorial, from start to end; the game hears of it at the title",
            SetTutorial),
    ];

    static void SetTutorial(Call call)
    {
        if (!Enum.TryParse<TutorialState>(call.Text("STATE"), out var state))
            throw new FormatException($"{call.Text("STATE")} is no state of the tutorial");
        var player = call.Find(call.Number("PLAYER"));
        player.SetTutorial(state);
        player.OpenChapters();
    }

    UserPostResponse Register(Call call, UserPostRequest device)
    {
        if (!call.IsFromThisMachine && !newAccounts.Take(call.Network))
            throw new Refusal(429, "too_many_accounts");
        var (player, signature) = call.Register();
        var registration = player.Registration;
        registration.clientVersion = Texts.OfDevice(device.clientVersion);
        player.UseDevice(device.platform, device.deviceModel, device.operatingSystem);
        return new()
        {
            userId = player.Id,
            hash = signature,
            userName = registration.userName,
            clientVersion = device.clientVersion,
            platform = device.platform,
            deviceModel = device.deviceModel,
            operatingSystem = device.operatingSystem,
        };
    }

    static EmptyResponse LogIn(Call call, UserAuthRequest request)
    {
        call.Token = call.Accounts.LogIn(call.Player.Id);
        BringUpToDate(call);
        return new();
    }

    /// <summary>A game that has run on into a new day finds in them all that a log-in would have brought.</summary>
    static SuiteUserGetResponse AllTables(Call call)
    {
        if (call.Player.LoginBonuses.AreOfEarlierDay)
            BringUpToDate(call);
        return call.Player.Tables;
    }

    /// <summary>Does what has come due for the player since they were here last.</summary>
    static void BringUpToDate(Call call)
    {
        ForgetWrongClock(call);
        call.Player.FollowWorld();
        DeckEndpoints.FollowWorld(call);
        EventClosing.Settle(call);
        new DrawLedger(call).Renew();
        call.Player.Presents.HandOutExpired();
        call.Player.LoginBonuses.ListDue();
    }

    /// <summary>
    /// What was stored by a clock that was ahead bars nobody from the draws for newcomers, or from the rooms. A clock that shows a time
    /// before the game's first year has lost its date, and says nothing about what was stored.
    /// </summary>
    static void ForgetWrongClock(Call call)
    {
        if (call.Now < FirstYear)
            return;
        var registration = call.Player.Registration;
        if (registration.tutorialEndedAt > call.Now)
            registration.tutorialEndedAt = call.Now;
        if (call.Player.Tables.userBadPenalty!.badDate > call.Now)
            call.Player.Tables.userBadPenalty = new();
    }

    static EmptyResponse CheckWords(Call call, NgWordRequest request) =>
        ForbiddenWords.AreIn(request.word ?? "") ? throw new Refusal(400, "ng_word") : new();

    /// <summary>
    /// Changes what the game sent of its player. The tutorial's progress is not for the game to say: it only repeats
    /// what it heard at log-in. Giving a name ends the tutorial's opening.
    /// </summary>
    static UserPutResponse Describe(Call call, UserPutRequest request)
    {
        var (player, registration) = (call.Player, call.Player.Registration);
        // A game sends the name along with other changes, also while the player has none yet.
        if (request.userName != registration.userName)
            registration.userName = Texts.Public(Texts.Name(request.userName, GameDefine.USER_NAME_LENGTH)) ?? registration.userName;
        if (!string.IsNullOrEmpty(request.userName))
            player.PassTutorial(TutorialState.start);
        registration.introduction =
            Texts.Public(Texts.Line(request.introduction, GameDefine.USER_INTRODUCTION_LENGTH)) ?? registration.introduction;
        if (request.mainDeck != 0)
            player.Gamedata.mainDeck =
                request.mainDeck <= uint.MaxValue && player.Tables.userDeckMap!.Get((uint)request.mainDeck) is { } deck
                    ? DeckEndpoints.Complete(deck).deckId
                    : throw Refusal.NotFound("deck");
        return new();
    }
}
