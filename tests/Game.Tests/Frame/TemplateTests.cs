/*
 * Runs TemplateCheck over the game's screens and dialogs, then over a deliberately careless dialog
 * to prove that the check itself finds faults, and tests the exchange of a picture by name.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.Templates;

namespace Lanelight.Game.Tests.Frame;

public sealed class TemplateTests : FrameTest
{
    [Fact]
    public void Every_template_has_what_its_code_needs()
    {
        // The managers come first and the tables second, since templates may read the tables while
        // they are built.
        Scene.Add(Boot.LastingManagers.Build());
        MasterDataManager.Instance.UseBuiltTables();
        Assert.Empty(TemplateCheck.Run());
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The four faults are the missing Window, the missing Window/Header inside it, the null text
    /// view, and OnOpened, which the clip "Open" should call but doesn't.
    /// </summary>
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
    public void A_menu_picture_is_exchanged_by_name()
    {
        var picture = Picture("Plate", "tray");
        picture.ImageName = "window";
        Assert.Same(Art.Image("window"), picture.Image);
    }

    sealed class Waiting : Component
    {
        [CalledBy("Open")]
        public void OnOpened() { }
    }
}
