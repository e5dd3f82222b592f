using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;
using static Lanelight.Frame.Templates;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Game.Tests.Frame;

public sealed class TemplateTests : FrameTest
{
    [Fact]
    public void Every_template_has_what_its_code_needs()
    {
        Assert.Empty(TemplateCheck.Run());
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_a_template_lacks_is_named()
    {
        static SceneObject Careless() => Group("Careless", Group("Background"))
            .Add(new SimpleScrollDialog { SimpleScrollTextView = null! })
            .Add(new Waiting()).Add(new Animator { Controller = new AnimatorController(new Clip("Open", 1)) });

        var faults = TemplateCheck.Check("The dialog", Careless, typeof(AbstractDialog)).ToList();
        Assert.Equal(4, faults.Count);
        Assert.Contains(faults, fault => fault.Contains("'Window'"));
        Assert.Contains(faults, fault => fault.Contains("SimpleScrollTextView"));
        Assert.Contains(faults, fault => fault.Contains("OnOpened") && fault.Contains("'Open'"));
    }

    [Fact]
    public void Resources_show_as_thumbnails_and_tell_about_themselves()
    {
        Open();
        Store(new SuiteMasterGetResponse
        {
            masterItemMap = new() { entries = new() { [7] = new() { itemId = 7, itemName = "Silk ribbon", description = "For a stage dress" } } },
        });
        var layer = Screens.GetLayerObject(DisplayLayerType.Layer_Dialog)!;
        var item = (CommonItemThumbnail)PlayerResourceUtility.CreateThumbnail("item", 7, 1500, layer, ThumbnailSizeType.SM)!;
        Assert.Equal(("x 1,500", 0.6f), (item.QuantityLabel.Text, item.Object.Scale.X));
        Assert.Equal("Silk ribbon", PlayerResourceUtility.GetResourceName(GameDefine.ResourceType.item, 7));
        Assert.Null(PlayerResourceUtility.CreateThumbnail("rank_exp", 1, 1, layer, ThumbnailSizeType.L));
        Assert.Null(PlayerResourceUtility.CreateThumbnail("nonsense", 1, 1, layer, ThumbnailSizeType.L));

        PlayerResourceUtility.TapResourceInfo(GameDefine.ResourceType.item, layer, 7, item);
        var dialog = layer.GetBelow<CommonItemDetailDialog>()!;
        Assert.Equal("For a stage dress", dialog.Description.Text);
        dialog.Setup(item, "Again", "");
        Assert.Single(dialog.ShowObjectParent.Children);
    }

    sealed class Waiting : Component
    {
        [CalledBy("Open")]
        public void OnOpened() { }
    }
}
