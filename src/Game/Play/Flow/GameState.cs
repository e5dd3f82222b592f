namespace Lanelight.Play;

/// <summary>What a play is at. Only the four playing states run it; in the pauses nothing moves.</summary>
public enum GameState
{
    Prepare,
    AwakeEnd,
    OPFirstAnimStart,
    OPFirstAnimEnd,
    OPLastAnimStart,
    OPLastAnimEnd,
    PlayingNone,
    PlayingMotion,
    PlayingSound,
    PlayingSoundMotion,
    PauseNone,
    PauseMotion,
    PauseSound,
    PauseSoundMotion,
    GameOverMotionFirstStart,
    GameOverMotionFirstEnd,
    GameOverMotionLastStart,
    GameOverMotionLastEnd,
    GameContinueAnimStart,
    GameContinueAnimEnd,
    GameClearAnimStart,
    GameClearAnimEnd,
    ClearMotionStart,
    ClearMotionEnd,
    Finish,
}

public static class GameStates
{
    /// <summary>From a playing state to the pause of it.</summary>
    const int PauseStep = GameState.PauseNone - GameState.PlayingNone;

    public static bool IsPlaying(this GameState state) => state is >= GameState.PlayingNone and <= GameState.PlayingSoundMotion;

    /// <summary>The play waits for the player: in a pause, or after a game over.</summary>
    public static bool IsHeld(this GameState state) => state is >= GameState.PauseNone and <= GameState.GameContinueAnimEnd;

    /// <summary>The notes run.</summary>
    public static bool HasSound(this GameState state) => state is GameState.PlayingSound or GameState.PlayingSoundMotion;

    public static GameState Paused(this GameState playing) => playing + PauseStep;

    public static GameState Resumed(this GameState paused) => paused - PauseStep;
}
