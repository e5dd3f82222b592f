using Lanelight.Protocol;

namespace Lanelight.Server.Players;

partial class Player
{
    /// <summary>
    /// An endpoint says that the player has done what a state of the tutorial asks. That moves them to the next state if they
    /// are in this one, and does nothing otherwise: no request skips a state or goes back.
    /// </summary>
    public void PassTutorial(TutorialState state)
    {
        if (state != TutorialState.end && Registration.tutorialStatus == state.ToString())
            SetTutorial(state + 1);
    }

    /// <summary>What is offered to newcomers for some days counts from the tutorial's end.</summary>
    public void SetTutorial(TutorialState state) =>
        (Registration.tutorialStatus, Registration.tutorialEndedAt) = (state.ToString(), state == TutorialState.end ? call.Now : null);
}
