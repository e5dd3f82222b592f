using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Story;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>Lets some members talk about how a live went.</summary>
public static class AfterLiveController
{
    /// <summary>Pushes the scenario screen with a talk by chance; false when the player has none for this rank.</summary>
    /// <param name="callbackFinish">Runs when the scenario screen has left.</param>
    /// <param name="callbackExitingFinish">Runs when it begins to leave.</param>
    public static bool PlayCouplingTalk(LiveClearRank clearRank, Action? callbackFinish, Action? callbackExitingFinish)
    {
        var status = clearRank switch
        {
            LiveClearRank.S => LiveClearStatus.great_success,
            LiveClearRank.D => LiveClearStatus.failure,
            _ => LiveClearStatus.success,
        };
        if (UserDataManager.Instance.AfterLiveTalkListMap?.Get(status.ToString())?.entries is not [_, ..] talks)
            return false;
        var id = talks[Random.Shared.Next(talks.Length)].afterLiveTalkId;
        if (MasterDataManager.Instance.GetMasterAfterLiveTalk(id)?.scenarioId is not { } scenarioId)
            return false;

        var screen = ScreenLayerEvent.Push();
        screen.SetScenario(AssetBundleNames.GetAfterLiveTalkScenarioBundleName(id), scenarioId,
            AssetBundleNames.GetAfterLiveVoiceBundleName(id), callbackExitingFinish, callbackFinish);
        screen.ValidCostume = ScreenLayerEvent.ValidCostumeType.EquipCostume;
        return true;
    }
}
