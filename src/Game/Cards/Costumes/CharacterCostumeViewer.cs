using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Cards;

/// <summary>
/// A member who stands in a menu, in the costume that they wear, and says one of their lines when asked. A screen makes it once; on each
/// visit it initialises it, shows it, and calls <see cref="Exit"/> and <see cref="Exited"/>.
/// </summary>
public sealed partial class CharacterCostumeViewer : Component
{
    /// <summary>The x of each side's marker.</summary>
    static readonly float[] SidePlaces = [-385, -200, 0, 200, 385];

    const float StepInWay = 180, StepInTime = 0.35f;

    /// <summary>In seconds from the beginning of the load: a member who is slower keeps nobody on the page.</summary>
    const double LongestHold = 5;

    readonly Dictionary<Side, SceneObject> setupPotisionMap = [];
    TalkWindow talkWindow = null!;
    EventCharacter character = null!;
    MenuRole role = MenuRole.Nobody;
    bool isBoot;
    Side showSide;
    float offsetX;
    int lipLevelIndex;
    Routine? showing;
    Routine? holding;

    public enum CategoryType { System, Profile }

    public enum Side { Left, LeftInside, Center, RightInside, Right }

    /// <summary>A model that can't be had still goes on to LoadComplete and Show, unseen: no screen waits for it for ever.</summary>
    public enum State { Ready, Downloading, Loading, LoadComplete, Show }

    public required SceneObject modelLayer { get; init; }

    public required SceneObject frontLayer { get; init; }

    public uint CharacterId => role.CharacterId;

    public CategoryType categoryType { get; private set; }

    public State CurrentState { get; private set; }

    /// <summary>Whether the page's buttons and its way back act: the member shows, can't be had, or is still on the way after a while.</summary>
    public bool LetsGo => CurrentState == State.Show || Time.RealTime - loadingSince >= LongestHold;

    public float ShowFadeTime { get; set; } = VaskDeformModel.FADE_OPACITY_TIME;

    public Action? OnClickCharacter { get; set; }

    public Action? OnFinishTalkVoice { get; set; }

    VaskDeformModel Model => character.Model;

    public static CharacterCostumeViewer InstantiateViewer(SceneObject parent)
    {
        var markers = Enum.GetValues<Side>().Select(side => Group(side.ToString()).At(SidePlaces[(int)side], 0));
        var viewer = new CharacterCostumeViewer
        {
            modelLayer = Group("ModelLayer", [.. markers]).Add(new Panel()),
            frontLayer = Group("FrontLayer"),
        };
        parent.AddChild(Group(nameof(CharacterCostumeViewer), viewer.modelLayer, viewer.frontLayer).Add(viewer)
            .SetLayerBelow(parent.Layer));
        return viewer;
    }

    /// <summary>With any of the members of whom the player has lines in this category.</summary>
    public void Initialize(string categoryName, Side showSide) => Initialize(categoryName, 0, showSide);

    public void Initialize(string categoryName, uint characterId, Side showSide) =>
        Begin(CategoryType.System, showSide, () => MenuRole.OfCategory(categoryName, characterId));

    public void InitializeProfile(uint characterId, Side showSide) =>
        Begin(CategoryType.Profile, showSide, () => MenuRole.OfProfile(characterId));

    /// <summary>Hides member and window, and puts header and dialogs in front of the member to come.</summary>
    public void Initialize()
    {
        Boot();
        ScreenManager.Instance.SetupModelLayerMode();
        talkWindow.Init();
        Hide();
        CurrentState = State.Ready;
    }

    public void SetCharacterOffsetX(float offsetX) => this.offsetX = offsetX;

    /// <summary>Fades the member in as soon as the model has loaded. <see cref="Exit"/> ends the wait without the callback.</summary>
    public void ShowModel(Action? onFinish)
    {
        showing?.Stop();
        showing = VaskDeformUtil.Instance.StartRoutine(Show(onFinish));
    }

    /// <summary>Keeps touches from these parts of the page until it <see cref="LetsGo"/>.</summary>
    public void Hold(Action? onLetGo, params SceneObject[] ways)
    {
        SetOpen(false);
        holding?.Stop();
        holding = StartRoutine(UntilItLetsGo());

        IEnumerator UntilItLetsGo()
        {
            while (!LetsGo)
                yield return null;
            SetOpen(true);
            onLetGo?.Invoke();
        }

        void SetOpen(bool areOpen)
        {
            foreach (var collider in ways.SelectMany(static way => way.GetAllBelow<BoxCollider>()))
                collider.Enabled = areOpen;
        }
    }

    /// <summary>Any of the member's lines; without lines nothing happens.</summary>
    public void Talk()
    {
        if (role.Lines.Length > 0)
            Speak(role.Lines[Random.Shared.Next(role.Lines.Length)]);
    }

    public void Talk(MasterCommonsLook masterCommonsLook) => Speak(MenuRole.Line.Of(masterCommonsLook));

    public void CloseTalkWindow() => talkWindow.Close();

    /// <summary>The same member in another costume; call <see cref="ShowModel"/> again.</summary>
    public void ReloadModel(string key)
    {
        Release();
        Load(key);
    }

    /// <summary>The screen begins to leave. A member who stands there fades with it; one who is on the way doesn't come.</summary>
    public void Exit()
    {
        showing?.Stop();
        if (isBoot && CurrentState != State.Show)
            Release();
        CurrentState = State.Ready;
    }

    /// <summary>The screen has left. The model's motions and packed pictures are many megabytes, collected beside the game.</summary>
    public void Exited()
    {
        ScreenManager.Instance.RevertModelLayerMode();
        if (isBoot)
        {
            talkWindow.Init();
            Release();
            UseVoices("");
        }
        role = role with { Lines = [] };
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    protected override void OnDestroy()
    {
        showing?.Stop();
        loading?.Stop();
        download = null;
        if (SoundManager.Instance.Exists())
            UseVoices("");
    }

    void Boot()
    {
        if (isBoot)
            return;
        (isBoot, ShowFadeTime) = (true, VaskDeformModel.FADE_OPACITY_TIME);
        foreach (var side in Enum.GetValues<Side>())
            if (modelLayer.Child(side.ToString()) is { } marker)
                setupPotisionMap[side] = marker;

        (talkWindow, character) = (TalkWindow.MenuTemplate(), EventCharacter.Template());
        var button = Group("button").Add(new BoxCollider { Size = new(300, 700), Offset = new(0, -60) }).Put(new VaskUIButton());
        character.Object.AddChild(button.Calls(() =>
        {
            if (CurrentState == State.Show)
                OnClickCharacter?.Invoke();
        }));
        frontLayer.AddChild(talkWindow.Object.SetLayerBelow(frontLayer.Layer));
        modelLayer.AddChild(character.Object.SetLayerBelow(modelLayer.Layer));
    }

    /// <param name="choose">Gives none when the player has no lines; then the last member stays.</param>
    void Begin(CategoryType category, Side side, Func<MenuRole?> choose)
    {
        Initialize();
        (categoryType, showSide) = (category, side);
        try
        {
            role = choose() ?? role with { ModelKey = MenuRole.FallbackKey };
        }
        catch (KeyNotFoundException e)
        {
            Debug.LogError($"{e.Message} {e.StackTrace}");
            role = MenuRole.Fallback;
        }
        Load(role.ModelKey);
    }

    /// <summary>Also ends a fade that is under way, and closes a mouth that was cut off in the middle of a line.</summary>
    void Hide()
    {
        Model.Voice?.ResetLip();
        Model.FadeOpacity(0, 0);
        Model.SetOpacity(0);
        Model.IsRender = false;
    }

    IEnumerator Show(Action? onFinish)
    {
        while (CurrentState != State.LoadComplete)
            yield return null;
        CurrentState = State.Show;
        var x = (setupPotisionMap.GetValueOrDefault(showSide)?.X ?? 0) + offsetX;
        StepIn(x);
        talkWindow.Object.At(x, talkWindow.Object.Y, 0);
        if (Model.IsLoadSuccess)
        {
            Model.FadeOpacity(1, ShowFadeTime);
            Model.Voice!.SetLipSyncParam(true, 1, VaskDeformVoice.Mouth);
            Model.IsRender = true;
        }
        onFinish?.Invoke();
    }

    /// <summary>From the nearer edge of the screen, a little too far, and back.</summary>
    void StepIn(float x)
    {
        character.SetPositionX(x + (x < 0 ? -StepInWay : x > 0 ? StepInWay : 0));
        character.Object.Jump();
        character.MoveToSide(x, StepInTime, Ease.BackOut);
    }

    void Speak(MenuRole.Line line)
    {
        if (!isBoot)
            return;
        var cue = ClientConfig.IsAdditionalVoiceDL ? line.Voice ?? "" : "";
        if (Model.IsLoadSuccess)
            Act(line, cue);
        else if (cue != "")
            OnFinishTalkVoice?.Invoke();
        talkWindow.Init();
        talkWindow.SetWordsInfo(CharacterId, "", line.Serif ?? "", cue, EmotionType.Normal, null, null, MoveLips, enableAutoClose: false);
        talkWindow.Play();
    }

    void Act(MenuRole.Line line, string cue)
    {
        // Voices that could not be fetched, or have only just been chosen, leave the lips to the letters.
        var isVoiced = SoundManager.Instance.ExistsCueName(cue);
        Model.Voice!.LipControlMode = isVoiced ? VaskDeformVoice.LipMode.SyncVoice : VaskDeformVoice.LipMode.Manual;
        if (cue != "")
            SoundManager.Instance.StopVoice();
        if (isVoiced)
            Model.Voice.Play(cue, 1, null, _ => OnFinishTalkVoice?.Invoke());
        else if (cue != "")
            OnFinishTalkVoice?.Invoke();
        if (line.Motion is { Length: > 0 } motion)
            Model.Motion!.ChangeMotion(motion);
        if (line.Expression is { Length: > 0 } expression)
            Model.Expression!.ChangeMotion(expression);
    }

    /// <summary>Each level is held for two half letters.</summary>
    void MoveLips(uint characterId, bool isLastLetter)
    {
        if (!Model.IsLoadSuccess || Model.Voice is not { LipControlMode: VaskDeformVoice.LipMode.Manual } voice)
            return;
        if (isLastLetter)
        {
            voice.ResetLip();
            return;
        }
        lipLevelIndex = (lipLevelIndex + 1) % (2 * EventCharacter.LipLevels.Count);
        voice.MoveLipManual(EventCharacter.LipLevels[lipLevelIndex / 2]);
    }
}
