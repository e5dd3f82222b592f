using System.Collections;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Map;
using Lanelight.Protocol;
using Lanelight.Results;
using Lanelight.Story;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.TutorialState;

namespace Lanelight.Tutorial;

// The server moves a tutorial on only by the requests of its guided steps, so skipping a step means sending those.
partial class TutorialManager
{
    const uint TutorialSong = 24, TalkArea = 1, Talk = 99901;

    Routine? skipCoroutine;

    /// <summary>Brings the tutorial forward to a state without playing it. A failed request ends that, and leads to the title.</summary>
    public void Skip(TutorialState target, Action? onFinished)
    {
        skipCoroutine?.Stop();
        skipCoroutine = StartRoutine(SkipTo(target, onFinished));
    }

    IEnumerator SkipTo(TutorialState target, Action? onFinished)
    {
        while (CurrentTutorialState != target && !IsComplete)
        {
            foreach (var request in RequestsOf(CurrentTutorialState, CurrentCheckPointName))
            {
                while (request.Result == null)
                    yield return null;
                if (!request.Succeeded())
                    yield break;
            }
            if (!Next())
                break;
        }
        onFinished?.Invoke();
    }

    /// <summary>Each request is sent only when it is asked for.</summary>
    static IEnumerable<APICoreParam> RequestsOf(TutorialState state, string? checkPoint)
    {
        switch (state, checkPoint)
        {
            case (start, Entry):
                yield return Send(new GetUserAreaCharacterAPI());
                yield return Send(new PostUserMainStoryAPI(1));
                break;
            case (start, "inputName"):
                var name = UserDataManager.Instance.RegistrationInfo?.userName;
                name = string.IsNullOrEmpty(name) ? Word("tutorial_skippedName") : name;
                yield return Send(new PutUserNameAPI(new() { userName = name }));
                break;
            case (live, RESULT_CHECKPOINT_NAME):
                yield return Send(new MusicClearAPI(TutorialSong,
                    new() { musicDifficulty = "easy", clearRank = "c", clearStatus = "cleared" }));
                break;
            case (read_story_1, "play"):
                yield return Send(new PostUserMainStoryAPI(2));
                break;
            case (area_talk, Entry):
                var talk = new PlayActionSetAPI();
                talk.SetPathParameter(TalkArea, Talk);
                yield return Send(talk);
                break;
            case (read_story_2, "play"):
                yield return Send(new PostUserMainStoryAPI(3));
                break;
        }

        static APICoreParam Send<A, B>(APICaller<A, B> request) =>
            request.Send(static _ => { }, AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);
    }
}
