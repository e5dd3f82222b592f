using Lanelight.MultiLive;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Where stamps appear in a view that doesn't show their senders: anywhere in one of some areas, with the name.</summary>
public sealed class StampAreas(Widget[] areas) : Component
{
    /// <param name="scale">Of the stamps.</param>
    public static StampAreas Of(float scale, params (float X, float Y, float Width, float Height)[] places)
    {
        var areas = Array.ConvertAll(places, place =>
            Group("Area").At(place.X, place.Y).Sized(scale).Put(new Image { Size = new(place.Width, place.Height), Enabled = false }));
        return Group(nameof(StampAreas), [.. areas.Select(static area => area.Object)]).Add(new Panel()).Put(new StampAreas(areas));
    }

    public void Show(StampSelector selector, SocketStampData stamp, string senderName, int displayIndex, int depth)
    {
        var area = areas[Random.Shared.Next(areas.Length)];
        var place = SceneObjectUtility.GetRandomPositionInUIWidget(area);
        selector.GenerateStampBody(stamp.UserId, senderName, stamp.StampId, depth, area, place, displayIndex);
    }
}
