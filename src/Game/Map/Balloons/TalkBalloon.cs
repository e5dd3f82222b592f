using System.Numerics;
using Lanelight.Content;
using Lanelight.Home;

namespace Lanelight.Map;

/// <summary>What a character on the map says. It follows the character, but keeps its size at every zoom.</summary>
public sealed class TalkBalloon : Component
{
    const float FadeSeconds = 0.2f, SecondsPerLetter = 0.1f, LeastSeconds = 1;

    /// <summary>Longer texts take a second line.</summary>
    const float WidestLine = 250;

    /// <summary>How far the balloon's place lies above its anchor, as a share of its height.</summary>
    const float Rise = 0.4f;

    /// <summary>The room between two balloons of which one has been lifted.</summary>
    const float Gap = 6;

    /// <summary>The share of its way that a balloon takes in a step when it gives way.</summary>
    const float Pace = 0.25f;

    /// <summary>The middle of the "new" mark lies so far above the balloon's upper edge, which keeps it off the text.</summary>
    const float MarkRise = 16, MarkHeight = 44, MarkWidth = 66;

    /// <summary>So far from the balloon's corner is the middle of a mark.</summary>
    const float CornerMark = 14;

    /// <summary>The tail keeps at least so far from the balloon's corners.</summary>
    const float Corner = 26;

    static readonly Vector2 Padding = new(40, 18);

    SceneObject? targetTrans;
    Vector2 mouseOffset;
    Camera? mapCamera, uiCamera;
    Action? onClick;
    Action<TalkBalloon>? onFinish;

    /// <summary>None while it lasts by real time.</summary>
    MapClock? mapClock;

    /// <summary>Until it closes, by whichever clock.</summary>
    float timeLeft;

    /// <summary>From 0 while it is covered to 1.</summary>
    float shown;

    /// <summary>How far all but the tail's tip stands above its usual place.</summary>
    float lift;

    /// <summary>One of its own keeps another balloon's text from showing through it.</summary>
    public required Panel Panel { get; init; }

    /// <summary>All but the tail.</summary>
    public required SceneObject Body { get; init; }

    public required Sprite backSprite { get; init; }

    public required Sprite triangleWidget { get; init; }

    public required Label textLabel { get; init; }

    public required SceneObject talkSignObject { get; init; }

    /// <summary>At a place that home leaves free, for a speaker whose own "new" mark it covers. Each play switches it off.</summary>
    public required SceneObject NewMark { get; init; }

    public required BoxCollider collider2D { get; init; }

    /// <summary>All who are in the area.</summary>
    public Dictionary<uint, MapObjectCharacter> Neighbours { get; set; } = [];

    public required ScaleTweener inoutAnim { get; init; }

    /// <summary>Who it has played for last.</summary>
    public uint CharacterId { get; private set; }

    public bool IsPlay { get; private set; }

    public Vector2 ContentSize => backSprite.Size;

    /// <summary>Its speaker's; each play begins with 1.</summary>
    public float Alpha { get; set; }

    /// <summary>Whether home's buttons or the view's top cut it wherever its tail reaches; it neither shows then nor takes taps.</summary>
    public bool IsCovered { get; private set; }

    public string Text
    {
        get;
        set
        {
            textLabel.Text = field = value;
            FitText();
        }
    } = "";

    public static SceneObject Template()
    {
        var (back, tail) = (Piece("Back", "talk_back", MapSprites.Foot), Piece("Tail", "talk_tail", new(0.5f, 1)));
        var (label, marks) = (Label("Text", Type.Strong), BalloonEmoteController.Template());
        var mark = Group("New").Add(new Sprite { Image = MapSprites.Atlas["mark_new"], Width = MarkWidth, Height = MarkHeight });
        marks.Object.AddChild(mark);
        var touch = Group("Touch").Put(new BoxCollider { Enabled = false });
        var body = Group("Body", back, label, marks, touch);
        var tween = new ScaleTweener { From = Vector2.Zero, Duration = FadeSeconds, Enabled = false };
        var panel = new Panel();
        var balloon = Group("TalkBalloon", body, tail).Add(panel).Add(tween).Put(new TalkBalloon
        {
            Panel = panel,
            Body = body,
            backSprite = back,
            triangleWidget = tail,
            textLabel = label,
            talkSignObject = marks,
            NewMark = mark,
            collider2D = touch,
            inoutAnim = tween,
        });
        touch.Object.Put(new VaskUIButton()).Calls(balloon.OnClickBalloon);
        return balloon.Hidden();
    }

    /// <param name="mouseOffset">From the target, in map units.</param>
    public void SetHUD(SceneObject target, Vector2 mouseOffset, Camera mapCamera, Camera uiCamera) =>
        (targetTrans, this.mouseOffset, this.mapCamera, this.uiCamera) = (target, mouseOffset, mapCamera, uiCamera);

    public void SetDepth(int depth)
    {
        (backSprite.Depth, triangleWidget.Depth, textLabel.Depth) = (depth, depth + 1, depth + 2);
        foreach (var mark in talkSignObject.Children)
            mark.Get<Widget>()?.Depth = depth + 2;
    }

    /// <summary>Stays as long as the text takes to read, in real time.</summary>
    public void Play(uint characterId, string talkText, string voiceId, Action<TalkBalloon>? onFinish)
    {
        (mapClock, timeLeft) = (null, talkText.Length * SecondsPerLetter + LeastSeconds);
        Open(characterId, talkText, voiceId, cutFadeIn: false, onFinish);
    }

    /// <summary>Stays for so many ticks, and so for as long as the clock is stopped.</summary>
    public void PlayDependMapClock(MapClock mapClock, float durationTick, uint characterId, string talkText, string voiceId,
        bool cutFadeIn, Action<TalkBalloon>? onFinish)
    {
        (this.mapClock, timeLeft) = (mapClock, MathF.Max(durationTick * MapClock.TICK_UNIT, float.Epsilon));
        Open(characterId, talkText, voiceId, cutFadeIn, onFinish);
    }

    /// <summary>Gone at once; nobody hears of an end.</summary>
    public void Stop() => (IsPlay, Object.Scale, Object.Active) = (false, Vector2.Zero, false);

    /// <summary>Makes it tappable until its next play.</summary>
    public void SetClickEvent(Action onClickEvent)
    {
        (onClick, collider2D.Enabled) = (onClickEvent, true);
        (collider2D.Offset, collider2D.Size) = (new(0, backSprite.Object.Y + backSprite.Height / 2), ContentSize);
    }

    public void OnClickBalloon() => onClick?.Invoke();

    /// <summary>How far it must be lifted to be clear of a balloon whose speaker stands lower; 0 when that isn't in its way.</summary>
    public float LiftOver(TalkBalloon other)
    {
        var (tip, otherTip) = (Object.Y + backSprite.Object.Y, other.Object.Y + other.backSprite.Object.Y);
        var isHigher = tip > otherTip || (tip == otherTip && CharacterId > other.CharacterId);
        var apart = MathF.Abs(Object.X + Body.X - other.Object.X - other.Body.X);
        if (!isHigher || apart > (ContentSize.X + other.ContentSize.X) / 2 + Gap)
            return 0;
        var mark = other.NewMark.Active ? MarkRise + MarkHeight / 2 : 0;
        return MathF.Max(0, otherTip + other.lift + other.ContentSize.Y + mark + Gap - tip);
    }

    /// <summary>One step of the way there. The tail grows, so that its tip stays over the speaker.</summary>
    public void LiftTowards(float wanted) => SetLift(MathF.Abs(wanted - lift) < 0.5f ? wanted : Between.At(lift, wanted, Pace));

    protected override void OnUpdate()
    {
        if (timeLeft > 0)
        {
            timeLeft -= mapClock?.ProgressTime ?? Time.UnscaledDelta;
            if (timeLeft <= 0)
                inoutAnim.PlayReverse();
        }
        else if (!inoutAnim.Enabled)
        {
            Stop();
            onFinish?.Invoke(this);
        }
    }

    protected override void OnLateUpdate()
    {
        if (!targetTrans.Exists())
        {
            Stop();
            return;
        }
        Follow();
        shown = Between.At(shown, IsCovered ? 0 : 1, Pace);
        Panel.Alpha = Alpha * shown;
        collider2D.Enabled = onClick != null && !IsCovered;
    }

    static Sprite Piece(string name, string image, Vector2 pivot) =>
        Group(name).Put(new Sprite { Image = MapSprites.Atlas[image], Pivot = pivot }).AtNaturalSize();

    void Open(uint characterId, string talkText, string voiceId, bool cutFadeIn, Action<TalkBalloon>? onFinish)
    {
        // Switched on afresh, it takes its late step after those of the camera and the characters.
        Stop();
        (CharacterId, IsPlay, Object.Active, Text, Alpha) = (characterId, true, true, talkText, 1);
        (this.onFinish, onClick, collider2D.Enabled, NewMark.Active) = (onFinish, null, false, false);
        SetLift(0);
        if (voiceId.Length > 0)
            SoundManager.Instance.PlayVoice(voiceId, 1);
        inoutAnim.Restart(skipToEnd: cutFadeIn);
        if (targetTrans.Exists())
            Follow();
        Body.X = 0;
        Body.X = WayAside();
        shown = IsCovered ? 0 : 1;
        Panel.Alpha = shown;
    }

    /// <summary>Two lines are about equally long, and the balloon is as wide as they come out.</summary>
    void FitText()
    {
        textLabel.Overflow = Overflow.Resize;
        var (oneLine, lineHeight) = (textLabel.Width, textLabel.Height);
        if (oneLine > WidestLine)
        {
            (textLabel.Overflow, textLabel.Width) = (Overflow.ResizeHeight, oneLine / 2);
            while (textLabel.Height > 2.5f * lineHeight && textLabel.Width < oneLine)
                textLabel.Width += textLabel.FontSize;
        }
        backSprite.Size = Vector2.Max(textLabel.PrintedSize + Padding, new Vector2(60, 0));

        // The tail ends just over the head, however high the balloon is.
        var bottom = backSprite.Object.Y = -Rise * backSprite.Height;
        textLabel.Object.Y = bottom + backSprite.Height / 2;
        talkSignObject.At(backSprite.Width / 2 - CornerMark, bottom + backSprite.Height + MarkRise);
        SetLift(lift);
    }

    void SetLift(float height)
    {
        triangleWidget.Height += height - lift;
        Body.Y = lift = height;
        triangleWidget.Object.Y = backSprite.Object.Y + 2 + lift;
    }

    void Follow()
    {
        var anchor = targetTrans!.WorldPosition + new Vector3(mouseOffset * Display.UnitScale, 0);
        var local = Object.Parent!.ToLocal(uiCamera!.FromCamera(mapCamera!, anchor));
        Object.At(local.X, local.Y + Rise * ContentSize.Y);
        Body.X = Between.At(Body.X, WayAside(), Pace);
    }

    /// <summary>
    /// How far it stands beside its tail, as far as that can reach, so that home's buttons don't cover it and it covers nobody's face;
    /// notes whether it is cut all the same. Where it stands doesn't depend on its lift, which depends on that.
    /// </summary>
    float WayAside()
    {
        var text = new Box(Object.X - ContentSize.X / 2, Object.Y + backSprite.Object.Y, ContentSize.X, ContentSize.Y);
        var (reach, viewTop) = (MathF.Max(0, text.Width / 2 - Corner), Display.ActiveHeight / 2);
        var (left, right) = ScreenLayerHome.ClearWidth(viewTop - text.Top);
        var aside = PastFaces(text, Math.Clamp(left - text.Left, -reach, reach), Math.Clamp(right - text.Right, -reach, reach));

        PlaceMark(text with { Left = text.Left + aside, Bottom = text.Bottom + lift });
        var liftedTop = text.Top + lift;
        var lifted = ScreenLayerHome.ClearWidth(viewTop - liftedTop);
        IsCovered = text.Bottom < ScreenLayerHome.ClearBelow(0).Bottom - Corner || liftedTop > viewTop + Padding.Y / 2
            || text.Left + aside < lifted.Left - Corner || text.Right + aside > lifted.Right + Corner;
        return aside;
    }

    /// <summary>At the text's upper right corner, at the left one, or beside the text when home's banner reaches over both.</summary>
    void PlaceMark(Box text)
    {
        var belowTop = Display.ActiveHeight / 2 - text.Top - MarkRise - MarkHeight / 2;
        var farthest = ScreenLayerHome.ClearWidth(belowTop - ScreenLayerHome.BannerDots).Right - MarkWidth / 2;
        if (text.Right - CornerMark <= farthest)
            NewMark.At(0, 0);
        else if (text.Left + CornerMark <= farthest)
            NewMark.At(2 * CornerMark - text.Width, 0);
        else
            NewMark.At(CornerMark - text.Width - MarkWidth / 2, -MarkRise - text.Height / 2);
    }

    /// <summary>The shortest way that leaves others' faces and marks free, or most of them. It isn't changed for a little.</summary>
    float PastFaces(Box text, float least, float most)
    {
        var (best, lowest) = (0f, float.PositiveInfinity);
        Try(0);
        Try(least);
        Try(most);
        foreach (var neighbour in Neighbours.Values)
        {
            TryBeside(neighbour.FaceInView);
            TryBeside(neighbour.MarkInView);
        }
        return best;

        void TryBeside(Box thing)
        {
            if (thing.Bottom >= text.Top || thing.Top <= text.Bottom)
                return;
            Try(thing.Left - text.Right);
            Try(thing.Right - text.Left);
        }

        void Try(float way)
        {
            way = Math.Clamp(way, least, most);
            var moved = text with { Left = text.Left + way };
            var cost = MathF.Abs(way) + MathF.Abs(way - Body.X) / 2;
            foreach (var neighbour in Neighbours.Values)
                if (neighbour.CharacterId != CharacterId)
                    cost += 5 * (Covered(neighbour.FaceInView, moved) + Covered(neighbour.MarkInView, moved));
            if (cost < lowest)
                (best, lowest) = (way, cost);
        }
    }

    /// <summary>How much of a thing lies behind the text: its covered width, if all of its height is covered.</summary>
    static float Covered(Box thing, Box text)
    {
        var width = MathF.Min(thing.Right, text.Right) - MathF.Max(thing.Left, text.Left);
        var height = MathF.Min(thing.Top, text.Top) - MathF.Max(thing.Bottom, text.Bottom);
        return width > 0 && height > 0 ? width * height / thing.Height : 0;
    }
}
