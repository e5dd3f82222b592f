using Lanelight.Protocol;

namespace Lanelight.Map;

// The queue of parts, and the walk to where a part begins.
partial class MapObjectCharacter
{
    /// <summary>No part plays, one does, or the character is walking to its first cell.</summary>
    public enum ActionSetPlayState { Ready, Play, Blend }

    /// <summary>On the way to a first cell: choosing the next cell, or walking there.</summary>
    public enum ActionSetBlendState { Init, Move }

    readonly Queue<ActionSetDetailPlayer> actionSetDetailPlayerQueue = [];
    Action<ActionSetDetailPlayer>? onFinishActionSetPlayer;
    ActionSetBlendState blendState;

    public ActionSetPlayState ActionSetState { get; private set; }

    public ActionSetDetailPlayer? CurrentActionSetDetailPlayer { get; private set; }

    public int ActionSetDetailPlayerQueueCount => actionSetDetailPlayerQueue.Count;

    /// <summary>Queues a part. The callback replaces the one before, for all parts.</summary>
    public void AttachActionSetDetail(ActionSetDetailPlayer actionSetDetailPlayer, Action<ActionSetDetailPlayer> onFinishActionSetPlayer)
    {
        actionSetDetailPlayerQueue.Enqueue(actionSetDetailPlayer);
        this.onFinishActionSetPlayer = onFinishActionSetPlayer;
    }

    /// <summary>Starts the next queued part here, so many map seconds into its current step; not while another plays.</summary>
    public void PlayActionSet(float progressTime)
    {
        if (TakeNextPart() is { } player)
            StartStep(player, progressTime);
    }

    /// <summary>Walks to the first cell of the next queued part and starts it there; not while another plays.</summary>
    public void BlendActionSet()
    {
        if (TakeNextPart() is { } player)
            StartBlend(player);
    }

    /// <summary>Starts the next queued part from its beginning, walking there first if need be.</summary>
    public void PlayOrBlendActionSet()
    {
        if (!actionSetDetailPlayerQueue.TryPeek(out var next))
            return;
        if (next.detail.actionPaths[0].cellPosition == CellPosition)
            PlayActionSet(0);
        else
            BlendActionSet();
    }

    public void RestartActionSet()
    {
        if (CurrentActionSetDetailPlayer is not { } player)
            return;
        player.currentPathIndex = 0;
        if (CurrentState == State.NotBirth || player.CurrentPath.cellPosition == CellPosition)
            StartStep(player, 0);
        else
            StartBlend(player);
    }

    /// <summary>Ends the next queued part before it has begun.</summary>
    public void CancelAttachedDetailPlayer()
    {
        CurrentActionSetDetailPlayer = actionSetDetailPlayerQueue.Dequeue();
        Finish(CurrentActionSetDetailPlayer);
    }

    ActionSetDetailPlayer? TakeNextPart()
    {
        if (CurrentActionSetDetailPlayer != null || !actionSetDetailPlayerQueue.TryDequeue(out var player))
            return null;
        TakeUp(player.detail);
        return CurrentActionSetDetailPlayer = player;
    }

    void updateActionSetDetail(ActionSetDetailPlayer player)
    {
        if (ActionSetState == ActionSetPlayState.Blend)
            blendingActionSetPath(player);
        else if (AdvanceStep(player))
            GoOn(player);
    }

    void GoOn(ActionSetDetailPlayer player)
    {
        if (player.currentPathIndex + 1 < player.detail.actionPaths.Count)
        {
            player.currentPathIndex++;
            StartStep(player, 0);
        }
        else if (player.detail.playType == ActionSetDetail.PlayType.Loop)
            RestartActionSet();
        else
        {
            Finish(player);
            PlayOrBlendActionSet();
        }
    }

    /// <summary>The callback may destroy the character.</summary>
    void Finish(ActionSetDetailPlayer player)
    {
        player.isFinish = true;
        onFinishActionSetPlayer?.Invoke(player);
        (CurrentActionSetDetailPlayer, ActionSetState) = (null, ActionSetPlayState.Ready);
        HideNewIcon();
    }

    void StartBlend(ActionSetDetailPlayer player)
    {
        FadeTo(SPAWN_COLOR);
        ChangeState(State.PlayActionSet);
        (ActionSetState, blendState, player.timeProgress) = (ActionSetPlayState.Blend, ActionSetBlendState.Init, 0);
    }

    void blendingActionSetPath(ActionSetDetailPlayer player)
    {
        var (path, time) = (player.CurrentPath, player.CurrentPath.oneCellMoveTick * MapClock.TICK_UNIT);
        if (blendState == ActionSetBlendState.Init)
        {
            (blendState, player.timeProgress) = (ActionSetBlendState.Move, 0);
            AimWalk(CellPosition, NextCellTowards(path.cellPosition));
            walkAnimation("", time);
        }

        player.timeProgress += mapClock.ProgressTime;
        Walk(player.timeProgress, time);
        if (!IsOver(player.timeProgress, time))
            return;
        if (CellPosition == path.cellPosition)
            StartStep(player, 0);
        else
            blendState = ActionSetBlendState.Init;
    }

    /// <summary>Along the columns first, and never off the grid; nothing else is in the way.</summary>
    IntVector2 NextCellTowards(IntVector2 target)
    {
        var across = CellPosition + new IntVector2(Math.Sign(target.x - CellPosition.x), 0);
        var down = CellPosition + new IntVector2(0, Math.Sign(target.y - CellPosition.y));
        return across != CellPosition && IsInCellRange(across) ? across : IsInCellRange(down) ? down : CellPosition;
    }
}
