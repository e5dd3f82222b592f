/*
 * Takes a real client through account, lobby, room and play, on a local server or another one,
 * with other people's clients driven in the same loop. The constructor leaves the player signed in
 * at the menu; QuickMatch, LeadToTheStage and OpenPlay go on from there in that order, though
 * OpenPlay can also follow the menu directly for a play alone. Waiting goes through Until, which
 * steps the app and the peers until a condition holds. The data folder, server address and scenes
 * are static state, so two of these can't run at once.
 */
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.MultiLive.Rooms;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Server;
using Lanelight.Tutorial;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.Tests;

/// <summary>The regular player on a server with guests, taken through a room into a real play without screens.</summary>
public sealed class CoopRoad : IDisposable
{
    public const string LobbyName = "public_test";

    /// <summary>
    /// Field initializers run before the constructor's body, so this still holds the folder from
    /// before the switch.
    /// </summary>
    readonly string usualFolder = App.DataFolder;

    /// <param name="address">Of another server to play on.</param>
    public CoopRoad(Uri? address = null)
    {
        App.DataFolder = Directory.CreateTempSubdirectory("lanelight-coop-").FullName;
        // Starts even when another address is given; the client then just doesn't talk to it. Its
        // folder lies inside the data folder set above, so that line has to come first.
        Server = LocalServer.Start(
            new(Path.Combine(App.DataFolder, "server"), ServerOptions.BuiltContent) { DemoPlayer = "regular", HasGuests = true });
        (ClientConfig.ServerAddress, ClientConfig.CurrentAppStatus) = (address ?? Server.Address, null);
        App.Begin();
        Scene.Register(SceneNames.RhythmGame, MultiPlayScene.Build);
        Scene.Register(SceneNames.Menu, () => [new SceneObject("Menu", new LobbyManager(), new VaskMatchingManager())]);
        Scene.Add(LastingManagers.Build());
        Scene.Add(new SceneObject("Executor", new VaskAPIExecutor()));
        MasterDataManager.Instance.UseBuiltTables();
        // Each Ask waits for success before the next request is sent: the account, then the
        // sign-in, then the user's data.
        Ask(new PostUserAPI(new()), account => UserAccountManager.Instance.SaveAccountData(account, isAPI: true));
        Ask(new UserAuthAPI(), _ => { });
        Ask(new SuiteUserAPI(), _ => { });
        TutorialManager.Instance.CompleteForce();
        Scene.Load(SceneNames.Menu);
        Until(() => Scene.Name == SceneNames.Menu);
    }

    public LocalServer Server { get; }

    /// <summary>Other people's clients; they hear and beat with every step.</summary>
    public List<RoomClient> Peers { get; } = [];

    /// <summary>Runs before each step; it may hold the step back, to keep real time.</summary>
    public Action? BeforeStep { get; set; }

    public static LobbyManager Lobby => Scene.Find<LobbyManager>()!;

    public static VaskMatchingManager Room => Scene.Find<VaskMatchingManager>()!;

    public static InGameManager Game => Scene.Find<InGameManager>()!;

    /// <summary>
    /// The folder is deleted after the server in it has stopped and while App.DataFolder still
    /// names it; only then does the usual folder come back.
    /// </summary>
    public void Dispose()
    {
        Peers.ForEach(peer => peer.Disconnect());
        App.Begin();
        Server.Dispose();
        Directory.Delete(App.DataFolder, recursive: true);
        App.DataFolder = usualFolder;
    }

    /// <summary>Joins the room of that level, or opens one, and waits there for others.</summary>
    public void QuickMatch(uint level = 1)
    {
        // Both handlers are set before connecting, since later steps call them: the joined lobby
        // leads to a random join, and a failed join to a new room of the same level.
        Lobby.onJoinedLobby = () => Lobby.JoinRoomQuickMatch(RoomType.Normal, level);
        Lobby.onRelayRandomJoinFailed = _ => Lobby.CreateRoom(MatchingMode.RANDOM_MATCH, "", RoomType.Normal, level, "", "");
        Lobby.ConnectRelayLobby(LobbyName);
        Until(() => Lobby.IsConnectRoom);
        Room.SetMultiPlayState(MULTIPLAY_STATE_MATCHING);
    }

    /// <summary>As the master, from the end of matching until everybody has loaded.</summary>
    public void LeadToTheStage(uint song)
    {
        Room.UpdateRoomMemberInfo([.. Room.Players.Select(player => player.UserId)]);
        Room.SetRoomCustomProperty(RoomKeys.KEY_THEME_MUSIC_ID, $"{song}", true);
        // Shifting left doubles the flag and so walks through the states in between. The peers
        // have to reach each state too while Until steps them, or it times out.
        for (var flag = MULTIPLAY_STATE_MATCHING_FINISHED; flag <= MULTIPLAY_STATE_DONWLOAD_COMPLETE; flag <<= 1)
        {
            VaskRelayUtil.AddMyMultiPlayState(Room, flag);
            Until(() => Room.CheckAllMemberSameState(flag, 0));
        }
    }

    /// <summary>Loads the play: together with the room's party if there is one, else alone.</summary>
    public void OpenPlay(uint song, DifficultyType difficulty)
    {
        // Room is looked up in the current scene, so this has to run before the load, even for a
        // play alone, where the list is just empty.
        var members = (Room.GetRoomMemberArray() ?? []).Where(slot => !slot.IsEmpty).ToDictionary(slot => slot.uid, RecordOf);
        var file = new MatchingDataFile();
        file.SetMatchingData("room", members);
        file.WriteMatchingData();
        RhythmGameStartData.Instance.Choose(MasterMusicUtil.GetMusicData(song)!, difficulty);
        RhythmGameStartData.Instance.PlayMode = members.Count > 0 ? RhythmGamePlayMode.Multi : RhythmGamePlayMode.Single;
        DeckUtility.SetupRhythmGameDeckUserSituation(null);
        Scene.Load(SceneNames.RhythmGame);
        Until(() => Scene.Name == SceneNames.RhythmGame);
    }

    /// <summary>
    /// Steps on rather than sleeps, so the peers keep beating. More than 200 seconds run into
    /// Until's own limit and throw.
    /// </summary>
    public void Pass(double seconds)
    {
        var end = Time.RealTime + seconds;
        Until(() => Time.RealTime >= end);
    }

    /// <summary>
    /// Checks the condition first, so one that already holds costs no step. A round then serves the
    /// peers, lets background work finish, calls BeforeStep and steps the app before it checks
    /// again. Past the limit, in seconds of real time, it throws instead of hanging the tests.
    /// </summary>
    public void Until(Func<bool> condition, double atMost = 200)
    {
        for (var end = Time.RealTime + atMost; !condition(); App.Step())
        {
            if (Time.RealTime > end)
                throw new TimeoutException("It never happened");
            foreach (var peer in Peers)
            {
                peer.Dispatch();
                peer.Advance(Time.Delta);
            }
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
            BeforeStep?.Invoke();
        }
    }

    static LocalMatchingDataMember RecordOf(VaskRoomMember slot)
    {
        var member = new VaskSyncMatchingUserInfo(Room.SearchPlayer(slot.UserId)!);
        return new()
        {
            userId = slot.UserId,
            userName = member.userName,
            displayIndex = (uint)slot.idx,
            leaderSituationId = member.Leader.situationId,
            leaderIllustStatus = member.Party.lis,
            sdResourceName = member.sdResourceName,
        };
    }

    /// <summary>
    /// Only success sets isDone, so a request that ends otherwise keeps the loop going until Until
    /// times out.
    /// </summary>
    void Ask<A, B>(APICaller<A, B> caller, Action<B> take)
    {
        var isDone = false;
        VaskAPIExecutor.Instance.Execute(caller, request => isDone = request.CurrentState == APIState.SuccessComplete);
        caller.AddCallback(request => take(request.Response!));
        Until(() => isDone);
    }
}
