using System.Collections;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>What happens when a player's life has run out: the music stops, and the player goes on for stars or gives up.</summary>
public sealed class GameOverManager : PlayComponent
{
    const float StopDelay = 0.05f;

    public void GameOver()
    {
        Offer();
        StartRoutine(StopSound());
    }

    void Offer() => PlayDialogs.ShowContinue(InGameManager_, Continue, GiveUp);

    /// <summary>Going on costs stars, which only the server can take. Until it can be asked, there are too few.</summary>
    void Continue() => PlayDialogs.ShowLackOfStar(InGameManager_, Offer);

    void GiveUp() => PlayDialogs.ShowRetire(InGameManager_, InGameManager_.EscapeGame, Offer);

    /// <summary>The last hit may still be heard.</summary>
    static IEnumerator StopSound()
    {
        yield return Wait.Seconds(StopDelay);
        SoundManager.Instance.Pause(true);
    }
}
