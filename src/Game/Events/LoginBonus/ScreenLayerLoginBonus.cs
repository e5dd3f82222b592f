/*
 * Runs the daily bonus scene as a chain of steps. OnBoot makes the member's viewer,
 * OnInitComponent clears the flags and starts Show, and Show loads the small figure, fades in and
 * plays its jump. The end of the jump calls onFinishSDJump, which lets the member talk, enlarges
 * today's reward and starts Close. Close waits for the voice, a skip or a time limit before it
 * brings OK, reading isSkip and isFinishVoice, which callbacks and key presses set.
 */
using System.Collections;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Events;

/// <summary>The daily log-in bonus: a member greets the player, and their small figure jumps onto today's reward.</summary>
public sealed class ScreenLayerLoginBonus() : LoginBonusScreen(Ground("Background", null)), IMenuScreen
{
    const float Middle = 293, LongestTalk = 5, Pause = 0.5f;
    const string FallbackSD = "sd001001";

    readonly LoginBonusAnimationController animationController = LoginBonusAnimationController.Template();
    readonly VaskUIButton tapSkipCollider = Group("Skip").Add(new BoxCollider { Size = new(2000) }).Put(new VaskUIButton());
    CharacterCostumeViewer charaViewer = null!;
    bool isSkip;
    bool isFinishVoice;

    public static ScreenLayerData Record { get; } = RecordOf(MenuScreenType.LoginBonus, Template);

    static SceneObject Template()
    {
        var screen = new ScreenLayerLoginBonus();
        return Group("LoginBonus", Group("Contents",
            screen.Backdrop(),
            Group("Member"),
            screen.Heading("loginBonus_title", 700).At(Middle, 316),
            screen.animationController.At(Middle, 98),
            screen.Focus().At(Middle, -175),
            screen.tapSkipCollider.Calls(() => screen.isSkip = true),
            screen.OkArea())).Add(screen);
    }

    protected override void OnBoot()
    {
        Screens.FadeOut(0, 0);
        // The viewer is made only when none exists, so a further boot uses the one that is there.
        if (!charaViewer.Exists())
            charaViewer = CharacterCostumeViewer.InstantiateViewer(Object.Find("Contents/Member")!);
        screenBootDone();
    }

    /// <summary>
    /// The flags and the collider are reset before Show starts, or a skip or a finished voice left
    /// from an earlier showing would end the next wait at once.
    /// </summary>
    protected override void OnInitComponent()
    {
        (isSkip, isFinishVoice, tapSkipCollider.Object.Active) = (false, false, false);
        bgLoader.Load("bg/scenario0", "bg00001");
        charaViewer.Initialize("login_bonus", CharacterCostumeViewer.Side.Left);
        charaViewer.OnFinishTalkVoice = () => isFinishVoice = true;
        StartRoutine(Show());
    }

    /// <summary>No key press is lost: one that comes before the member talks brings OK as soon as there is a present.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        isSkip |= MainKey.WentDown || BackKey.WentDown;
    }

    protected override void OnClickOK() => Screens.RemoveScreen(MenuScreenType.LoginBonus);

    protected override void OnExiting()
    {
        charaViewer.Exit();
        base.OnExiting();
    }

    protected override void OnExit()
    {
        charaViewer.Exited();
        animationController.Clear();
        base.OnExit();
    }

    /// <summary>The member's small figure as the main deck has it; another member's if the deck has no card of theirs.</summary>
    static string LiveSDOf(uint characterId)
    {
        // An id without master data never matches, as null equals no number. With no match at all
        // FirstOrDefault gives 0, which the next line turns into FallbackSD.
        var card = DeckUtility.GetMainDeckCharacterSituationIdArray()
            .FirstOrDefault(id => DeckUtility.GetMasterSituationData(id)?.characterId == characterId);
        return card == 0 ? FallbackSD : CostumeUtility.SmallFigureOf(card);
    }

    IEnumerator Show()
    {
        var bundle = AssetBundleNames.GetLiveSDCharacterBundleName(LiveSDOf(charaViewer.CharacterId));
        var figure = SpotAssetManager.Instance.LoadAsset(bundle, SDFigure.AssetName, doCache: true, showDLIndicator: true, null);
        // The loaded resource is read only after this wait, and the fade-in comes after Setup has
        // the figure.
        yield return SpotAssetManager.Instance.WaitForAllLoadFinished();
        animationController.Setup(masterLoginBonus, Today, figure.loadedResource as SkeletonAtlas);
        Screens.FadeIn(0, FadeTime);
        animationController.Play(onFinishSDJump);
        PopIn(animationController);
        SoundManager.Instance.PlaySEOneShot("SE_DIALOG_HAPPY");
    }

    void onFinishSDJump()
    {
        charaViewer.ShowModel(charaViewer.Talk);
        ShowEnlarged(animationController.TargetBox?.loginBonusItem,
            Word("loginBonus_message_next", MasterDataManager.Instance.NextDay.TimeOfDay));
        StartRoutine(Close());
    }

    /// <summary>Lets the member finish, unless the player taps.</summary>
    IEnumerator Close()
    {
        yield return Wait.Seconds(Pause);
        // Taps count only from here on, while an earlier key press counts too, as OnUpdate keeps
        // it in isSkip.
        tapSkipCollider.Object.Active = true;
        for (var waited = 0f; waited < LongestTalk && !isFinishVoice && !isSkip; waited += Time.Delta)
            yield return null;
        // Only a voice that ended by itself gets a second pause. A skip, or 5 seconds without
        // either, goes straight on to OK.
        if (isFinishVoice && !isSkip)
            yield return Wait.Seconds(Pause);
        yield return ShowOkWhenReceived();
    }
}
