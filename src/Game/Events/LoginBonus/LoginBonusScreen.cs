using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>Receives today's day of a log-in bonus. The answer's tables no longer list that bonus.</summary>
public sealed class SuiteLoginBonusAPI(uint loginBonusId) : APICaller<EmptyRequest, SuiteUserLoginBonus>(Method.PUT, new())
{
    protected override string Path => $"suite/user/{PlayerId}/loginbonus/{loginBonusId}";
}

/// <summary>
/// What the screens of the daily and of an event's log-in bonus share: the request that runs beside the show, today's reward
/// enlarged, and an OK button that comes only once the server has given the reward.
/// </summary>
public abstract class LoginBonusScreen(Image background) : ScreenLayer
{
    protected const float FadeTime = 0.25f;
    const float FocusWidth = 700, FocusHeight = 170;

    protected readonly UITextureLoader bgLoader = background.Object.Put(new UITextureLoader { AdjustTextureSize = false, DoCache = false });

    readonly Label caption = Label("Caption", Type.Row.In(Palette.Paper)).ToTheLeft().Within(250);
    readonly SceneObject focusItemRoot = Group("FocusItem");
    readonly Label focusItemLabel = Label("Message", Type.Heading).ToTheRight().Within(FocusWidth - 240, 2);
    readonly VaskUIButton okButton = Button("OkButton", Look.Primary, Word("dialog_button_ok"), 260);
    readonly BackKeyGuard backKey = new();
    SceneObject focus = null!;
    SuiteUserLoginBonus? apiResponse;

    protected Action? onExitingScreen { get; private set; }

    /// <summary>Without rows for a bonus that the tables don't know, so that its screen still comes to an end.</summary>
    protected MasterLoginBonus masterLoginBonus { get; private set; } = new();

    /// <summary>The day that is received, from 1; 0 when the player's table doesn't list the bonus.</summary>
    protected uint Today { get; private set; }

    protected static ScreenManager Screens => ScreenManager.Instance;

    protected static ScreenLayerData RecordOf(MenuScreenType type, Func<SceneObject> template) =>
        new(type, DisplayLayerType.Layer_Event, template) { ExitAnimationType = ScreenOutAnimType.AlphaOut };

    /// <summary>Call it right after adding the screen. The callback runs when the player has said OK.</summary>
    public void Setup(uint loginBonusId, Action? onExiting)
    {
        (onExitingScreen, apiResponse) = (onExiting, null);
        masterLoginBonus = MasterDataManager.Instance.GetMasterLoginBonus(loginBonusId) ?? new();
        Today = UserDataManager.Instance.LoginBonusMap?.Get(loginBonusId)?.days ?? 0;
        caption.Text = masterLoginBonus.caption ?? "";
        focus.Active = okButton.Object.Active = false;
        StartRoutine(Receive(loginBonusId));
    }

    protected abstract void OnClickOK();

    /// <summary>The background on a dark ground, which hides the home screen and takes its taps also when no picture comes.</summary>
    protected SceneObject Backdrop() =>
        Fill("Backdrop", Palette.Ink, 2000, 2000).Object.Add(new BoxCollider()).AddChild(bgLoader);

    /// <summary>The leaning band with the kind of the bonus and its own name.</summary>
    protected SceneObject Heading(string titleKey, float width) => Picture("Heading", "leaning", width, 60).Tinted(Palette.Pink).Object
        .AddChildren(Label("Title", Type.Page.In(Palette.Paper), Word(titleKey)).ToTheRight().At(36 - width / 2, 0),
            caption.At(width / 2 - 36, 0));

    protected SceneObject Focus() => focus = Plate("Focus", FocusWidth, FocusHeight).Object.AddChildren(
        Group("Shine", RewardDialog.Rays("Rays", 230).At(110 - FocusWidth / 2, 0))
            .Add(new Panel { Clips = true, ClipSize = new(FocusWidth, FocusHeight) }),
        Group("Reward",
            focusItemRoot.At(110 - FocusWidth / 2, 0),
            focusItemLabel.At(215 - FocusWidth / 2, 0)).Add(new Panel()));

    protected SceneObject OkArea() => okButton.Calls(OnClickOK).At(513, -320).KeepsBottom();

    /// <summary>A day without a reward shows nothing.</summary>
    /// <param name="remark">A second line.</param>
    protected void ShowEnlarged(LoginBonusItem? item, string remark = "")
    {
        if (item is not { ItemName.Length: > 0 })
            return;
        ClearFocus();
        focus.Active = true;
        item.CreateThumbnail(focusItemRoot, ThumbnailBase.ThumbnailSizeType.M);
        focusItemLabel.Text = $"{Word("loginBonus_message_getItem", item.ItemName)}\n{remark}".TrimEnd();
        PopIn(focus);
    }

    protected IEnumerator ShowOkWhenReceived()
    {
        while (apiResponse == null)
            yield return null;
        okButton.Object.Active = true;
        PopIn(okButton);
        SoundManager.Instance.PlaySEOneShot("decide_2");
    }

    protected static void PopIn(SceneObject part)
    {
        part.Sized(0.7f).Jump();
        part.ScaleTo(1, 0.3f, Ease.BackOut).Named("PopIn");
    }

    protected override void OnUpdate()
    {
        if (backKey.Accepts(okButton))
            OnClickOK();
    }

    protected override void OnExiting() => onExitingScreen?.Invoke();

    protected override void OnExit()
    {
        bgLoader.ClearTexture();
        ClearFocus();
    }

    void ClearFocus() => focusItemRoot.Children.FirstOrDefault()?.DestroyNow();

    IEnumerator Receive(uint loginBonusId)
    {
        yield return APIManager.Instance.WaitFinishUpdateAPI();
        new SuiteLoginBonusAPI(loginBonusId).Send(answer => apiResponse = answer,
            AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);
    }
}
