/*
 * Checks how objects and components are looked up, copied and moved in a small tree. The
 * constructor builds that tree anew for each test, as xUnit makes an instance per test. Two
 * objects named Title at different depths and one inactive layer make the lookups tell apart
 * depth, direct children and activity.
 */
using System.Numerics;

namespace Lanelight.Engine.Tests.Scenes;

public class SearchTests : EngineTest
{
    interface IMarked;

    class Marked : Component, IMarked
    {
        public Component? Partner { get; set; }
        public List<Component> Friends { get; set; } = [];
        public Action? Call { get; set; }
        public int Calls { get; private set; }

        public void Answer() => Calls++;
    }

    sealed class SpeciallyMarked : Marked;

    readonly SceneObject root;

    public SearchTests()
    {
        root = Scene.Add(new SceneObject("UI Root").AddChildren(
            new SceneObject("Layer_UI").AddChild(new SceneObject("Window", new SpeciallyMarked())
                .AddChild(new SceneObject("Deep").AddChild(new SceneObject("Title")))
                .AddChild(new SceneObject("Title"))),
            new SceneObject("Layer_Dialog") { Active = false }));
    }

    /// <summary>
    /// A leading slash ties the path to a top object, so "/Layer_UI" finds nothing, while
    /// "Layer_UI/Window" may begin further down. Each part must be a direct child of the one
    /// before: Title is a grandchild of Layer_UI, hence null.
    /// </summary>
    [Theory]
    [InlineData("UI Root/Layer_Dialog", "UI Root/Layer_Dialog")]
    [InlineData("/UI Root/Layer_UI/Window", "UI Root/Layer_UI/Window")]
    [InlineData("Layer_UI/Window", "UI Root/Layer_UI/Window")]
    [InlineData("Window/Deep/Title", "UI Root/Layer_UI/Window/Deep/Title")]
    [InlineData("/Layer_UI", null)]
    [InlineData("Layer_UI/Title", null)]
    public void Paths_are_found_whether_active_or_not(string path, string? found) =>
        Assert.Equal(found, Scene.Find(path)?.Path);

    [Fact]
    public void The_deepest_match_below_comes_first()
    {
        var window = root.Find("Layer_UI/Window")!;
        Assert.Equal("UI Root/Layer_UI/Window/Deep/Title", window.FindDeepest("Title")!.Path);
        Assert.Equal("UI Root/Layer_UI/Window/Title", window.Child("Title")!.Path);
    }

    [Fact]
    public void Components_are_found_by_class_base_class_and_interface()
    {
        var title = root.Find("Layer_UI/Window/Deep/Title")!;
        Assert.NotNull(title.GetAbove<Marked>());
        Assert.NotNull(root.GetBelow<IMarked>());
        Assert.NotNull(Scene.Find<SpeciallyMarked>());
        // Get looks at the object alone; the mark that GetAbove found sits two levels up, on
        // Window.
        Assert.Null(title.Get<IMarked>());
        root.Find("Layer_UI")!.Active = false;
        Assert.Null(Scene.Find<IMarked>());
        Assert.NotNull(Scene.Find<IMarked>(withInactive: true));
    }

    [Fact]
    public void A_copy_points_into_itself_and_owns_its_state()
    {
        var window = root.Find("Layer_UI/Window")!;
        var original = window.Get<Marked>()!;
        var title = window.Child("Title")!.Put(new Marked());
        original.Partner = title;
        original.Friends.Add(title);
        // A delegate carries its target, so the copy has to redirect it to the twin just as it
        // does Partner and the list's entries.
        title.Call = original.Answer;

        var copy = Scene.Add(window.Copy());
        var twin = copy.Get<Marked>()!;
        var twinTitle = copy.Child("Title")!.Get<Marked>()!;

        Assert.Same(twinTitle, twin.Partner);
        Assert.Same(twinTitle, Assert.Single(twin.Friends));
        twinTitle.Call!();
        // One call through the copied delegate counts on the twin and leaves the original at 0.
        Assert.Equal((1, 0), (twin.Calls, original.Calls));
        twin.Friends.Clear();
        Assert.Single(original.Friends);
    }

    [Fact]
    public void Moving_to_another_parent_can_keep_the_place_in_the_world()
    {
        root.Scale = new Vector2(0.5f);
        var dialogs = root.Find("Layer_Dialog")!;
        dialogs.At(100, 0);
        dialogs.Rotation = 90;
        var window = root.Find("Layer_UI/Window")!;
        window.At(30, 40, -2);
        var before = window.WorldPosition;

        // The new parent is turned by 90 degrees and the old one is not, so the window's own
        // rotation has to make up for it to stay at 0 in the world.
        window.SetParent(dialogs, keepWorldPlace: true);

        Assert.Equal(0, Vector3.Distance(before, window.WorldPosition), 4);
        Assert.Equal(0, window.WorldRotation, 4);
        // The window still hangs below root, now through Layer_Dialog, so this move would close a
        // circle.
        Assert.Throws<InvalidOperationException>(() => root.SetParent(window));
    }
}
