using System.Collections;
using System.Numerics;

namespace Lanelight.Results;

/// <summary>The five figures on a result's stage: the members of the deck, or in co-op one for each player.</summary>
public sealed class MultiPlayResultSDCharaController : Component
{
    public enum StandPosition { Left2, Left1, Center, Right1, Right2 }

    public const int MAX_PLAYERS = 5;

    const float LOAD_TIMEOUT = 5;

    readonly SortedList<int, ResultSDChara> sdCharacters = [];

    /// <summary>Has a child for each <see cref="StandPosition"/>, of that name.</summary>
    public required SceneObject StandPositionParent { get; init; }

    /// <summary>The places lie on an arc, with the middle one in front at the object's own place.</summary>
    public static MultiPlayResultSDCharaController Stage(float spacing)
    {
        var places = Group("StandPositions", [.. Enum.GetNames<StandPosition>().Select(static name => Group(name))]);
        foreach (var (index, place) in places.Children.Index())
            place.Position = new(PlaceOnArc(index - (int)StandPosition.Center, spacing), 0);
        return Group("SDCharacters", places).Add(new Panel()).Put(new MultiPlayResultSDCharaController { StandPositionParent = places });
    }

    /// <summary>Adds a figure, which stays hidden until <see cref="ShowCharacters"/>. A sixth is ignored.</summary>
    /// <param name="standIndex">Its place and the index of its score, for a row with gaps; none: the next one.</param>
    public void LoadCharacter(ulong userId, string userName, string sdResourceName, bool isDummy, int? standIndex = null)
    {
        var index = standIndex ?? sdCharacters.Count;
        if (index is < 0 or >= MAX_PLAYERS || sdCharacters.ContainsKey(index))
            return;
        var chara = WidgetUtil.InstantiateTemplate(ResultSDChara.Template, Object, $"SDChara{userId}-{sdResourceName}")
            .Get<ResultSDChara>()!;
        var place = StandPositionParent.Position + StandPositionParent.Child($"{(StandPosition)index}")!.Position;
        chara.Load(userId, userName, sdResourceName, place, index, isDummy);
        sdCharacters.Add(index, chara.Hidden());
    }

    /// <summary>Also for their pictures. Gives up after five seconds.</summary>
    public IEnumerator WaitAllLoadCompleted()
    {
        bool IsLoading() => sdCharacters.Values.Any(static chara =>
            chara.CurrentObjectStatus != ResultSDChara.ObjectStatus.Ready || !chara.BodySprite.HasPictures);
        for (var waited = 0f; IsLoading();)
        {
            if ((waited += Time.Delta) >= LOAD_TIMEOUT)
            {
                Log.Error("[MultiPlayResultSDCharaController]waitAllLoadCompleted Timeout.");
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>They pop up one after the other; fewer than five move to the middle of the stage.</summary>
    public void ShowCharacters()
    {
        var spacing = StandPositionParent.Child(nameof(StandPosition.Right1))!.X;
        foreach (var (index, chara) in sdCharacters)
        {
            chara.Object.Position = new(PlaceOnArc(StepsFromMiddle(index), spacing), 0);
            chara.Object.Active = true;
            chara.Object.PopFrom(0, 0.3f).After(0.1f * index);
        }
    }

    /// <summary>The figures move together round another place, at their full size.</summary>
    public void Gather(Vector2 place, float spacing)
    {
        const float Seconds = 0.3f;
        Object.MoveTo(new(place, 0), Seconds, Ease.CubicOut);
        Object.ScaleTo(1, Seconds, Ease.CubicOut);
        foreach (var (index, chara) in sdCharacters)
            chara.Object.MoveTo(new(PlaceOnArc(StepsFromMiddle(index), spacing), 0), Seconds, Ease.CubicOut);
    }

    /// <param name="duration">Above zero the plate hops.</param>
    public void SetScore(int index, int score, float duration) => SetScore(sdCharacters.GetValueOrDefault(index), score, duration);

    public void SetScore(ulong userId, int score, float duration) =>
        SetScore(sdCharacters.Values.FirstOrDefault(chara => chara.UserId == userId), score, duration);

    public void PlayCountUpScore(int index, int score, bool isFullCombo)
    {
        var chara = sdCharacters.GetValueOrDefault(index);
        chara?.ActiveInformation();
        chara?.PlayCountUpScore(score, isFullCombo);
    }

    public void FadeOutMemberScore() => Each(static chara => chara.FadeOutScore());

    public void PlayLiveGreatSuccess() => Each(static chara => chara.PlayLiveGreatSuccess());

    public void PlayLiveSuccess() => Each(static chara => chara.PlayLiveSuccess());

    /// <summary>All but the one in the middle.</summary>
    public void PlayLiveSuccessAround()
    {
        foreach (var (index, chara) in sdCharacters)
            if (index != (int)StandPosition.Center)
                chara.PlayLiveSuccess();
    }

    public void PlayLiveSuccessInMiddle() => sdCharacters.GetValueOrDefault((int)StandPosition.Center)?.PlayLiveSuccess();

    public void PlayLiveFailed() => Each(static chara => chara.PlayLiveFailed());

    /// <summary>None for a player without a figure of their own.</summary>
    public SceneObject? GetBGFrameObject(ulong userId) =>
        sdCharacters.Values.LastOrDefault(chara => chara.UserId == userId && !chara.IsDummy)?.GetBGFrameObject();

    static Vector2 PlaceOnArc(float steps, float spacing) => new(steps * spacing, Math.Abs(steps) * 22);

    float StepsFromMiddle(int index) => sdCharacters.IndexOfKey(index) - (sdCharacters.Count - 1) / 2f;

    static void SetScore(ResultSDChara? chara, int score, float duration)
    {
        if (duration > 0)
            chara?.ActiveInformation();
        chara?.SetScore(score);
    }

    void Each(Action<ResultSDChara> act)
    {
        foreach (var chara in sdCharacters.Values)
            act(chara);
    }
}
