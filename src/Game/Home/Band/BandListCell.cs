/*
 * Builds a tappable band logo for a scrolling list: Template makes the object, Setup ties it to a
 * band and a handler, and a tap passes the cell itself to that handler.
 */
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>A band's logo in the list of the character select.</summary>
public sealed class BandListCell : Component, ITemplate
{
    readonly UITextureLoader bandLogo = BandLogo(176);
    Action<BandListCell>? onClick;

    public MasterBand MasterData { get; private set; } = null!;

    public static SceneObject Template()
    {
        var cell = new BandListCell();
        return Plate("Cell", 220, 100).Object.AddChild(cell.bandLogo).Add(new BoxCollider())
            .Add(new VaskUIButton { ClickSE = ClickSEType.Decide1 }.Calls(cell.OnClickCell)).Add(cell);
    }

    /// <summary>Call it once, when the cell lies in its list.</summary>
    public void Setup(MasterBand band, Action<BandListCell> onClick)
    {
        (MasterData, this.onClick) = (band, onClick);
        bandLogo.LoadLogo(band.bandId);
        // The scroll view is searched for upwards from the cell, so the cell must already lie
        // under it.
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(Object.GetAbove<VaskScrollView>()!,
            Object.Put(new GestureTrigger()));
    }

    public void OnClickCell() => onClick?.Invoke(this);
}
