/*
 * Counts the states from PauseNone to PauseSoundMotion, both included, as paused, and so depends
 * on their order in GameState.
 */
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

static class GameStates
{
    public static bool IsPaused(this GameState state) => state is >= GameState.PauseNone and <= GameState.PauseSoundMotion;
}
