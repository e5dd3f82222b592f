/*
 * Builds a drop cell from its template and follows it through Setup, which hides it behind an
 * opaque flash, and Play, which swaps the two.
 */
using Lanelight.Engine;
using Lanelight.Events;
using Lanelight.Frame;
using Lanelight.Game.Tests.Client;

namespace Lanelight.Game.Tests.Events;

public sealed class DropItemCellTests : ClientTest
{
    /// <summary>
    /// A quantity of 1 hides the number, 3 shows it.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void A_drop_is_hidden_until_it_is_played_and_then_comes_out_of_a_flash(uint quantity, bool isCounted)
    {
        Master.UseBuiltTables();
        Open();
        var made = WidgetUtil.InstantiateTemplate(DropItemCell.Template, Screens.GetLayerObject(DisplayLayerType.Layer_UI)!, "Drop");
        var (cell, panel, flash) = (made.Get<DropItemCell>()!, made.Get<Panel>()!, made.Child("Flash")!.Get<Sprite>()!);

        cell.Setup(new() { resourceType = "coin", quantity = quantity });
        Assert.Equal((0, 1, isCounted), (panel.Alpha, flash.Alpha, made.Child("Quantity")!.Active));

        cell.Play();
        // One second of game time is enough for both fades to reach their exact end values.
        for (var step = 0; step < Time.StepsPerSecond; step++)
            App.Step();
        Assert.Equal((1, 0), (panel.Alpha, flash.Alpha));
    }
}
