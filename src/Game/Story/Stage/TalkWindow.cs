using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Story;

public enum EmotionType { Normal, Anger, Sadness, Joy }

/// <summary>Shows a speaker's page letter by letter, and ends it at a tap, or by itself in automatic and skip mode.</summary>
public sealed partial class TalkWindow : Component
{
    const float wordInterval = 0.08f, autoTextNextPageDelay = 3, LongestVoice = 15, AfterVoice = 0.5f;
    const float OpenTime = 0.2f, CloseTime = 0.1f, FadeTime = 0.15f, AutoBlink = 0.5f, SkipBlink = 0.1f;
    const float HeightOverEdge = 95;
    const string FadeTween = "moveVisible";

    Panel rootPanel = null!;
    uint characterId;
    string useVoiceId = "";

    /// <summary>The page with its line breaks fixed beforehand, so that no word jumps to the next line while it is written.</summary>
    string brokenWords = "";

    /// <summary>One more than the number of letters shown.</summary>
    int visibleWordLength;

    /// <summary>Seconds that the last wait ran over: frames don't divide a letter's time, and the pace must hold all the same.</summary>
    float overshoot;
    bool isAutoClose;
    OnFinishPlayDelegate? onFinishPlay;
    OnVisibleOneLetterDelegate? onVisibleOneLetter;
    OnVisibleOneLetterDelegate? onCallHalfLetter;
    Action? onFinishOpen;
    TalkLogWindow? talkLogWindow;
    Tween? scaling;
    Routine? showWordsRoutine;
    Routine? visibleAnimationRoutine;

    public delegate void OnFinishPlayDelegate();

    public delegate void OnVisibleOneLetterDelegate(uint characterId, bool isLastLetter);

    public enum WindowState { Open, Close }

    public WindowState windowState { get; private set; } = WindowState.Close;

    public string Words { get; private set; } = "";

    public EmotionType emotion { get; private set; }

    /// <summary>Setting this and the next only stores the flag; see <see cref="SetAutoMode"/>.</summary>
    public bool IsAutoMode { get; set; }

    public bool IsSkipMode { get; set; }

    public bool IsPause { get; set; }

    /// <summary>Its owner sets it when the page's voice has ended.</summary>
    public bool IsFinishVoice { get; set; }

    /// <summary>Shows a stand-in for the speaker's name, for a scene that runs without the tables.</summary>
    public bool IsLocalDebug { get; set; }

    bool IsFullyShown => Words.Length < visibleWordLength;

    bool IsPageDone => !clickCollider.Enabled;

    /// <summary>Closed, hidden and empty, with both modes off, and sized for the window's shape.</summary>
    public void Init()
    {
        FitShape();
        (IsAutoMode, IsSkipMode, emotion, windowState) = (false, false, EmotionType.Normal, WindowState.Close);
        (Words, brokenWords, wordsLabel.Text) = ("", "", "");
        (endIconObj.Active, nameFrameSprite.Object.Active, clickCollider.Enabled) = (false, false, false);
        ShowIndicator(false);
        (scaling, onFinishOpen) = (null, null);
        WindowObject.StopTweens();
        WindowObject.Scale = Vector2.Zero;
        Object.Active = false;
        Object.StopTween(FadeTween);
        rootPanel.Alpha = 1;
    }

    /// <summary>The next page. Without a display name the character's first name shows; character 0 has none.</summary>
    public void SetWordsInfo(uint characterId, string? displayName, string words, string? voieceId, EmotionType emotionType,
        OnFinishPlayDelegate? onFinishedEvent, OnVisibleOneLetterDelegate? onVisibleOneLetterEvent,
        OnVisibleOneLetterDelegate? onCallHalfLetterEvent, bool enableAutoClose)
    {
        (this.characterId, Words, brokenWords, emotion) = (characterId, words, BreakLines(words), emotionType);
        (onFinishPlay, onVisibleOneLetter, onCallHalfLetter) = (onFinishedEvent, onVisibleOneLetterEvent, onCallHalfLetterEvent);
        (isAutoClose, IsPause, IsFinishVoice) = (enableAutoClose, false, false);
        useVoiceId = voieceId != null && SoundManager.Instance.ExistsCueName(voieceId) ? voieceId : "";

        var speaker = characterId == 0 || IsLocalDebug ? null : MasterDataManager.Instance.GetMasterCharacterInfo(characterId);
        ShowSpeaker(speaker?.bandId, displayName is { Length: > 0 } ? displayName
            : IsLocalDebug ? Word("talkWindow_debugName")
            : speaker?.firstName ?? "");
        talkLogWindow?.AddLog(characterId, nameLabel.Text, words, null);
    }

    /// <summary>The back-log that gets every page from now on.</summary>
    public void SetRefTalkLogWindow(TalkLogWindow? talkLogWindow) => this.talkLogWindow = talkLogWindow;

    public void Open()
    {
        (Object.Active, IsPause) = (true, false);
        ScaleFrame(1, OpenTime, Ease.BackOut, onCompleteOpen);
    }

    public void Close()
    {
        endIconObj.Active = false;
        ScaleFrame(0, CloseTime, Ease.Linear, onCompleteClose);
    }

    /// <summary>Writes the page; a window that is closed, or closing, opens first.</summary>
    public void Play()
    {
        showWordsRoutine?.Stop();
        if (windowState == WindowState.Close || scaling != null)
        {
            (onFinishOpen, wordsLabel.Text, nameFrameSprite.Object.Active) = (Play, "", false);
            Open();
            return;
        }
        (endIconObj.Active, nameFrameSprite.Object.Active) = (false, usesNamePlate || nameLabel.Text.Length > 0);

        // A skipped page ends within this call, and its owner may already have begun the next.
        if (StartRoutine(showWords()) is { HasEnded: false } writing)
            showWordsRoutine = writing;
    }

    /// <summary>Shows the rest of the page at once, or ends a page that is fully shown.</summary>
    public void OnClick()
    {
        if (!IsFullyShown)
        {
            (wordsLabel.Text, visibleWordLength) = (brokenWords, Words.Length + 1);
            return;
        }
        if (!IsSkipMode && !IsAutoMode)
            SoundManager.Instance.PlaySEOneShot("SE_UI_SKIP");
        (clickCollider.Enabled, endIconObj.Active) = (false, false);
        if (isAutoClose)
            Close();
        onFinishPlay?.Invoke();
    }

    /// <summary>A page that is waiting for its tap goes on at once.</summary>
    public void SetAutoMode(bool activeAutoMode)
    {
        IsAutoMode = activeAutoMode;
        ChangeMode(activeAutoMode, AutoBlink);
    }

    public void SetSkipMode(bool activeSkipMode)
    {
        IsSkipMode = activeSkipMode;
        ChangeMode(activeSkipMode, SkipBlink);
    }

    public void SetVisible(bool isVisible)
    {
        var target = isVisible ? 1 : 0;
        Object.StopTween(FadeTween);
        if (!Object.ActiveInScene)
            rootPanel.Alpha = target;
        else if (rootPanel.Alpha != target)
            Object.Animate(rootPanel.Alpha, target, FadeTime, alpha => rootPanel.Alpha = alpha, Ease.Linear).Named(FadeTween);
    }

    public void SetActiveClickCollider(bool isActive) => clickCollider.Object.Active = isActive;

    public string GetVisibleWords() => wordsLabel.Text;

    /// <summary>Space and Enter count as a tap on that area, so whatever covers it holds them off too.</summary>
    internal static bool IsTurnedByKey(SceneObject tapArea)
    {
        if (!MainKey.WentDown || Scene.ObjectAt(tapArea) != tapArea)
            return false;
        MainKey.Use(tapArea);
        return true;
    }

    protected override void OnWake()
    {
        rootPanel = Get<Panel>()!;
        Init();
    }

    protected override void OnUpdate()
    {
        if (isTurnedByKeys && IsTurnedByKey(clickCollider.Object))
            OnClick();
    }

    protected override void OnEnable()
    {
        Display.Resized += FitShape;
        FitShape();
    }

    protected override void OnDisable() => Display.Resized -= FitShape;

    protected override void OnDestroy() => visibleAnimationRoutine?.Stop();

    void FitShape()
    {
        var ratio = ScreenManager.Instance.ContentScaleRatio;
        Object.Scale = new Vector2(MathF.Min(ratio, maxWindowWidth / frameSprite.Width));
        if (Get<CameraAnchor>() is { } anchor)
            anchor.PixelOffset = anchor.PixelOffset with { Y = ratio * HeightOverEdge };
    }

    /// <summary>Only the latest of several gets to its end.</summary>
    void ScaleFrame(float scale, float seconds, Curve curve, Action onComplete)
    {
        scaling?.Stop();
        var tween = scaling = WindowObject.ScaleTo(scale, seconds, curve);
        tween.Then(() =>
        {
            if (scaling != tween)
                return;
            scaling = null;
            onComplete();
        });
    }

    void onCompleteOpen()
    {
        windowState = WindowState.Open;
        setupClickRange();
        var next = onFinishOpen;
        onFinishOpen = null;
        next?.Invoke();
    }

    void onCompleteClose()
    {
        windowState = WindowState.Close;
        if (!IsPause)
            (wordsLabel.Text, nameFrameSprite.Object.Active) = ("", false);
    }

    void setupClickRange()
    {
        if (clickCollider.Get<Widget>() is { } area)
            clickCollider.Size = area.Size;
        else
            Debug.LogError("<<TalkWindow.initClickRange>> click judge widget is null");
    }

    IEnumerator showWords()
    {
        (clickCollider.Enabled, visibleWordLength, wordsLabel.Text) = (true, 1, "");
        var isEnd = Words.Length == 0;
        while (!isEnd)
        {
            while (IsPause)
                yield return null;
            if (IsSkipMode && !IsFullyShown)
                OnClick();
            if (!IsFullyShown)
                wordsLabel.SetText(brokenWords.AsSpan(0, visibleWordLength++));
            isEnd = IsFullyShown;
            onVisibleOneLetter?.Invoke(characterId, isEnd);
            onCallHalfLetter?.Invoke(characterId, isEnd);
            if (isEnd)
                break;
            foreach (var frame in Pass(wordInterval / 2))
                yield return frame;
            onCallHalfLetter?.Invoke(characterId, isEnd);
            foreach (var frame in Pass(wordInterval / 2))
                yield return frame;
        }
        foreach (var frame in EndPage())
            yield return frame;
    }

    /// <summary>A page that a tap has ended meanwhile is not ended again.</summary>
    IEnumerable EndPage()
    {
        if (IsAutoMode && !IsSkipMode && !IsPageDone)
        {
            endIconObj.Active = isAutoTextModeEndSign;
            foreach (var frame in StayInAutoMode())
                yield return frame;
        }
        if (IsPageDone)
            yield break;
        if (IsAutoMode || IsSkipMode)
            OnClick();
        else
            endIconObj.Active = true;
    }

    IEnumerable Pass(float seconds)
    {
        for (overshoot -= seconds; overshoot < 0; overshoot += Time.Delta)
            yield return null;
    }

    /// <summary>Ends early when the mode is turned off, so that the end icon shows that the page waits for a tap.</summary>
    IEnumerable StayInAutoMode()
    {
        var hasVoice = useVoiceId.Length > 0;
        bool IsOver(float clock) => hasVoice ? IsFinishVoice || clock >= LongestVoice : clock >= autoTextNextPageDelay;
        for (var clock = 0f; IsAutoMode && !IsOver(clock); clock += Time.Delta)
            yield return null;
        for (var clock = 0f; IsAutoMode && hasVoice && clock < AfterVoice; clock += Time.Delta)
            yield return null;
    }

    void ChangeMode(bool isTurnedOn, float blinkTime)
    {
        if (isTurnedOn || !(IsAutoMode || IsSkipMode))
            ShowIndicator(isTurnedOn);
        autoLabel.Text = Word(IsSkipMode ? "talkWindow_skip" : "talkWindow_auto");
        if (!isTurnedOn)
            return;
        visibleAnimationRoutine = VaskDeformUtil.Instance.StartRoutine(visibleAnimation(blinkTime));
        if (IsFullyShown && !IsPageDone)
            OnClick();
    }

    void ShowIndicator(bool isShown)
    {
        visibleAnimationRoutine?.Stop();
        autoSprite.Object.Active = isShown;
    }

    IEnumerator visibleAnimation(float duration)
    {
        while (true)
        {
            yield return Wait.Seconds(duration);
            autoSprite.Object.Active = !autoSprite.Object.Active;
        }
    }
}
