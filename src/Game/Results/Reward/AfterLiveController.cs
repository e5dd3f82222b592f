using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>Lets some members talk about how a live went.</summary>
public static class AfterLiveController
{
    /// <summary>The way out of the last screen of the results: a talk, if there is one, and home.</summary>
    public static void Leave(ScreenLayer screen, LiveClearRank clearRank)
    {
        ScreenLayerResultHeader.Dismiss();
        if (!PlayCouplingTalk(clearRank, onExitedTalk, onExitingTalk))
            goNext();

        // The talk leads back to the screen, of which nothing must show on the way home.
        void onExitingTalk()
        {
            ScreenManager.Instance.ShowCoverBg("rhythmBG");
            foreach (var part in screen.Object.Children[0].Children)
                part.Active = false;
        }
    }

    /// <summary>No step back leads into a result.</summary>
    public static void GoHome()
    {
        ScreenManager.Instance.ClearScreenStack();
        ScreenManager.Instance.ChangeUIScreen(MenuScreenType.Home);
    }

    /// <summary>Pushes the scenario screen with a talk by chance; false when the player has none for this rank.</summary>
    /// <param name="callbackFinish">Runs when the scenario screen has left.</param>
    /// <param name="callbackExitingFinish">Runs when it begins to leave.</param>
    public static bool PlayCouplingTalk(LiveClearRank clearRank, Action? callbackFinish, Action? callbackExitingFinish)
    {
        if (UserDataManager.Instance.AfterLiveTalkListMap?.Get(clearRank.Outcome().ToString())?.entries is not [_, ..] talks)
            return false;
        var id = talks[Random.Shared.Next(talks.Length)].afterLiveTalkId;
        if (MasterDataManager.Instance.GetMasterAfterLiveTalk(id)?.scenarioId is not { } scenarioId)
            return false;

        ScreenManager.Instance.Open<ScreenLayerEvent>(screen =>
        {
            screen.SetScenario(AssetBundleNames.GetAfterLiveTalkScenarioBundleName(id), scenarioId,
                AssetBundleNames.GetAfterLiveVoiceBundleName(id), callbackExitingFinish, callbackFinish);
            screen.ValidCostume = ScreenLayerEvent.ValidCostumeType.EquipCostume;
        });
        return true;
    }

    static void onExitedTalk()
    {
        SoundManager.Instance.PlayBGMNoRewind("map", 0.25f, 0);
        goNext();
    }

    static void goNext()
    {
        if (RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Single)
            RhythmGameClearData.Instance.ReviewRequestDialogCheckFlag = true;
        GoHome();
    }
}
