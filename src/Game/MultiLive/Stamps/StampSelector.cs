/*
 * Holds the shelves of owned and recently sent stamps and leads stamps from the player and the
 * room to the members' cells. OnWake restores the last tab and pages; Initialize listens to the
 * socket, closes the window and fills the shelves. A click is noted in the history, sent if a room
 * is connected, and then passed to onReceiveStamp, the same way that stamps from the socket take.
 * From there known stamps reach the screen's callback, and GenerateStampBody shows them with one
 * StampBody kept per sender.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.MultiLive;

/// <summary>The window from which stamps are sent to the room. It also keeps the stamps that show at the members' cells.</summary>
public sealed partial class StampSelector : Component
{
    public enum StampTab { STANDARD, RARE, HISTRY }

    /// <summary>The length of the history.</summary>
    public const int STAMP_MAX = 10;

    const float StampInterval = 1;

    readonly Dictionary<ulong, StampBody> stampGenerateMap = [];
    readonly Dictionary<ulong, float> heardAt = [];
    readonly StampShelf standard, rare, history;
    StampTab currentTab;

    /// <summary>
    /// The shelves are made here because a field initializer can't refer to the instance method
    /// onClickStamp.
    /// </summary>
    StampSelector() =>
        (standard, rare, history) = (new("Standard", onClickStamp), new("Rare", onClickStamp), new("History", onClickStamp));

    /// <summary>Set by the screen that shows the members; without it stamps are dropped.</summary>
    public Action<SocketStampData>? OnReceiveStamp { get; set; }

    /// <summary>By the sender's user id.</summary>
    public IReadOnlyDictionary<ulong, StampBody> StampGenerateMap => stampGenerateMap;

    StampShelf CurrentShelf => currentTab switch { StampTab.RARE => rare, StampTab.HISTRY => history, _ => standard };

    public void Initialize()
    {
        // Assigned, not added: the selector initialised last is the one that hears the socket.
        MultiPlayMenuSocketManager.FindOrCreate().OnRecvStamp = onReceiveStamp;
        // Closed before the tabs and shelves are set, so that their calls to ShowCurrentPage load
        // no icons.
        changeWindowStatus(WindowStatus.Close);
        tabController.OnActiveTab = tab => changeTab((StampTab)tab.TabIndex);
        tabController.Init((int)currentTab);
        ReloadStamps();
    }

    public void ReloadStamps()
    {
        (standard.StampIds, rare.StampIds) = (OwnedOf(StampType.standard), OwnedOf(StampType.rare));
        var sent = PersistentDataUtility.LoadStampHistoryCacheData() ?? [];
        // The file ends with the newest, so 1, 2, 1, 3 becomes 3, 1, 2. Ids that the tables lack
        // go first, or they would use up places among the ten.
        history.StampIds = [.. Enumerable.Reverse(sent).Where(id => RowOf(id) != null).Distinct().Take(STAMP_MAX)];
        ShowCurrentPage();
    }

    public void NextPage() => TurnPage(1);

    public void PrevPage() => TurnPage(-1);

    /// <summary>Shows a stamp at a cell, in place of the sender's last one. Null for a stamp that the tables lack.</summary>
    /// <param name="userName">Empty shows no name plate.</param>
    public StampBody? GenerateStampBody(ulong userId, string userName, uint stampId, int depth, SceneObject attachParent,
        Vector3 localPosition, int userDisplayOrder)
    {
        if (RowOf(stampId) is not { } stamp)
            return null;
        var body = stampGenerateMap.GetValueOrDefault(userId);
        // The map can still hold a body that was destroyed along with its parent; such an entry is
        // replaced by a new body.
        if (body.Exists())
            body.Object.SetParent(attachParent);
        else
            stampGenerateMap[userId] = body =
                WidgetUtil.InstantiateTemplate(StampBody.Template, attachParent, $"stampBody_user{userId}").Get<StampBody>()!;
        body.SetNameplateColor(ColorUtility.GetPlayerColor(userDisplayOrder));
        body.Object.At(localPosition.X, localPosition.Y, localPosition.Z).Jump();
        body.Play(userId, stampId, userName, depth, stamp.imageName ?? "");
        return body;
    }

    public void DestoryStampBody()
    {
        foreach (var body in stampGenerateMap.Values)
            body.Object.Destroy();
        // Without this the map would keep handing out destroyed bodies to its readers.
        stampGenerateMap.Clear();
    }

    protected override void OnWake()
    {
        var lastTab = (StampTab)PersistentDataUtility.LoadStampLastTabCacheData();
        // A saved number that matches no tab falls back to the standard one.
        currentTab = Enum.IsDefined(lastTab) ? lastTab : StampTab.STANDARD;
        // Only a saved list of exactly two pages is taken over; null or another length leaves the
        // shelves as they are. The history's page isn't saved.
        if (PersistentDataUtility.LoadStampLastPageCacheData() is [var standardPage, var rarePage])
            (standard.Page, rare.Page) = (standardPage, rarePage);
    }

    static MasterStamp? RowOf(uint stampId) => MasterDataManager.Instance.GetMasterStampMap(stampId);

    /// <summary>
    /// Sorted by the user's own seq. The type is compared by name, so the enum's members must be
    /// spelled as in the tables; without a stamp map the list is empty.
    /// </summary>
    static List<uint> OwnedOf(StampType type) =>
    [
        .. from stamp in UserDataManager.Instance.UserStampMap?.entries?.Values.AsEnumerable() ?? []
           where RowOf(stamp.stampId)?.stampType == $"{type}"
           orderby stamp.seq
           select stamp.stampId,
    ];

    void changeTab(StampTab tab)
    {
        currentTab = tab;
        ShowCurrentPage();
        PersistentDataUtility.SaveStampLastTabCacheData((int)tab);
    }

    void TurnPage(int by)
    {
        CurrentShelf.Page += by;
        ShowCurrentPage();
        PersistentDataUtility.SaveStampLastPageCacheData([standard.Page, rare.Page]);
    }

    /// <summary>A closed window shows no icons, so that a screen opens without loading them.</summary>
    void ShowCurrentPage()
    {
        var shown = CurrentShelf;
        foreach (var shelf in (StampShelf[])[standard, rare, history])
            shelf.Show(shelf == shown && Status != WindowStatus.Close);
        // A single page needs no dots, so 1 counts as 0 here.
        pageController.Init(shown.PageCount > 1 ? shown.PageCount : 0);
        pageController.ChangeIconIndex(shown.Page);
        // Hiding the arrows at the ends keeps TurnPage in range: of three pages, the first has
        // only next, the second both, the last only previous.
        prevPageButton.Object.Active = shown.Page > 0;
        nextPageButton.Object.Active = shown.Page < shown.PageCount - 1;
        notHaveMessage.Object.Active = shown == rare && shown.PageCount == 0;
    }

    void onClickStamp(StampIcon icon)
    {
        // The icons are still visible while the window slides down; a second tap in that time
        // sends nothing.
        if (Status is WindowStatus.Closing or WindowStatus.Close)
            return;
        addHistoryStamps(icon.StampId);
        if (MultiPlayMenuSocketManager.Find() is { IsConnectRoom: true } socketManager)
            socketManager.SendStamp(icon.StampId);
        // The player's own stamp shows at once and without a connection too, since it doesn't wait
        // for the socket.
        onReceiveStamp(new(UserDataManager.Instance.UserInfo!.userId, icon.StampId));
        changeWindowStatus(WindowStatus.Closing);
    }

    /// <summary>The shelf shows the newest first; the file has it last.</summary>
    void addHistoryStamps(uint stampId)
    {
        // Sending 7 with a history of 5, 7 gives 7, 5: the stamp moves to the front instead of
        // standing there twice, and an eleventh pushes out the oldest.
        history.StampIds = [.. history.StampIds.Prepend(stampId).Distinct().Take(STAMP_MAX)];
        PersistentDataUtility.SaveStampHistoryCacheData([.. Enumerable.Reverse(history.StampIds)]);
    }

    void onReceiveStamp(SocketStampData stamp)
    {
        // Checked before the sound, so that a stamp nobody can show isn't heard either.
        if (OnReceiveStamp == null || RowOf(stamp.StampId) == null)
            return;
        if (IsHeard(stamp.UserId))
            SoundManager.Instance.PlaySEOneShot("SE_UI_STUMP");
        OnReceiveStamp(stamp);
    }

    /// <summary>A sender's stamps all show, but sound once a second at most, since sounds add up.</summary>
    bool IsHeard(ulong sender)
    {
        // A sender not heard before counts as infinitely long ago. Silent stamps don't renew the
        // time: of stamps at 0, 0.6 and 1.1 seconds, the first and the third sound.
        if (RealTime.time - heardAt.GetValueOrDefault(sender, float.NegativeInfinity) < StampInterval)
            return false;
        heardAt[sender] = RealTime.time;
        return true;
    }
}
