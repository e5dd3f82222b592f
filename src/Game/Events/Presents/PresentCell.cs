/*
 * Builds one row and fills it from a PresentData. Template lays out both variants, waiting and
 * received, in one tree and ties the button to the cell. Init must run before PresentId is read,
 * since it stores the entry and the callback; it also chooses which variant shows. A click only
 * hands the entry to the callback, and PresentListScrollView sends the request and destroys the
 * row.
 */
using static Lanelight.Events.PresentListScrollView;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>A row of the present box: what it is, why it came and when, and the button that receives it.</summary>
public sealed class PresentCell : Component, ITemplate
{
    public const float Width = 1210, Height = 104;

    PresentData presentData = null!;
    Action<PresentData>? onReceivePresentCallback;

    public required SceneObject ThumbnailRoot { get; init; }
    public required Label PresentNameLabel { get; init; }
    public required Label ReasonLabel { get; init; }
    public required SceneObject NotReceivedObjectsRoot { get; init; }
    public required Label DeliveryDataLabel { get; init; }
    public required Label ExpiredDateLabel { get; init; }
    public required SceneObject ReceivedObjectsRoot { get; init; }
    public required Label ReceivedDataLabel { get; init; }

    /// <summary>
    /// The list compares this id with its cached entries to decide which cells stay and which go.
    /// In the received list it is the history entry's id.
    /// </summary>
    public ulong PresentId => presentData.PresentId;

    public static SceneObject Template()
    {
        var thumbnail = Group("Thumbnail").At(-549, 0).Sized(0.92f);
        var name = Label("Name", Type.Heading.Sized(24)).ToTheRight().Within(560).At(-484, 17);
        var reason = Label("Reason", Type.Row.In(Palette.Ink2)).ToTheRight().Within(560).At(-484, -18);
        var (sent, expires, received) = (Value(), Value(), Value());
        var button = Button("Receive", Look.Gold, Word("present_receive"), 164, 54).At(501, 2);
        button.Object.Add(new DragToScroll());

        var cell = new PresentCell
        {
            ThumbnailRoot = thumbnail,
            PresentNameLabel = name,
            ReasonLabel = reason,
            NotReceivedObjectsRoot = Group("NotReceived",
                Fact("Sent", "present_sent", sent).At(104, 0),
                Fact("Expires", "present_expires", expires).At(284, 0),
                button),
            DeliveryDataLabel = sent,
            ExpiredDateLabel = expires,
            ReceivedObjectsRoot = Group("Received",
                Fact("When", "present_received", received).At(370, 0),
                Picture("Check", "thin_check", 44, 44).Tinted(Palette.Mint).At(556, 0)),
            ReceivedDataLabel = received,
        };
        // The handler is a method of the cell, and the cell's tree contains the button, so the two
        // are tied only after both exist.
        button.Calls(cell.OnClickReceiveButton);
        return Picture("PresentCell", "tray", Width, Height).Object
            .AddChildren(thumbnail, name, reason, cell.NotReceivedObjectsRoot, cell.ReceivedObjectsRoot).Add(cell);

        static Label Value() => Label("Value", Type.Strong).ToTheRight().At(0, -12);

        static SceneObject Fact(string name, string key, Label value) =>
            Group(name, Label("Caption", Type.Caption, Word(key)).ToTheRight().At(0, 15), value);
    }

    public void Init(PresentData data, Action<PresentData> callback, ListType listType)
    {
        (presentData, onReceivePresentCallback) = (data, callback);
        PlayerResourceUtility.CreateThumbnail(data.ResourceType, data.ResourceId, data.Quantity, ThumbnailRoot, ThumbnailSizeType.SM)
            ?.DisableCollider();
        PresentNameLabel.Text = ReceivedPresentCell.NameOf(data.ResourceType, data.ResourceId, data.Quantity);
        ReasonLabel.Text = data.Reason;

        (NotReceivedObjectsRoot.Active, ReceivedObjectsRoot.Active) = (listType == ListType.NotReceived, listType == ListType.Received);
        // Both labels get the same text, as CreatedAt is the time of sending in one list and of
        // receipt in the other. Only one of them is in the active group.
        DeliveryDataLabel.Text = ReceivedDataLabel.Text = new DateTimeUtc(data.CreatedAt).Text;
        // The times are unsigned, so the smaller one is subtracted to stop at 0 rather than wrap:
        // expiry 1000 at time 400 leaves 600, and at time 1500 leaves 0.
        ExpiredDateLabel.Text = TimeUtility.ConvertLeftTimeMaxUnit(data.ExpiredAt - Math.Min(data.ExpiredAt, TimeUtility.GetNowTime()));
    }

    public void OnClickReceiveButton() => onReceivePresentCallback?.Invoke(presentData);
}
