using System.Collections;
using Lanelight.Play;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>Where a co-op play differs from a solo one: who is on the stage, the common start, a lost connection, the end.</summary>
public sealed class MultiPlayFlow : PlayPart, IPlayRoom
{
    AbstractDialog? disconnectedDialog;
    bool isCleared;

    public required RhythmGameNetworkManager Network { get; init; }
    public required SituationSkillNetworkManager Skills { get; init; }
    public required MultiPlayInGameNetworkManager Sync { get; init; }

    public IReadOnlyList<StageMember> Members { get; private set; } = [];

    public bool IsMaster => Network.IsMaster;

    public int PlayedSkillNote { get => Skills.PlayedSkillNote; set => Skills.PlayedSkillNote = value; }

    public bool IsSkillFailed { get => Skills.IsSkillFailed; set => Skills.IsSkillFailed = value; }

    bool isDisconnectedRealtime => Network.IsNullRoomCustomProperty() || Network.IsNullPlayerCustomProperty(Network.MyPlayer);

    public bool HasBegun(StageMember member) => Network.UserInfoDictionary.ContainsKey(member.UserId);

    public int GetMyDisplayIndex() => Network.GetMyDisplayIndex();

    public override IEnumerator WaitBeforeMusic() => waitReadyMusicStartForMultiPlay();

    /// <summary>A play without its room stands still, while the music goes on.</summary>
    public override void ExecUpdate(float deltaTime)
    {
        if (disconnectedDialog != null)
            InGameManager_.ChangeGameState(GameState.PauseNone);
    }

    public override void OutroAnimation()
    {
        isCleared = true;
        Sync.UploadRoomResult();
    }

    /// <summary>The room's events wait for the result screen.</summary>
    public override void OnExit()
    {
        if (isCleared)
        {
            Network.Client.IsPaused = true;
            return;
        }
        Network.DisconnectRelay(true);
        MatchingDataFile.DeleteFile();
    }

    protected override void OnWake()
    {
        Network.onErrorDisconected = _ => showDisconnectedErrorDialog();
        Network.onMasterClientSwitched = _ => Sync.StartSendAllUserInfoCoroutine();
        Members = Network.GetStageMembers();
        if (!isDisconnectedRealtime)
            setupWithPlayMode();
    }

    /// <summary>The connection may have ended between the scenes, when nobody listened.</summary>
    protected override void OnStart()
    {
        if (isDisconnectedRealtime)
            showDisconnectedErrorDialog();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused || isCleared)
            return;
        Network.DisconnectRelay(false);
        showDisconnectedErrorDialog();
        InGameManager_.ButtonManager_.PauseButton?.Pause();
    }

    /// <summary>The gauge and the ranks go by the room's level.</summary>
    void setupWithPlayMode()
    {
        var (start, room) = (RhythmGameStartData.Instance, Network.RoomProperties);
        start.RoomType = (RoomType)room.Int(KEY_ROOM_TYPE) == RoomType.Weekly ? RoomType.Weekly : RoomType.Normal;
        if (start.RoomType == RoomType.Weekly)
            start.MultiLiveDifficultyType = room.Text(KEY_LIVE_DIFFICULTY_TYPE);
        else if (room.Id(KEY_LIVE_DIFFICULTY_ID) is > 0 and var id)
            start.MultiLiveDifficultyId = id;
        else
            Log.Error("ExecStart > live difficulty id is invalid");
    }

    /// <summary>Without a room the wait never ends, and the dialog leads away.</summary>
    IEnumerator waitReadyMusicStartForMultiPlay()
    {
        Network.Client.IsPaused = false;
        VaskRelayUtil.AddMyMultiPlayState(Network, MULTIPlAY_STATE_WAIT_MUSIC_START);
        if (Network.Players.Count > 1 && InGameScreenManager.Instance?.GetLayerObject(InGameDisplayLayerType.Display) is { } display)
            Network.OpenOtherUserWaitMessage(display);
        yield return Network.WaitForAll(MULTIPlAY_STATE_WAIT_MUSIC_START);
        Network.CloseOtherUserWaitMessage();
    }

    /// <summary>A song that has been played to its end keeps its reward: the result screen reports it without the room.</summary>
    void showDisconnectedErrorDialog()
    {
        if (isCleared)
            return;
        Network.CloseOtherUserWaitMessage();
        disconnectedDialog ??= Dialogs.Tell("word_errorNetwork", "multiPlay_ingameError_message", onPressErrorDisconnectedRealtimeButton);
    }

    void onPressErrorDisconnectedRealtimeButton()
    {
        InGameManager_.NoteManager_.StopLongNoteSound();
        InGameManager_.EscapeGame();
    }
}
