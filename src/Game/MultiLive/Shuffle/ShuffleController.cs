using System.Collections;
using Lanelight.Client;

namespace Lanelight.MultiLive;

/// <summary>A candidate of the roll. Among the player's own songs the id is only a running number, and the name is empty.</summary>
public sealed record ShuffleData(ulong UserId, string UserName, string MusicTitle);

/// <summary>The show of the draw: titles roll by as on a slot machine, until the result, which was known before, jumps out.</summary>
public sealed class ShuffleController : Component
{
    const float RollEnd = 2, Decision = 2.15f;

    static readonly AnimatorController Show = new(new Clip("Shuffle", Decision + 0.5f)
        .Scale("Rolling", (0, 0f), (0.25f, 0.8f, Ease.BackOut), (RollEnd, 0.95f), (Decision, 0f, Ease.BackIn))
        .Scale("Result", (Decision - 0.01f, 0f), (Decision + 0.35f, 1f, Ease.BackOut))
        .Fade("Rays", (0, 0), (RollEnd, 0.15f), (Decision, 0.15f), (Decision + 0.1f, 0.8f), (Decision + 0.5f, 0.45f))
        .Call(0, nameof(ShuffleOn))
        .Call(RollEnd, nameof(ShuffleOff))
        .Call(Decision, nameof(SeCraction)));

    readonly List<ShuffleData> shuffleDataList = [];
    readonly MultiUserCellShuffle shuffleCell = MultiUserCellShuffle.Wide("ShulleCell");
    readonly MultiUserCellShuffle resultCell = MultiUserCellShuffle.Wide("ResultCell");
    readonly ParticleSystem sparks = MultiUserCellShuffle.Sparks("Sparks", 60, 800);
    bool shuffleSwitch;

    /// <summary>Called at the moment of the decision.</summary>
    public Action? CallBack { get; set; }

    /// <summary>Hidden until it plays.</summary>
    public static SceneObject Template()
    {
        var shuffle = new ShuffleController();
        return Group("ShuffleAnimation",
            Picture("Rays", "rays", 1300, 1300).Tinted(Palette.Sun).Object.Add(new SimpleRotate { RotateVector = 0.3f }),
            Group("Rolling", shuffle.shuffleCell),
            Group("Result", shuffle.resultCell),
            shuffle.sparks).Hidden().Add(shuffle).Add(new Animator { Controller = Show });
    }

    /// <summary>The candidates without an end: each once a pass, in a random order, and none twice in a row unless it is alone.</summary>
    public static IEnumerable<ShuffleData> Roll(IReadOnlyList<ShuffleData> candidates)
    {
        for (ShuffleData? currentDisplayData = null; candidates.Count > 0;)
        {
            var pass = candidates.Shuffle().ToArray();
            if (pass[0] == currentDisplayData)
                Array.Reverse(pass);
            foreach (var candidate in pass)
                yield return currentDisplayData = candidate;
        }
    }

    public void AddShuffleData(ulong userId, string userName, string title) => shuffleDataList.Add(new(userId, userName, title));

    /// <summary>Rolls towards the song of that cell's member.</summary>
    public void Play(MultiUserCellShuffle winner, MusicData song)
    {
        Object.Active = true;
        shuffleCell.Init();
        shuffleCell.HideStar();
        resultCell.Init();
        resultCell.SetUserInfo(winner.UserInfo!, winner.DisplayOrder);
        resultCell.SetMusicInfo(song, isRandomSelected: false);
    }

    [CalledBy("Shuffle")]
    public void ShuffleOn()
    {
        shuffleSwitch = true;
        StartRoutine(Shuffler());
    }

    [CalledBy("Shuffle")]
    public void ShuffleOff() => shuffleSwitch = false;

    [CalledBy("Shuffle")]
    public void SeCraction()
    {
        sparks.Play();
        CallBack?.Invoke();
    }

    IEnumerator Shuffler()
    {
        foreach (var candidate in Roll(shuffleDataList).TakeWhile(_ => shuffleSwitch))
        {
            (shuffleCell.NameLabel, shuffleCell.MusicTitle) = (candidate.UserName, candidate.MusicTitle);
            yield return null;
        }
    }
}
