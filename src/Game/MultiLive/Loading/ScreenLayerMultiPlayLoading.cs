using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.MultiLive;

/// <summary>The master registers the live, all fetch what it needs and see each other's progress, and then all go into the play.</summary>
public sealed partial class ScreenLayerMultiPlayLoading : ScreenLayerRoomStage<LoadingNetworkManager>, IMenuScreen
{
    const int ASSETBUNDLE_DOWNLOAD_RETRY_COUNT_MAX = 5;

    /// <summary>Seconds between two reports of the own progress; one each frame would be more than the others take in.</summary>
    const double ReportInterval = 0.1;

    /// <summary>By display index.</summary>
    readonly UserDownloadProgress[] downloadProgressList =
        [.. Enumerable.Range(0, RealTimeNetworkBase.MAX_PLAYERS).Select(_ => UserDownloadProgress.Template())];

    readonly SongPlate songPlate = SongPlate.Template();
    readonly Sprite plate = Plate("Plate", 920, 0);
    MatchingData localMatchingData = new();
    AbstractDialog? failureDialog;
    int downloadRetryCount;
    double nextReport;

    /// <summary>Seconds of waiting for the others in which none of them has got further.</summary>
    float standstill;

    /// <summary>Once all have loaded, the live goes on without a member who leaves.</summary>
    bool isNotDissolution;

    public static ScreenLayerData Record { get; } = Page(MenuScreenType.MultiPlayLoading, Template, "header_title_multiLoading");

    static RhythmGameStartData StartData => RhythmGameStartData.Instance;

    static MultiPlayMenuSocketManager socketManager => MultiPlayMenuSocketManager.FindOrCreate();

    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayLoading();
        foreach (var (i, bar) in screen.downloadProgressList.Index())
            bar.Object.Name = $"DownloadProgress{i}";
        var members = Group("Members", [screen.plate, .. screen.downloadProgressList.Select(bar => bar.Object)]);
        var root = Group("Root", screen.songPlate, members.At(0, -20));
        return Group("MultiPlayLoading", root).Add(new Panel()).Add(screen.Room).Add(screen);
    }

    protected override void OnInitComponent()
    {
        (isNotDissolution, downloadRetryCount, App.StaysAwake) = (false, 0, true);
        localMatchingData = MatchingDataFile.ReadMatchingData() ?? new();
        socketManager.OnReceiveDownloadProgressCallbackList.Add(onReceiveDownloadPorgress);
        if (MasterMusicUtil.GetMusicData(StartData.MusicId) is { } song)
            songPlate.Show(song, MusicUtility.ConvertStringToDifficulty(StartData.Difficulty));
        initDownloadProgress();
    }

    protected override void OnFinishStartAnimation()
    {
        if (IsBrokenOff)
            return;
        if (Room.IsMaster)
            executeCreateRoomAPI();
        else
            Follow(waitCreateRoomAPI());
    }

    protected override void OnMemberLeft(string userName)
    {
        if (!isNotDissolution)
            base.OnMemberLeft(userName);
    }

    protected override void OnBrokenOff()
    {
        AssetBundleManager.Instance.StopDownload();
        DropRequest();
        if (failureDialog.Exists())
            failureDialog.Close();
    }

    protected override void OnExit()
    {
        App.StaysAwake = false;
        MultiPlayMenuSocketManager.Find()?.OnReceiveDownloadProgressCallbackList.Remove(onReceiveDownloadPorgress);
    }

    /// <summary>The plate is as high as the members need it.</summary>
    void initDownloadProgress()
    {
        const float rowHeight = 78;
        var party = Party.OrderBy(seat => seat.Index).ToList();
        plate.Height = (party.Count * rowHeight) + 50;
        Array.ForEach(downloadProgressList, bar => bar.Hidden());
        foreach (var (row, (member, index)) in party.Index())
        {
            var bar = downloadProgressList[index].At(152, (((party.Count - 1) / 2f) - row) * rowHeight);
            bar.InitializeForMultiplay(member.NumericalUserId, member.userName, index);
            bar.ShowLeader(member);
        }
    }

    UserDownloadProgress? BarOf(ulong userId) => Array.Find(downloadProgressList, bar => bar.Object.Active && bar.UserId == userId);

    IEnumerator waitCreateRoomAPI()
    {
        yield return Room.WaitForMaster(MULTIPLAY_STATE_CREATE_ROOM_INFO_FINISHED);
        OnRegistered();
    }

    void OnRegistered()
    {
        if (IsBrokenOff)
            return;
        MatchingDataFile.UpdateLiveSequenceCount(Room.LiveSequenceCount);
        Room.EnableMultiPlayStateCreateRoomInfoFinished();
        downloadAssetBundle();
    }

    /// <summary>What the play opens, each member's figure in its own costume, and the leaders' cards for the result.</summary>
    void downloadAssetBundle()
    {
        var cards = Party.Select(seat => AssetBundleNames.GetCharacterResourceSetBundleName(seat.Member.Leader.resourceSetName ?? ""));
        List<string> downloadTargetAssetBundleNames = [.. cards.Union(PlayContent.Bundles(Room.GetStageMembers()))];
        var files = AssetBundleManager.Instance.StartBundleListDownload(downloadTargetAssetBundleNames,
            download => onDownloadProgress(download.allProgress), onFinishedDownloadAssetBundle, null);
        if (files == 0)
            Follow(waitAllUserStateDownLoadComplete());
    }

    void onDownloadProgress(float rate)
    {
        BarOf(Room.MyPlayer.UserId)?.SetProgress(rate);
        if (rate < 1 && Time.RealTime < nextReport)
            return;
        nextReport = Time.RealTime + ReportInterval;
        socketManager.SendDownloadProgress(rate);
    }

    /// <summary>A bar never goes back, so that a member can put off its kick only a hundred times.</summary>
    void onReceiveDownloadPorgress(SocketDownloadProgressData report)
    {
        if (BarOf(report.UserId) is not { } bar || (int)(report.DownloadProgress * 100) <= bar.Percent)
            return;
        bar.SetProgress(report.DownloadProgress);
        standstill = 0;
    }

    void onFinishedDownloadAssetBundle(DownloadInfo download)
    {
        if (download.resultCode == DownloadResultCode.Success)
            Follow(waitAllUserStateDownLoadComplete());
        else if (downloadRetryCount++ <= ASSETBUNDLE_DOWNLOAD_RETRY_COUNT_MAX)
            failureDialog = Dialogs.Tell("word_errorNetwork", "multiPlay_abDownloadRetryableError_message", downloadAssetBundle,
                "dialog_button_retry");
        else
            failureDialog = Dialogs.Tell("word_errorNetwork", "multiPlay_abDownloadNotRetryableError_message", returnLiveSelect);
    }

    /// <summary>A slow line is waited for as long as it gets on; only one that stands still is kicked.</summary>
    IEnumerator waitAllUserStateDownLoadComplete()
    {
        onDownloadProgress(1);
        Room.EnableMultiPlayStateDownloadComplete();
        for (standstill = 0; !Room.CheckAllMemberSameState(MULTIPLAY_STATE_DONWLOAD_COMPLETE, standstill); standstill += Time.Delta)
            yield return null;
        isNotDissolution = true;
        Array.ForEach(downloadProgressList, bar => bar.SetProgress(1));
        executePreProcessApi();
    }
}
