/*
 * Shows the leaders of an event's ranking on a three-row plate. Template builds the rows and gives
 * their changeable parts to the component. Load empties the rows and asks the server, and Show
 * writes the returned players into the rows by index.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>The three players who lead an event. A place that isn't known shows a dash.</summary>
public sealed class EventTopThree : Component
{
    const float RowHeight = 48;

    sealed record Place(Sprite Face, Label Name, Label Points);

    Place[] places = [];
    UserStoryEventRankingAPI? latest;

    public static EventTopThree Template(float width, float height)
    {
        // Left edge of the content, 28 in from the plate's side; its negative is the right edge. A
        // width of 600 gives -272 and 272.
        var left = 28 - width / 2;
        // Spread into an array at once, so that the rows and the component hold the same Place
        // objects. A lazy sequence would build new ones on each pass.
        Place[] places = [.. Enumerable.Range(0, 3).Select(_ => new Place(
            Picture("Face", "", 42, 42).At(left + 68, 0),
            Label("Name", Type.Strong).AsWritten().ToTheRight().Within(280).At(left + 102, 0),
            Label("Points", Type.Strong).ToTheLeft().Within(170).At(-left, 0)))];
        var rows = places.Select((place, index) => Group($"Place{index + 1}",
            Picture("Medal", "round_normal", 36, 36).Tinted(EventRankingCell.MedalColor((uint)index + 1)).At(left + 18, 0),
            Label("Number", Type.Strong.Sized(18), $"{index + 1}").At(left + 18, 1),
            place.Face,
            place.Name,
            place.Points).At(0, (1 - index) * RowHeight));
        var lines = Enumerable.Range(0, 2).Select(i => Fill("Line", Palette.Tray, -2 * left, 2).At(0, (0.5f - i) * RowHeight).Object);
        return Plate("TopThree", width, height).Object.AddChildren([.. lines, .. rows]).Put(new EventTopThree { places = places });
    }

    /// <summary>The screen does without them: it takes taps meanwhile, and a failure leaves the dashes and tells nobody.</summary>
    public void Load(uint eventId)
    {
        Show([]);
        var request = latest = new UserStoryEventRankingAPI(eventId);
        request.Execute(ended =>
        {
            // An answer counts only if the plate still exists and no later Load has replaced the
            // request, or an older event's players could overwrite the newer ones.
            if (this.Exists() && request == latest && ended.Succeeded(out var answer))
                Show(answer.topUsers?.entries ?? []);
        });
    }

    void Show(RankingUser[] best)
    {
        foreach (var (index, place) in places.Index())
        {
            // Null when fewer players came than there are places; that row then gets an empty name
            // and a dash.
            var user = best.ElementAtOrDefault(index);
            var leader = DeckUtility.GetMasterSituationData(user?.userDeck?.leader ?? 0);
            place.Face.ImageName = leader == null ? "" : SituationUtility.GetCharacterIconSpriteName(leader.characterId);
            (place.Name.Text, place.Points.Text) = (user?.name ?? "", user == null ? "-" : $"{user.point:N0}");
            place.Name.Color = place.Points.Color = user is { ownFlg: true } ? Palette.Pink : Palette.Ink;
        }
    }
}
