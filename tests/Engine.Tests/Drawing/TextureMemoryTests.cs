using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests;

public sealed class TextureMemoryTests : EngineTest
{
    const int Side = 1024;

    readonly Card card = new();
    readonly Renderer renderer;

    public TextureMemoryTests()
    {
        Step();
        UnloadOlder();
        Texture.StartAnew(card);
        renderer = new Renderer(card);
    }

    static int FittingBudget => (int)(TextureMemory.Budget / (4 * Side * Side));

    [Fact]
    public void Beyond_the_budget_what_was_used_longest_ago_goes_but_never_what_is_shown()
    {
        var shown = Show(Texture.Unpacked(new Tint(), "shown"));
        renderer.Draw(1);
        var others = Load(FittingBudget + 4);
        Step(TextureMemory.Grace * 2);

        Assert.InRange(TextureMemory.Bytes, TextureMemory.Budget - shown.Bytes, TextureMemory.Budget);
        Assert.True(shown.IsLoaded);
        Assert.Equal(others.Select((_, i) => i >= 5), others.Select(texture => texture.IsLoaded));
        Assert.Equal(FittingBudget, card.Textures.Count);
    }

    [Fact]
    public void Room_is_made_once_and_below_the_budget_but_not_by_what_is_shown()
    {
        var shown = Show(Texture.Unpacked(new Tint(), "shown"));
        Load(FittingBudget - 1);
        renderer.Draw(1);
        Step(TextureMemory.Grace);
        renderer.Draw(1);
        TextureMemory.MakeRoom();
        Step();
        var left = TextureMemory.Bytes;
        Step();
        Assert.InRange(left, TextureMemory.Budget - TextureMemory.Room - shown.Bytes, TextureMemory.Budget - TextureMemory.Room);
        Assert.Equal((left, true), (TextureMemory.Bytes, shown.IsLoaded));
    }

    [Fact]
    public void What_has_just_been_loaded_may_overdraw_the_budget_a_little_but_not_much()
    {
        List<Texture> burst = [.. Enumerable.Range(0, FittingBudget * 2).Select(_ => new Texture(new Tint()))];
        burst.ForEach(texture => texture.Ready());
        Step(TextureMemory.Grace - 1);
        Assert.InRange(burst.Count(texture => texture.IsLoaded), FittingBudget + 1, FittingBudget + 4);
    }

    [Fact]
    public void A_scene_may_keep_all_and_unload_what_the_next_has_not_asked_for()
    {
        TextureMemory.KeepsAll = true;
        var all = Load(FittingBudget + 4);
        Step(TextureMemory.Grace * 2);
        Assert.All(all, texture => Assert.True(texture.IsLoaded));

        all[3].Prepare();
        UnloadOlder();
        Assert.Same(all[3], Assert.Single(all, texture => texture.IsLoaded));
        Assert.Single(card.Textures);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_unloading_or_a_lost_card_a_sketch_shows_until_the_pixels_are_unpacked_again(bool isCardLost)
    {
        var source = new Tint();
        var texture = Show(Texture.Unpacked(source, "picture"));
        renderer.Draw(1);
        Assert.Equal((Side, Tint.Shade), card.Drawn);

        if (isCardLost)
        {
            card.Textures.Clear();
            Texture.StartAnew(card);
        }
        else
        {
            texture.Unload();
        }
        AssertSketchedUntilUnpackedAgain(source);
    }

    [Fact]
    public void A_picture_that_is_drawn_small_needs_only_that_copy_and_is_sharp_again_when_it_grows()
    {
        var texture = Show(Texture.Unpacked(new Tint(), "picture"), width: Side / 5);
        DrawWhenUnpacked();
        Step();
        renderer.Draw(1);
        UnloadOlder();
        Assert.Equal(((Side / 4, Tint.Shade), false), (card.Drawn, texture.IsSent));

        Root.GetAllBelow<Image>()[0].Width = Side;
        DrawWhenUnpacked();
        Assert.Equal((Side, Tint.Shade), card.Drawn);
    }

    [Fact]
    public void Of_what_is_usually_shown_small_only_that_copy_is_unpacked_until_it_is_drawn_larger()
    {
        var picture = new Tint();
        var texture = Show(Texture.UnpackedSmall(picture, "figure"), width: Side / 3);
        renderer.Draw(1);
        Assert.Equal(((Side / 2, Tint.Shade), texture.Bytes / 4, true), (card.Drawn, TextureMemory.Bytes, texture.IsLoaded));

        picture.MayUnpack.Reset();
        Root.GetAllBelow<Image>()[0].Width = Side;
        renderer.Draw(1);
        Assert.Equal((Side / 2, Tint.Shade), card.Drawn);
        picture.MayUnpack.Set();
        DrawWhenUnpacked();
        Assert.Equal((Side, Tint.Shade), card.Drawn);

        texture.UnloadWithCopies();
        Assert.False(texture.IsLoaded);
    }

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(1366, 768)]
    public void In_a_small_window_a_ground_for_large_ones_loses_a_third_until_it_is_drawn_larger(int width, int height)
    {
        Display.Resize(width, height);
        var texture = Show(Texture.Unpacked(new Tint(side: 1500, scale: 1.5f), "ground"), width: 1000);
        renderer.Draw(1);
        Assert.Equal(((1000, Tint.Shade), texture.Bytes * 4 / 9), (card.Drawn, TextureMemory.Bytes));

        Root.GetAllBelow<Image>()[0].Width = 1200;
        DrawWhenUnpacked();
        Assert.Equal((1500, Tint.Shade), card.Drawn);
    }

    [Fact]
    public void A_ground_stays_whole_in_a_narrow_window_whose_height_needs_it()
    {
        Display.Resize(1334, 1000);
        var texture = Texture.Unpacked(new Tint(side: 1500, scale: 1.5f), "ground");
        Assert.Equal(texture.Bytes, TextureMemory.Bytes);
    }

    [Fact]
    public void Behind_many_that_wait_to_be_sent_a_picture_counts_as_loaded_and_shows_a_sketch_until_its_turn()
    {
        var waiting = Enumerable.Range(0, 4).Select(static _ => Texture.Unpacked(new Tint(), "waiting")).ToList();
        var source = new Tint();
        var texture = Show(Texture.Unpacked(source, "picture"));
        Assert.True(texture.IsLoaded);

        AssertSketchedUntilUnpackedAgain(source);
        waiting.ForEach(static texture => texture.Dispose());
    }

    [Fact]
    public void The_main_thread_never_waits_for_a_large_picture_that_is_unpacked_beside_it()
    {
        var slow = new Tint();
        slow.MayUnpack.Reset();
        using var unpacking = Texture.Unpacking(slow, "slow");
        slow.HasBegun.Wait(TimeSpan.FromSeconds(10));
        var main = new Thread(static () => Texture.Unpacked(new Tint(), "own").Dispose());
        main.Start();
        main.Join(TimeSpan.FromSeconds(5));
        Assert.Equal((false, 0), (main.IsAlive, slow.Unpackings));
        slow.MayUnpack.Set();
    }

    [Fact]
    public void Of_an_atlas_on_demand_only_the_pages_that_are_asked_for_are_unpacked()
    {
        Tint[] pages = [new(), new()];
        var atlas = new SpriteAtlas("atlas", new Atlas(1, pages, [new AtlasSprite("star", 1, 0, 0, 8, 8)]), onDemand: true);
        Root.AddChild(new SceneObject("Star", new Sprite { Image = atlas["star"] }.AtNaturalSize()) { Layer = RenderLayer.UI });
        renderer.Draw(1);
        Assert.Equal(((Side, Tint.Shade), 0, 1), (card.Drawn, pages[0].Unpackings, pages[1].Unpackings));
    }

    [Fact]
    public void Sending_in_portions_never_waits_for_pixels_and_outlasts_textures_that_go_meanwhile()
    {
        var slow = new Tint();
        slow.MayUnpack.Reset();
        Texture[] all = [new(slow), new(new Tint()), new(new Tint()), new(new Tint())];
        var sending = Texture.ReadyInPortions(all);
        for (var i = 0; i < 5; i++)
            Assert.True(sending.MoveNext());
        Assert.Empty(card.Textures);

        all[1].Unload();
        all[2].Dispose();
        slow.MayUnpack.Set();
        List<int> sent = [];
        for (; sending.MoveNext(); Background.WaitForIdle(TimeSpan.FromSeconds(10)))
            sent.Add(card.Textures.Count);
        Assert.Contains(2, sent);
        Assert.Equal([Tint.Shade, Tint.Shade, Tint.Shade], card.Textures.Values);
    }

    [Fact]
    public void Pictures_smaller_than_a_page_of_memory_are_sent_like_any_other()
    {
        Texture[] icons = [.. Enumerable.Range(0, 50).Select(static _ => new Texture(new Tint(side: 8)))];
        while (!Texture.PrepareUpload(icons))
            Background.WaitForIdle(TimeSpan.FromSeconds(10));
        Array.ForEach(icons, static icon => icon.Ready());
        Assert.Equal(icons.Length, card.Textures.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_picture_that_cant_be_read_is_reported_once_and_its_neighbours_still_show(bool isUnpackedAhead)
    {
        var texture = Show(new Texture(new Unreadable()));
        if (isUnpackedAhead)
        {
            texture.Prepare();
            Background.WaitForIdle(TimeSpan.FromSeconds(10));
        }
        renderer.Draw(1);
        Assert.Equal((Side, byte.MaxValue), card.Drawn);
        UnloadOlder();
        DrawWhenUnpacked();
        Assert.Single(Errors);

        Show(Texture.Unpacked(new Tint(), "neighbour"));
        renderer.Draw(1);
        Assert.Equal((Side, Tint.Shade), card.Drawn);
    }

    /// <summary>With the steps that it takes.</summary>
    void UnloadOlder()
    {
        TextureMemory.UnloadOlder();
        Step(20);
    }

    void AssertSketchedUntilUnpackedAgain(Tint source)
    {
        source.MayUnpack.Reset();
        renderer.Draw(1);
        Assert.Equal((Side / 8, Tint.Shade), card.Drawn);

        source.MayUnpack.Set();
        Background.WaitForIdle(TimeSpan.FromSeconds(10));
        renderer.Draw(1);
        Assert.Equal(((Side, Tint.Shade), 2), (card.Drawn, source.Unpackings));
    }

    void DrawWhenUnpacked()
    {
        renderer.Draw(1);
        Background.WaitForIdle(TimeSpan.FromSeconds(10));
        renderer.Draw(1);
    }

    Texture Show(Texture texture, float width = Side)
    {
        Root.AddChild(new SceneObject("Picture", new Image { Texture = texture, Width = width }) { Layer = RenderLayer.UI });
        return texture;
    }

    /// <summary>One in each step.</summary>
    List<Texture> Load(int count) => [.. Enumerable.Range(0, count).Select(_ =>
    {
        Step();
        var texture = new Texture(new Tint());
        texture.Ready();
        return texture;
    })];

    /// <summary>A picture of one shade, large unless said.</summary>
    sealed class Tint(int side = Side, float scale = 1) : IPicture
    {
        public const byte Shade = 77;

        public int Width => side;

        public int Height => side;

        public float Scale => scale;

        public int Unpackings { get; private set; }

        public ManualResetEventSlim MayUnpack { get; } = new(true);

        public ManualResetEventSlim HasBegun { get; } = new();

        public void CopyTo(Span<byte> pixels)
        {
            HasBegun.Set();
            MayUnpack.Wait(TimeSpan.FromSeconds(10));
            pixels.Fill(Shade);
            Unpackings++;
        }

        public PackedPicture Pack() => throw new NotSupportedException();
    }

    sealed class Unreadable : IPicture
    {
        public int Width => Side;

        public int Height => Side;

        public float Scale => 1;

        public void CopyTo(Span<byte> pixels) => throw new InvalidDataException("damaged");

        public PackedPicture Pack() => throw new NotSupportedException();
    }

    /// <summary>Knows the last byte that each of its textures was sent, and fails on a handle that it doesn't know.</summary>
    sealed class Card : IGraphics
    {
        nint made;

        public Dictionary<nint, byte> Textures { get; } = [];

        public (int Width, byte Shade) Drawn { get; private set; }

        public nint CreateTexture(int width, int height, bool asTarget)
        {
            Textures.Add(++made, 0);
            return made;
        }

        public void Upload(nint texture, PixelBox area, ReadOnlySpan<byte> pixels) => Textures[texture] = pixels[^1];

        public void DestroyTexture(nint texture) => Assert.True(Textures.Remove(texture));

        public void SetTarget(Texture? target) { }

        public void Clear(Color color) { }

        public void Draw(Texture texture, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, Blend blend, PixelBox? clip) =>
            Drawn = (texture.Width, Textures[texture.Handle]);

        public Picture ReadView() => throw new NotSupportedException();

        public void Present() { }
    }
}
