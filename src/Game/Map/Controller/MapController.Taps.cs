/*
 * Answers taps on characters and shops, and brings the map back after a talk. OpenTalk hides and
 * locks the map, opens the event screen and has executePlayActionSetAPI report the talk. The
 * player's return and the server's answer can come in either order, so the two sides meet in
 * isReporting and talkResult: the return routine restores the map, waits until isReporting is off,
 * then lets ShowRewards use up the result. A guided tutorial talk returns through its own routine
 * but shares UntilTalkIsCounted and ShowRewards.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;
using Lanelight.Tutorial;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Map;

/// <summary>Taps on characters and shops, and what a talk has brought when the player comes back from it.</summary>
partial class MapController
{
    /// <summary>
    /// Stays set after the talk, since ShowRewards puts the reward screen at this character's
    /// middle; by then the character may be gone, so it is checked with Exists first.
    /// </summary>
    MapObjectCharacter? tapCharacter;

    /// <summary>The answer to the first reading of the talk that is open; none for one that was read before.</summary>
    TalkResult? talkResult;

    /// <summary>Whether the server is still counting the talk that was opened last.</summary>
    bool isReporting;

    /// <summary>The scenario screen calls it as it begins to leave.</summary>
    public void OnReturnFromEventScreen() => Screens.StartRoutine(onReturnFromEventScreenRoutine());

    void onClickCharacter(MapObjectCharacter character)
    {
        tapCharacter = character;
        DetachTutorialHighlightHUD();
        if (character.ReactionType == ActionSetDetail.ReactionType.Scenario)
            OpenTalk(character);
        else if (character.ReactionType == ActionSetDetail.ReactionType.Shop
            && uint.TryParse(character.ReactionTypeBelongId, out var shopId))
            OpenShop(shopId);
    }

    void onEnterShop(IMapObjectShop shop)
    {
        DetachTutorialHighlightHUD();
        OpenShop(shop.ShopId);
    }

    void OpenShop(uint shopId)
    {
        Screens.Open<ScreenLayerAreaShop>(screen => screen.Setup(shopId, onFinishAreaShop));
        SoundManager.Instance.PlaySEOneShot("SE_AREA_TOUCH");
        ShowCover();
        SetEnableFingerScroll(false);
    }

    static void onFinishAreaShop(AreaShopResult result)
    {
        if (result.resultAction == AreaShopResult.ResultAction.Cancel)
            Screens.BackUIScreen();
    }

    void OpenTalk(MapObjectCharacter character)
    {
        // Cleared before the new talk, so that one that was read before can't show the rewards of
        // an earlier one.
        talkResult = null;
        character.Select();
        var isGuided = TutorialManager.Instance.CurrentTutorialState == TutorialState.area_talk;
        Screens.Open<ScreenLayerEvent>(screen =>
        {
            if (isGuided)
                screen.SetKickCharacter(character, null, onReturnFromEventScreenForTutorialAreaTalk, null);
            else
                screen.SetKickCharacter(character, this, null, onExitedEventScreen);
        });
        // A guided talk is reported even if it was read before, because its return routine moves
        // the tutorial on only when there is a result.
        if (isGuided || actionSetController.GetReadScenarioStatus(character.ActionSetId) == UserActionSet.ACTION_SET_STATUS_UNREAD)
            executePlayActionSetAPI(CurrentAreaId, character.ActionSetId);

        ForEachCharacter(each => each.HideForScenarioStart());
        CurrentAreaDataController?.HideIconObjects();
        SoundManager.Instance.PlaySEOneShot("SE_AREA_TOUCH");
        TalkBalloonController.Hide();
        TalkBalloonController.SetActive(false);
        Lock();
    }

    void executePlayActionSetAPI(uint areaId, uint actionSetId)
    {
        // Read before the request goes out, as the rewards are worked out from the difference to
        // the ranks that hold afterwards.
        var (player, bands) = (UserDataManager.Instance.UserInfo!, UserDataManager.Instance.BandRankMap);
        var request = new PlayActionSetAPI();
        request.SetPathParameter(areaId, actionSetId);
        isReporting = true;
        VaskAPIExecutor.Instance.Execute(request, ended =>
        {
            // A failed try leaves isReporting on, so a returning player goes on waiting until a
            // later try succeeds or an interruption turns it off.
            if (!ended.Succeeded(out var answer))
                return;
            // The wait is over even if the answer names no talk; talkResult then stays null and no
            // rewards are shown.
            isReporting = false;
            if (answer.userActionSet is not { } talk)
                return;
            talkResult = new(answer, player, bands);
            if (talk.status == UserActionSet.ACTION_SET_STATUS_ALREADY_READ)
                actionSetController.AlreadyReadScenario(talk.actionSetId);
            // Turned on once no area has an unread talk left; the |= keeps a refresh that is
            // already due.
            isAreaAPIDirty |= !HasUnreadTalk;
            OnTalkCounted?.Invoke();
        }, onInterruption: () => isReporting = false);
    }

    IEnumerator onReturnFromEventScreenRoutine()
    {
        yield return UntilTalkIsCounted();
        ShowRewards();
    }

    IEnumerator UntilTalkIsCounted()
    {
        // A current screen without a layer ends this wait at once. The map is restored before the
        // second wait, so it already moves while the server is still counting.
        while (Screens.GetLayerComponent<ScreenLayer>(Screens.CurrentScreenType) is { ScreenLayerState: not ScreenLayer.State.Playing })
            yield return null;
        onReturnFromEventScreen();
        while (isReporting)
            yield return null;
    }

    /// <summary>Shows them once, and tells whether the talk was counted.</summary>
    bool ShowRewards()
    {
        var result = talkResult;
        talkResult = null;
        if (result != null)
            ShowRewards(result);
        return result != null;
    }

    /// <summary>
    /// Undoes the hiding and the pause of OpenTalk; the cover and the touch shield are left to
    /// onExitedEventScreen.
    /// </summary>
    void onReturnFromEventScreen()
    {
        ForEachCharacter(character => character.ShowForScenarioEnd());
        CurrentAreaDataController?.ShowIconObjects();
        StoryScreens.PlayMenuMusic();
        TalkBalloonController.SetActive(true);
        ResumeWorld();
    }

    void onExitedEventScreen()
    {
        HideCover();
        SetEnableFingerScroll(true);
    }

    void ShowRewards(TalkResult result)
    {
        var (before, now) = (result.beforePlayActionSetUserGamedata, UserDataManager.Instance.UserInfo!);
        var (bands, opened) = (result.Answer.userBandRankList?.entries ?? [], result.Answer.newlyOpenedContents);
        List<RewardData> rewards = [.. bands.Select(band => new RewardData(ResourceType.band_exp, (int)band.bandId, (int)band.addExp))];
        // The player's own gain goes to the front: with two bands and a gain of 30 the list holds
        // rank, band, band. A gain of zero adds no entry and leaves the header alone.
        if (UserGameDataUtility.CalculateExpDiff(before.rank, before.exp, now.rank, now.exp) is var gain and not 0)
        {
            Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)!
                .SetAnimTargetRankExp(now.rank, now.exp, opened?.entries ?? []);
            rewards.Insert(0, new(ResourceType.rank_exp, 1, (int)gain));
        }
        // What has opened is told by the bands' panel, if that shows.
        if (bands.Length == 0)
            UserGameDataUtility.NotifyUnlockNewlyContents(opened);
        if (rewards.Count == 0)
            return;

        if (!Screens.IsActiveScreen(MenuScreenType.AreaReward))
            Screens.AddScreen(MenuScreenType.AreaReward);
        var screen = Screens.GetLayerComponent<ScreenLayerAreaReward>(MenuScreenType.AreaReward)!;
        screen.Setup(tapCharacter.Exists() ? MiddleInUI(tapCharacter.Object.WorldPosition, tapCharacter.Size) : default, rewards);
        foreach (var band in bands)
        {
            // A band with no earlier entry counts from rank 1 with 0 exp.
            var old = result.beforePlayActionSetBandRankMap?.Get(band.bandId);
            screen.BandRankContoller.AddBandCell(band.bandId, old?.bandRank ?? 1, old?.exp ?? 0,
                band.bandRank, band.exp, (int)band.addExp, opened);
        }
        if (bands.Length > 0)
            screen.BandRankContoller.Open();
    }

    /// <summary>A talk's answer, and the player's ranks as they stood before it.</summary>
    sealed record TalkResult(
        SuitePlayActionSetResponse Answer, UserGamedata beforePlayActionSetUserGamedata, UserBandRankMap? beforePlayActionSetBandRankMap);
}
