using System.Numerics;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Map;

/// <summary>Somebody in an area. It does nothing but play the parts that the action-set controller gives it.</summary>
public sealed partial class MapObjectCharacter : MapObjectDynamic, IKickCharacter
{
    /// <summary>Not to be seen, on the map, or tapped for its scenario.</summary>
    public enum State { NotBirth, PlayActionSet, Select }

    public const float CHARACTER_COLLIDER_Z_BASE = -4000;
    public static readonly Color SPAWN_COLOR = ColorUtility.WHITE_ALPHA_1, INIT_COLOR = ColorUtility.WHITE_ALPHA_0;
    public static readonly Vector2 SkeletalCharacterScaleRatio = VaskSkeletalModel.SCALE_RATIO;

    /// <summary>How far the "new" mark stands above the body.</summary>
    const float MarkHeight = 64;

    /// <summary>The mark's foot, and how far it can leave that place without covering the face.</summary>
    const float MarkY = 252, MarkRoom = 45;

    /// <summary>What a member covers and takes taps in, from the feet.</summary>
    static readonly Box body = Box.Around(new(0, 120), new(180, 270));

    /// <summary>What others' words shouldn't cover, from the feet.</summary>
    static readonly Box face = Box.Around(new(0, 165), new(90, 90)), mark = Box.Around(new(0, 287), new(66, 64));

    const float ScenarioFadeSeconds = 0.25f, HideDelay = 0.125f, ShowDelay = 0.25f;

    /// <summary>The area items that the current part animates, by their categories.</summary>
    readonly Dictionary<int, MapObjectAreaItem> unionAreaItems = [];

    MapController mapController = null!;
    MapClock mapClock = null!;
    GestureTrigger cameraTouchTrigger = null!;
    State beforeState;

    /// <summary>The colour that its steps ask for, which it shows unless a scenario has hidden it.</summary>
    Color backupColor = INIT_COLOR;
    bool isHiddenForScenario;
    Vector2 markShift;

    public required SceneObject boneAnimObjectParent { get; init; }

    public required CharacterFader colorFader { get; init; }

    public required CharacterInfoIcon infoIcon { get; init; }

    public required MapCharacterEmoticon emoticon { get; init; }

    public uint CharacterId { get; private set; }

    /// <summary>There from the set-up on.</summary>
    public VaskSkeletalModelCharacter Model { get; private set; } = null!;

    public State CurrentState { get; private set; }

    public QuestStatusData[]? HaveQuests { get; private set; }

    /// <summary>What a tap opens; empty for none.</summary>
    public string HaveScenarioId { get; private set; } = "";

    public uint ActionSetId => CurrentActionSetDetailPlayer?.actionSetId ?? 0;

    public ActionSetDetail.ReactionType ReactionType => CurrentActionSetDetailPlayer?.detail.reactionType ?? default;

    public string ReactionTypeBelongId => CurrentActionSetDetailPlayer?.detail.reactionTypeBelongId ?? "0";

    public override MapObjectRoleType RoleType => MapObjectRoleType.Character;

    public override Vector2 Size => Model.PixcelSize;

    /// <summary>What it covers of the area.</summary>
    public Box Outline => body.Transformed(Matrix3x2.CreateTranslation(Object.X, Object.Y));

    /// <summary>Where <see cref="FindFace"/> has found it, in interface units from the view's middle; empty if it doesn't show.</summary>
    public Box FaceInView { get; private set; }

    /// <inheritdoc cref="FaceInView"/>
    public Box MarkInView { get; private set; }

    /// <summary>Who is drawn in front is touched first.</summary>
    public static float ColliderZ(Vector3 calcPosition) => CHARACTER_COLLIDER_Z_BASE - DrawOrderAt(calcPosition) / 100f;

    public static SceneObject Template()
    {
        var (figure, collider) = (new SceneObject("Figure"), new SceneObject("Collider"));
        var (mark, emoticon) = (CharacterInfoIcon.Template().At(0, MarkY), MapCharacterEmoticon.Template());
        return new SceneObject("MapCharacter")
            .AddChildren(figure, mark, new SceneObject("Head").At(0, 225).Sized(1.8f).AddChild(emoticon), collider)
            .Add(new MapObjectCharacter
            {
                boneAnimObjectParent = figure,
                colorFader = figure.Put(new CharacterFader { Mark = mark }),
                infoIcon = mark,
                emoticon = emoticon,
                colliderObject = collider,
                tapAnimObject = figure,
            });
    }

    /// <summary>Builds a model of its own. The character is invisible until a step starts.</summary>
    public void Setup(uint characterId, CharacterCacheData boneCharaAsset, MapController mapController, MapGridData gridData,
        MapClock mapClock, QuestStatusData[]? haveQuests, GestureTrigger etTrigger)
    {
        BuildSkeletalModel(boneCharaAsset);
        Join(characterId, mapController, gridData, mapClock, haveQuests, etTrigger);
    }

    /// <summary>Copies a built model and exchanges only its textures.</summary>
    public void DuplicateSetup(uint characterId, VaskSkeletalModelCharacter baseModel, CharacterCacheData boneCharaAsset,
        MapController mapController, MapGridData gridData, MapClock mapClock, QuestStatusData[]? haveQuests, GestureTrigger etTrigger)
    {
        var copy = WidgetUtil.InstantiateTemplate(baseModel.Object.Copy, boneAnimObjectParent, "BoneAnimObject");
        copy.Active = true;
        Model = copy.Get<VaskSkeletalModelCharacter>()!;
        Model.BuildTextureCharacterCacheData(boneCharaAsset, SkeletalCharacterScaleRatio);
        Join(characterId, mapController, gridData, mapClock, haveQuests, etTrigger);
    }

    public SceneObject BuildSkeletalModel(CharacterCacheData boneCharaAsset)
    {
        Model = WidgetUtil.InstantiateTemplate(() => VaskSkeletalModelCharacter.Template(), boneAnimObjectParent, "BoneAnimObject")
            .Get<VaskSkeletalModelCharacter>()!;
        Model.BuildFromCharacterCacheData(boneCharaAsset, SkeletalCharacterScaleRatio, isCacheJson: true);
        return Model;
    }

    public void SetCellPosition(int x, int y)
    {
        adjustCellPosition(new(x, y));
        ShowPlace();
        Object.Jump();
    }

    /// <summary>Stands on the cell that lies at this place of its parent.</summary>
    public void SetPosition(Vector3 position)
    {
        Object.Position = position;
        viewToCalcPosition();
        adjustCellPosition();
        ShowPlace();
    }

    public bool IsInCellRange(IntVector2 cell) => gridData!.Cell(cell.x, cell.y) != null;

    /// <summary>Only while a tap opens a scenario.</summary>
    public void ShowNewIcon()
    {
        if (ReactionType != ActionSetDetail.ReactionType.Scenario)
            return;
        infoIcon.Object.Active = true;
        AttachCollider();
    }

    public void HideNewIcon()
    {
        if (!infoIcon.Object.Active)
            return;
        infoIcon.Object.Active = false;
        AttachCollider();
    }

    public void Select()
    {
        if (CurrentState != State.Select)
            (beforeState, CurrentState) = (CurrentState, State.Select);
    }

    public void ReleaseSelect()
    {
        if (CurrentState == State.Select)
            CurrentState = beforeState;
    }

    /// <summary>Fades out with its mark and its area items.</summary>
    public void HideForScenarioStart()
    {
        isHiddenForScenario = true;
        FadeForScenario(INIT_COLOR, INIT_COLOR, HideDelay);
        emoticon.Hide();
    }

    public void ShowForScenarioEnd()
    {
        isHiddenForScenario = false;
        FadeForScenario(backupColor, ColorUtility.WHITE_ALPHA_1, ShowDelay);
        emoticon.Show();
    }

    public void ForceColorFadeComplete() => colorFader.Set(colorFader.FadeTargetColor);

    public void PauseAnimation() => Model.AnimationTimeScale = 0;

    public void ResumeAnimation(float timeScale) => Model.AnimationTimeScale = timeScale;

    public void FindFace()
    {
        var isSeen = Model.BaseColor.A >= 0.5f;
        FaceInView = isSeen ? PlaceInView(face) : default;
        MarkInView = isSeen && infoIcon is { Object.Active: true, iconSprite.Enabled: true } ? PlaceInView(mark, markShift) : default;
    }

    public void Deactive() => Object.Active = false;

    protected override void OnUpdate()
    {
        if (CurrentActionSetDetailPlayer is not { } player)
            return;
        updateActionSetDetail(player);
        UpdateDepth();
        // What somebody feels and says never hangs in the air without them.
        emoticon.Alpha = Model.BaseColor.A;
        if (lastBalloon is { IsPlay: true } said && said.CharacterId == CharacterId)
            said.Alpha = Model.BaseColor.A;
        colliderObject!.Active = colorFader.FadeTargetColor.A > 0;
        infoIcon.iconSprite.Enabled = lastBalloon is not { IsPlay: true, IsCovered: false } || lastBalloon.CharacterId != CharacterId;
        if (infoIcon.Object.Active)
            PlaceMark();
    }

    /// <summary>The "new" mark gives way to home's buttons while the face is in sight, and shrinks away with that.</summary>
    void PlaceMark()
    {
        const float Pace = 0.2f, Dots = ScreenLayerHome.BannerDots;
        var (seen, usual) = (PlaceInView(face), PlaceInView(mark));
        infoIcon.Object.Sized(ScreenLayerHome.ShareInSight(seen.Center, new(seen.Width, seen.Height)));
        var middle = usual.Center + new Vector2(0, Dots / 2);
        var way = ScreenLayerHome.ClearPlace(middle, new(usual.Width, usual.Height + Dots)) - middle;
        var wanted = Vector2.Clamp(way * mapController.MapCamera.Pinch, new(-MarkRoom), new(MarkRoom));
        markShift = Between.At(markShift, wanted, Pace);
        infoIcon.Object.At(markShift.X, MarkY + markShift.Y);
    }

    void Join(uint characterId, MapController mapController, MapGridData gridData, MapClock mapClock, QuestStatusData[]? haveQuests,
        GestureTrigger etTrigger)
    {
        (CharacterId, this.mapController, this.gridData, this.mapClock) = (characterId, mapController, gridData, mapClock);
        (HaveQuests, cameraTouchTrigger) = (haveQuests, etTrigger);
        (Model.SortingLayerName, Model.AnimationTimeScale) = (MapLayers.Object.Name, 1);
        Model.ChangeAnimation(ANIMATION_TRACK_BODY, IDLE_ANIMATION_NAME, loop: true, blendDuration: MotionBlend);
        colorFader.Model = Model;
        colorFader.Set(INIT_COLOR);
    }

    Box PlaceInView(Box part, Vector2 shift = default)
    {
        var middle = mapController.MapToUIPosition(Object.WorldPosition + new Vector3((part.Center + shift) * Display.UnitScale, 0));
        return Box.Around(new(middle.X, middle.Y), new Vector2(part.Width, part.Height) / mapController.MapCamera.Pinch);
    }

    void ShowPlace()
    {
        updateCellPosition();
        updateViewPosition();
        UpdateDepth();
    }

    void UpdateDepth()
    {
        infoIcon.Depth = Model.SortingOrder = DrawOrder;
        setColliderZ(ColliderZ(calcPosition));
    }

    void FadeForScenario(Color own, Color ofItems, float delay)
    {
        colorFader.Play(own, delay, ScenarioFadeSeconds);
        foreach (var item in unionAreaItems.Values)
            if (Object.ActiveInScene)
                item.ColorFader?.Play(this, ofItems, delay, ScenarioFadeSeconds);
            else
                item.ColorFader?.Set(ofItems);
    }

    void FadeTo(Color color)
    {
        if (color != backupColor && !isHiddenForScenario)
            colorFader.Play(color, 0, FadeSeconds);
        backupColor = color;
    }

    /// <summary>Takes over what belongs to the part that starts: its area items, and what a tap does.</summary>
    void TakeUp(ActionSetDetail detail)
    {
        unionAreaItems.Clear();
        foreach (var link in detail.syncAreaItems)
            if (mapController.CurrentAreaDataController?.FindAreaItemFromCategory((uint)link.categoryId) is { } item)
                unionAreaItems.TryAdd(link.categoryId, item);

        if (detail.reactionType == ActionSetDetail.ReactionType.None)
        {
            detachCollider2D();
            HaveScenarioId = "";
            return;
        }
        AttachCollider();
        AddTapTrigger(cameraTouchTrigger);
        if (detail.reactionType == ActionSetDetail.ReactionType.Scenario)
            HaveScenarioId = detail.reactionTypeBelongId;
    }

    /// <summary>The "new" mark answers as the character does.</summary>
    void AttachCollider()
    {
        var height = body.Height + (infoIcon.Object.Active ? MarkHeight : 0);
        attachCollider2D(body.Center.X, body.Bottom + height / 2, body.Width, height);
    }

    /// <summary>The balloon's button has passed the guard against double taps already.</summary>
    void onClickBalloon()
    {
        if (TakesTaps)
            ReportClick();
    }
}
