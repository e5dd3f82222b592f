using System.Numerics;

namespace Lanelight.Tutorial;

/// <summary>
/// Draws the eye to one thing: a bouncing arrow, a grey-out with a hole, a raised copy of a button, a guide text. Only the guide
/// text takes touches; a guided screen switches off by itself what must not be pressed. Angles are degrees clockwise from above.
/// </summary>
public sealed class TutorialHighlight : Component
{
    const float ANIMATION_DISTANCE = 25, ANIMATION_SPEED = 0.3f, SquashTime = 0.1f;
    const int highLihgtDepthOffset = 100;
    const float Greyness = 0.68f, GreyOutTime = 0.25f;

    /// <summary>Covers the screen also from a parent that is small or far from the middle.</summary>
    static readonly Vector2 Everything = new(8000);

    SceneObject? copyObject;
    SceneObject? followed;
    Vector3 followedPlace;
    Action? onClickTextWindowCollider;

    /// <summary>Stands at the arrow's resting point.</summary>
    public required SceneObject arrowObject { get; init; }

    /// <summary>The arrow itself, which turns and bounces.</summary>
    public required Sprite animArrowObject { get; init; }

    public required HoleCover grayoutObject { get; init; }

    /// <summary>The rim of light in the hole; the hole follows its place, size and scale.</summary>
    public required Sprite maskObject { get; init; }

    public required SceneObject textWindowObject { get; init; }

    public required ScaleTweener textWindow { get; init; }

    public required Label naviText { get; init; }

    internal static SceneObject DefaultParent => ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_DialogTop)!;

    /// <summary>From the target to the arrow.</summary>
    Vector3 Direction => new(-MathF.Sin(Turn), MathF.Cos(Turn), 0);

    float Turn => float.DegreesToRadians(animArrowObject.Object.Rotation);

    internal static TutorialHighlight Create(SceneObject parent) =>
        WidgetUtil.InstantiateTemplate(Template, parent, nameof(TutorialHighlight)).Get<TutorialHighlight>()!;

    /// <summary>Moves below the parent, with all parts hidden.</summary>
    public void Init(SceneObject parent)
    {
        Object.SetParent(parent);
        (Object.Position, Object.Scale) = (default, Vector2.One);
        Object.SetLayerBelow(parent.Layer);
        arrowObject.Active = grayoutObject.Object.Active = maskObject.Object.Active = textWindowObject.Active = false;
        copyObject?.Destroy();
        followed = null;
    }

    /// <summary>Takes arrow, hole and copy along with what they point at: it moves when the window changes its shape.</summary>
    public TutorialHighlight Follow(SceneObject target)
    {
        (followed, followedPlace) = (target, Object.ToLocal(target.WorldPosition));
        return this;
    }

    /// <summary>Greys out all but a hole of this size around the arrow's target.</summary>
    public void HighLight(int width, int height)
    {
        maskObject.Size = new(width, height);
        maskObject.Object.Active = true;
        SetMaskScale(1, 1);
        GreyOut();
    }

    /// <summary>Greys out the screen and shows a copy of the target above that. Touches go through the copy.</summary>
    public void HighLightObject(SceneObject target)
    {
        copyObject?.Destroy();
        GreyOut();
        copyObject = target.Copy();
        (copyObject.Position, copyObject.Scale) = (Object.ToLocal(target.WorldPosition), Vector2.One);
        foreach (var collider in copyObject.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Enabled = false;
        WidgetUtil.OffsetDepth(copyObject, highLihgtDepthOffset, includeChildren: true);
        copyObject.SetLayerBelow(Object.Layer);
        Object.AddChild(copyObject);
        copyObject.SiblingIndex = textWindowObject.SiblingIndex;
        Follow(target);
    }

    public void SetArrow(SceneObject target, float angle, float distance) => SetArrow(target.WorldPosition, angle, distance);

    /// <summary>The arrow swings out by its distance once, then bounces around its resting point.</summary>
    public void SetArrow(Vector3 worldPosition, float angle, float distance)
    {
        var arrow = animArrowObject.Object;
        arrowObject.Active = true;
        arrow.StopTweens();
        (arrow.Rotation, arrow.Scale) = (-angle, Vector2.One);
        SetArrowPosition(Object.ToLocal(worldPosition), distance);
        arrow.Position = Direction * ANIMATION_DISTANCE;
        Object.Jump();
        Fall(distance);
    }

    /// <summary>Moves the hole to a place within the overlay, and the arrow so far beside it.</summary>
    public void SetArrowPosition(Vector3 localPosition, float distance)
    {
        maskObject.Object.At(localPosition.X, localPosition.Y);
        arrowObject.Position = maskObject.Object.Position + Direction * distance;
        CutHole();
    }

    public void SetArrowDepth(int depth) => (animArrowObject.Depth, grayoutObject.Depth, maskObject.Depth) = (depth, depth - 1, depth - 2);

    public void SetMaskScale(float x, float y)
    {
        maskObject.Object.Scale = new(x, y);
        CutHole();
    }

    /// <summary>Shows a guide text. A tap anywhere on the screen answers it.</summary>
    public void SetTextWindow(string key, Vector3 localPosition, Action? onClick)
    {
        textWindowObject.Active = true;
        naviText.Text = Word(key);
        textWindow.Object.Position = localPosition;
        onClickTextWindowCollider = onClick;
        textWindow.ResetToBeginning();
        textWindow.PlayForward();
    }

    public void OnClickTextWindowCollider() => onClickTextWindowCollider?.Invoke();

    public void Close() => Object.Destroy();

    protected override void OnLateUpdate()
    {
        if (!followed.Exists())
            return;
        var way = Object.ToLocal(followed.WorldPosition) - followedPlace;
        if (way == default)
            return;
        followedPlace += way;
        maskObject.Object.Position += way;
        arrowObject.Position += way;
        if (copyObject.Exists())
            copyObject.Position += way;
        CutHole();
    }

    void GreyOut()
    {
        CutHole();
        if (grayoutObject.Object.Active)
            return;
        (grayoutObject.Object.Active, grayoutObject.Alpha) = (true, 0);
        grayoutObject.Object.FadeTo(Greyness, GreyOutTime, Ease.QuadOut).Named("Fade");
    }

    void CutHole()
    {
        var mask = maskObject.Object;
        grayoutObject.HoleCenter = new(mask.X, mask.Y);
        grayoutObject.HoleSize = maskObject.Size * mask.Scale;
        grayoutObject.HoleScale = mask.Active ? 1 : 0;
    }

    void Fall(float distance)
    {
        animArrowObject.Object.ScaleTo(new Vector2(1.2f, 0.8f), SquashTime, Ease.QuadIn).After(ANIMATION_SPEED - SquashTime);
        MoveArrow(distance, Ease.QuadIn, Rise);
    }

    void Rise()
    {
        animArrowObject.Object.ScaleTo(1, SquashTime, Ease.QuadOut);
        MoveArrow(ANIMATION_DISTANCE, Ease.QuadOut, () => Fall(-ANIMATION_DISTANCE));
    }

    /// <summary>A move that a new arrow has stopped ends its bounce.</summary>
    void MoveArrow(float distance, Curve curve, Action next)
    {
        var move = animArrowObject.Object.MoveTo(Direction * distance, ANIMATION_SPEED, curve);
        move.Then(() =>
        {
            if (move.HasArrived)
                next();
        });
    }

    static SceneObject Template()
    {
        var mask = Picture("Mask", "guide_rim");
        var grey = Group("Grayout")
            .Put(new HoleCover { Color = Palette.Night, Size = Everything, Hole = Art.Image("guide_hole"), Depth = 1 });
        var arrow = Picture("Graphic", "guide_arrow");
        (arrow.Pivot, arrow.Depth) = (new(0.5f, 0.36f), 10 * highLihgtDepthOffset);
        var holder = Group("Arrow", arrow);

        var text = Label("Text", Type.Heading).Within(540, 2).At(0, 4);
        var more = Picture("More", "icon_font_triangle_pink");
        more.Object.Add(new PositionTweener
        {
            From = new(286, -46, 0),
            To = new(296, -46, 0),
            Curve = Ease.QuadInOut,
            Loop = LoopMode.PingPong,
        });
        var window = Picture("Window", "window", 680, 170).Object
            .AddChildren(Picture("Lamp", "guide_lamp").At(-314, 64), text, more)
            .Put(new ScaleTweener { From = new(0.6f), Duration = 0.25f, Curve = Ease.BackOut, Enabled = false });
        var tap = Group("TextWindow", window).Add(new Panel()).Add(new BoxCollider { Size = Everything })
            .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 });

        var highlight = new TutorialHighlight
        {
            arrowObject = holder,
            animArrowObject = arrow,
            grayoutObject = grey,
            maskObject = mask,
            textWindowObject = tap.Object,
            textWindow = window,
            naviText = text,
        };
        tap.Calls(highlight.OnClickTextWindowCollider);
        return Group(nameof(TutorialHighlight), mask, grey, holder, tap).Add(new Panel()).Add(highlight);
    }
}
