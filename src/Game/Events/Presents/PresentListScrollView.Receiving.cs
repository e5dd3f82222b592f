using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Events;

/// <summary>Receiving: the request, the dialogs that show what came, and the presents that move up into the gap.</summary>
partial class PresentListScrollView
{
    /// <summary>Receives the presents of the page that shows.</summary>
    public void OnClickReceivePresentBulk() => Receive([.. cellList.Select(cell => cell.PresentId)], answer =>
    {
        showReceivedPresentBulkDialog(answer);
        ForgetFrom(pageTopDataIndex);
        shiftPresentList();
    });

    void onReceivePresent(PresentData present) => Receive([present.PresentId], answer =>
    {
        showReceivedPresentDialog(present, answer);
        shiftPresentList();
    });

    /// <summary>The player's changed tables have been stored by the time the answer comes here.</summary>
    void Receive(List<ulong> presentIds, Action<ObtainPresentResponse> then) =>
        new ObtainPresentAPI(presentIds).Send(answer =>
        {
            ScreenManager.Instance.UpdateHeader();
            Remove(presentIds);
            then(answer);
        }, AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);

    void Remove(List<ulong> presentIds)
    {
        cachePresentDataList.RemoveAll(present => presentIds.Contains(present.PresentId));
        foreach (var cell in cellList.Where(cell => presentIds.Contains(cell.PresentId)))
            cell.Object.Destroy();
        cellList.RemoveAll(cell => presentIds.Contains(cell.PresentId));
        var left = UserDataManager.Instance.ResourceCount?.present ?? 0;
        // Others have gone meanwhile, and the count doesn't tell which: the list begins anew.
        if (left + (ulong)presentIds.Count < presentRecordCount)
            Clear();
        presentRecordCount = left;
        ShowPage();
    }

    /// <summary>Fills the page up again, below the dialogs.</summary>
    void shiftPresentList()
    {
        var missing = pageTopDataIndex + DATA_COUNT_PER_PAGE - cachePresentDataList.Count;
        if (presentRecordCount > 0)
            RequestMore(Math.Clamp(missing, 1, DATA_COUNT_PER_PAGE), AfterInterruptionType.Stay, UpdateList);
    }

    static void showReceivedPresentDialog(PresentData present, ObtainPresentResponse answer)
    {
        if ((answer.resources?.entries?.FirstOrDefault() ?? OwnedNow(present)) is not { } received)
        {
            TellGone();
            return;
        }
        Dialogs.Queue<PresentReceiveSingleDialog>().Init(received);
        if (received.resourceType == nameof(ResourceType.costume))
            TellIfNew(received.resourceId, answer);
        else if (received.resourceType == nameof(ResourceType.situation)
            && DeckUtility.GetMasterSituationData(received.resourceId) is { } card)
            TellIfNew(card.costumeId, answer);
    }

    static void showReceivedPresentBulkDialog(ObtainPresentResponse answer)
    {
        if (answer.resources is not { entries: [_, ..] received })
        {
            TellGone();
            return;
        }
        Dialogs.Queue<PresentReceiveBulkDialog>().Init(answer.resources);
        foreach (var costume in received.Where(one => one.resourceType == nameof(ResourceType.costume)).DistinctBy(one => one.resourceId))
            TellIfNew(costume.resourceId, answer);
    }

    /// <summary>A server may leave area items and songs out of its list, though it has given them.</summary>
    static PlayerResource? OwnedNow(PresentData present)
    {
        var (user, id) = (UserDataManager.Instance, present.ResourceId);
        var isOwned = present.ResourceType switch
        {
            nameof(ResourceType.area_item) => user.AreaItemMap?.IsExist(id),
            nameof(ResourceType.music) => user.MusicInventoryList?.entries?.Any(song => song.musicId == id),
            _ => false,
        };
        return isOwned == true ? new() { resourceType = present.ResourceType, resourceId = id, quantity = 1 } : null;
    }

    /// <summary>An answer without costumes brings no new one, whatever an earlier answer brought.</summary>
    static void TellIfNew(uint costumeId, ObtainPresentResponse answer)
    {
        if (answer.updateResources?.userCostumeMap != null && CostumeUtility.IsGotNewCostume(costumeId))
            CostumeUtility.EnqueueGetCostumeDialog(costumeId);
    }

    static void TellGone() => Dialogs.QueueTell("dialog_presentGone_title", "dialog_presentGone_message");
}
