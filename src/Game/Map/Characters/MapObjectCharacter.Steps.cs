using System.Numerics;
using Lanelight.Protocol;
using static Lanelight.Map.ActionSetDetailPlayer;
using static Lanelight.Protocol.ActionSetPath;

namespace Lanelight.Map;

// One step of a part: showing and hiding, facing, walking, and what is said on the way. Times are map seconds.
partial class MapObjectCharacter
{
    public const string IDLE_ANIMATION_NAME = "Idle", BACKIDLE_ANIMATION_NAME = "Backidle";
    public const string WALK_ANIMATION_NAME = "Walk", BACKWALK_ANIMATION_NAME = "Backwalk";
    public const int ANIMATION_TRACK_BODY = 0, ANIMATION_TRACK_FACIAL = 1;

    /// <summary>In real seconds. The model itself never blends between its front and its back.</summary>
    const float MotionBlend = 0.2f, FadeSeconds = 0.2f;

    /// <summary>Sums of frames come out a little short; without this slack the parts of a talk would drift apart frame by frame.</summary>
    const float Slack = 0.5f;

    CharacterDirection direction = CharacterDirection.Down;
    Vector3 moveBasePos, moveTargetPos;
    TalkBalloon? lastBalloon;
    Action? balloonClick;

    bool FacesAway => direction is CharacterDirection.Up or CharacterDirection.Left;

    static bool IsOver(float progress, float time) => progress >= time - Slack;

    void StartStep(ActionSetDetailPlayer player, float progressTime)
    {
        var path = player.CurrentPath;
        var share = path.durationTick > 0 ? progressTime / MapClock.TICK_UNIT / path.durationTick : 0;
        ActionSetState = ActionSetPlayState.Play;
        player.timeProgress = player.beforeTimeProgress = progressTime;
        player.balloonState = player.emoteState = PathOptionEffectState.Ready;

        // Whoever is not to be seen may come back anywhere.
        if (CurrentState == State.NotBirth)
            SetCellPosition(path.cellPosition.x, path.cellPosition.y);
        ChangeState(path.type == ActionType.HideStay ? State.NotBirth : State.PlayActionSet);
        ShowOrHide(player);
        if (path.type != ActionType.Enter)
            setActionSetPathDirection(path.direction);
        if (path.type == ActionType.Move)
            initActionSetPathMove(player);
        else
            ChangeMotion(ANIMATION_TRACK_BODY, path.type == ActionType.Enter ? IDLE_ANIMATION_NAME : getStayMotion(path), share);

        if (progressTime > 0)
            ShowDueEffects(player, isCatchingUp: true);
        if (player.detail.syncAreaItems.ElementAtOrDefault(path.areaItemIndex) is { } link)
            unionAreaItems.GetValueOrDefault(link.categoryId)?.PlayAnimation(link.animatonName, share, link.isLoop);
    }

    /// <returns>Whether the step is over.</returns>
    bool AdvanceStep(ActionSetDetailPlayer player)
    {
        var (path, time) = (player.CurrentPath, player.CurrentPath.durationTick * MapClock.TICK_UNIT);
        ShowOrHide(player);
        if (!isPassSyncPath(player))
            return false;
        if (path.type == ActionType.Enter)
            return true;
        player.timeProgress += mapClock.ProgressTime;
        if (path.type == ActionType.Move)
            Walk(player.timeProgress, time);
        // While the world is paused nothing new is said: a scenario may lie over the map.
        if (player.timeProgress > player.beforeTimeProgress)
            ShowDueEffects(player, isCatchingUp: false);
        player.beforeTimeProgress = player.timeProgress;

        var isOver = IsOver(player.timeProgress, time);
        if (isOver && path.type == ActionType.Exit)
            ChangeState(State.NotBirth);
        return isOver;
    }

    /// <summary>Somebody who waits for another's step is out of sight meanwhile.</summary>
    void ShowOrHide(ActionSetDetailPlayer player) => FadeTo(
        player.CurrentPath.type is ActionType.Exit or ActionType.HideStay || !isPassSyncPath(player) ? INIT_COLOR : SPAWN_COLOR);

    static bool isPassSyncPath(ActionSetDetailPlayer player)
    {
        var path = player.CurrentPath;
        var reached = path.waitPathIndex < 0 ? -1 : player.controller.GetSyncTargetPathNumber(path.waitActionSetId, path.waitCharacterId);
        return reached < 0 || reached >= path.waitPathIndex;
    }

    /// <summary>A tapped character stays selected, and takes the state when it is released.</summary>
    void ChangeState(State state)
    {
        if (CurrentState == State.Select)
            beforeState = state;
        else
            CurrentState = state;
    }

    string getStayMotion(ActionSetPath path) =>
        path.motionName.Length > 0 ? path.motionName : FacesAway ? BACKIDLE_ANIMATION_NAME : IDLE_ANIMATION_NAME;

    void setActionSetPathDirection(CharacterDirection facing)
    {
        if (facing == CharacterDirection.None)
            return;
        direction = facing;
        emoticon.IsFlip = Model.FlipX = facing is CharacterDirection.Left or CharacterDirection.Right;
    }

    void initActionSetPathMove(ActionSetDetailPlayer player)
    {
        var (path, paths) = (player.CurrentPath, player.detail.actionPaths);
        var time = path.durationTick * MapClock.TICK_UNIT;
        AimWalk(path.cellPosition, paths[Math.Min(player.currentPathIndex + 1, paths.Count - 1)].cellPosition);
        walkAnimation(path.motionName, time);
        Walk(player.timeProgress, time);
        ShowPlace();
    }

    void AimWalk(IntVector2 from, IntVector2 to)
    {
        (moveBasePos, moveTargetPos) = (CenterOf(from), CenterOf(to));
        UpdateDirection(moveTargetPos - moveBasePos);
    }

    void UpdateDirection(Vector3 way) => setActionSetPathDirection(way switch
    {
        { X: > 0 } => CharacterDirection.Right,
        { X: < 0 } => CharacterDirection.Left,
        { Z: > 0 } => CharacterDirection.Up,
        { Z: < 0 } => CharacterDirection.Down,
        _ => CharacterDirection.None,
    });

    void Walk(float progress, float time)
    {
        calcPosition = IsOver(progress, time) ? moveTargetPos : Between.At(moveBasePos, moveTargetPos, progress / time);
        updateCellPosition();
    }

    /// <summary>Plays the walk as fast as the ground passes, so that the feet don't slide.</summary>
    void walkAnimation(string motionName, float time)
    {
        var way = moveTargetPos - moveBasePos;
        var usual = way.X < 0 || way.Z > 0 ? BACKWALK_ANIMATION_NAME : WALK_ANIMATION_NAME;
        ChangeMotion(ANIMATION_TRACK_BODY, motionName.Length > 0 ? motionName : usual, 0);
        if (Model.State?.GetCurrent(ANIMATION_TRACK_BODY) is not { Animation.Travel.X: not 0 } entry || time <= 0)
            return;
        var speed = (MapGridData.ToView(moveTargetPos) - MapGridData.ToView(moveBasePos)).Length() / time * mapClock.TimeSpeed;
        entry.TimeScale = speed * entry.AnimationEnd / (entry.Animation.Travel * SkeletalCharacterScaleRatio).Length();
    }

    /// <summary>A motion that plays already goes on; one that the model lacks is logged.</summary>
    void ChangeMotion(int trackIndex, string motionName, float normalizedStartTime)
    {
        if (Model.GetCurrentAnimation(trackIndex) is { } current && current.Name != motionName
            && Model.ChangeAnimation(trackIndex, motionName, loop: true, blendDuration: MotionBlend) is { } entry)
            entry.TrackTime = entry.AnimationEnd * normalizedStartTime;
    }

    /// <param name="isCatchingUp">The step was started in its middle: what is due shows at once, for the rest of its time.</param>
    void ShowDueEffects(ActionSetDetailPlayer player, bool isCatchingUp)
    {
        var (path, tick) = (player.CurrentPath, player.timeProgress / MapClock.TICK_UNIT);
        if (player.balloonState == PathOptionEffectState.Ready && path.balloonIndex >= 0
            && player.detail.balloons[path.balloonIndex] is var said && TicksToShow(said.delayTick, said.showTick) is { } saidTicks)
        {
            player.balloonState = PathOptionEffectState.Executed;
            Say(said, saidTicks, cutFadeIn: isCatchingUp);
        }
        if (player.emoteState == PathOptionEffectState.Ready && path.emoteIndex >= 0
            && player.detail.emotes[path.emoteIndex] is var felt && TicksToShow(felt.delayTick, felt.showTick) is { } feltTicks)
        {
            player.emoteState = PathOptionEffectState.Executed;
            emoticon.PlayWithMapClock(mapClock, felt.emoteType, felt.playType, feltTicks, playInAnim: !isCatchingUp);
        }

        float? TicksToShow(float delay, float show) =>
            tick < delay || tick >= delay + show ? null : isCatchingUp ? delay + show - tick : show;
    }

    /// <summary>Nobody speaks while the map has switched its balloons off, or has none to spare.</summary>
    void Say(ActionSetBalloon said, float ticks, bool cutFadeIn)
    {
        if (mapController.TalkBalloonController is not { Enabled: true } balloons || !balloons.HasRoomFor(CharacterId))
            return;
        lastBalloon = balloons.ShowDependMapClock(CharacterId, ticks, said.message, said.voiceId, cutFadeIn);
        lastBalloon.NewMark.Active = infoIcon.Object.Active;
        if (IsTapEvent)
            lastBalloon.SetClickEvent(balloonClick ??= onClickBalloon);
    }
}
