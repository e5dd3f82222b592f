using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests;

public sealed class RendererTests : EngineTest
{
    /// <summary>Notes down in which colours things are drawn on the view, from back to front.</summary>
    sealed class Notebook : IGraphics
    {
        bool isOnView;

        public List<float> Reds { get; } = new(1000);

        public int WidestTarget { get; private set; }

        public nint CreateTexture(int width, int height, bool asTarget)
        {
            WidestTarget = Math.Max(WidestTarget, asTarget ? width : 0);
            return 1;
        }

        public void Upload(nint texture, PixelBox area, ReadOnlySpan<byte> pixels) { }

        public void DestroyTexture(nint texture) { }

        public void SetTarget(Texture? target) => isOnView = target == null;

        public void Clear(Color color)
        {
            if (isOnView)
                Reds.Clear();
        }

        public void Draw(Texture texture, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, Blend blend, PixelBox? clip)
        {
            for (var i = 0; isOnView && i < vertices.Length; i += 4)
                Reds.Add(vertices[i].Color.X);
        }

        public Picture ReadView() => throw new NotSupportedException();

        public void Present() { }
    }

    readonly Notebook notebook = new();
    readonly Renderer renderer;

    public RendererTests()
    {
        Texture.StartAnew(notebook);
        renderer = new Renderer(notebook);
    }

    static Image Plate(float red) => new() { Texture = Texture.White, Color = new Color(red, 0, 0) };

    [Fact]
    public void Equal_things_are_drawn_in_the_trees_order_and_one_that_fails_is_left_out()
    {
        Root.AddChild(new SceneObject("broken", new Broken()) { Layer = RenderLayer.UI });
        for (var i = 0; i < 40; i += 2)
            Root.AddChild(new SceneObject("both", Plate(i), Plate(i + 1)) { Layer = RenderLayer.UI });
        for (var i = 0; i < 3; i++)
        {
            renderer.Draw(1);
            Assert.Equal(Enumerable.Range(0, 40).Select(number => (float)number), notebook.Reds);
        }
        Assert.Single(Errors);
    }

    /// <summary>Fails while it draws on a texture of its own.</summary>
    sealed class Broken : Widget
    {
        protected internal override void Draw(Canvas canvas, float alpha)
        {
            canvas.Begin(Texture.Target(8, 8));
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void A_large_picture_that_shows_small_is_blurred_small()
    {
        var large = new Texture(new Picture(512, 512, new byte[512 * 512 * 4]));
        Root.AddChild(new SceneObject("blurred", new Image { Texture = large, Width = 128, Height = 128, Blur = 1 }) { Layer = RenderLayer.UI });
        renderer.Draw(1);
        Assert.Equal(128, notebook.WidestTarget);
    }

    [Fact]
    public void Steady_pictures_allocate_nothing()
    {
        var large = SpriteImage.Of(new Picture(256, 256, new byte[256 * 256 * 4]));
        for (var i = 0; i < 50; i++)
            Root.AddChild(new SceneObject("item", new Sprite { Image = large, Width = 20 },
                new Label { Font = LabelTests.Font, Text = "Text" })
            { Layer = RenderLayer.UI });
        Root.AddChild(new SceneObject("blurred", new Image { Texture = large.Texture, Blur = 1 }) { Layer = RenderLayer.UI });
        Camera.All[0].Blur = 1;
        Draw();
        Background.WaitForIdle(TimeSpan.FromSeconds(5));
        Draw();

        var before = GC.GetAllocatedBytesForCurrentThread();
        Draw();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Draw()
        {
            for (var i = 0; i < 30; i++)
                renderer.Draw(0.5f);
        }
    }
}
