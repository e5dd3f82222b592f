/*
 * Checks how SpotAssetManager queues, answers, retries and aborts requests for single files of a
 * bundle, how the texture loaders built on it show the result, and how AssetCache lets go of
 * assets. Most tests send requests through Load, whose callback adds a line to told, then run
 * Until the manager is idle and compare the whole list. An answer that is missing, doubled or out
 * of order therefore fails the comparison. Files are named after their picture's width, so w9
 * answers with 9, which shows whose picture arrived.
 */
using System.Runtime.CompilerServices;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using Lanelight.Frame;
using static Lanelight.Content.SpotAssetManager;

namespace Lanelight.Game.Tests.Content;

public sealed class SpotAssetTests : ContentTest
{
    /// <summary>
    /// Answers in the order in which they arrive. xUnit makes a new instance for each test, so the
    /// list starts empty.
    /// </summary>
    readonly List<string> told = [];

    static SpotAssetManager Spot => SpotAssetManager.Instance;

    [Fact]
    public void Requests_are_answered_once_and_in_order_and_a_cached_one_at_once()
    {
        // Width 1 is asked for twice before anything has loaded, so both requests wait in the
        // queue and each gets its own answer.
        foreach (var width in new[] { 9, 1, 5, 1 })
            Load("a", $"w{width}");
        // The callback throws and caching is off. The request queued behind it must still be
        // answered, and w2 must not turn up in the cache later.
        Spot.LoadAsset("a", "w2", false, false, _ => throw new InvalidOperationException());
        Load("a", "missing");
        Until(() => Spot.IsIdle);
        Assert.Equal(["a 9", "a 1", "a 5", "a 1", "a Error"], told);

        told.Clear();
        // The earlier load cached w5, so the answer arrives inside this call, with no step in
        // between.
        Load("a", "w5");
        Assert.Equal(["a 5"], told);
        Assert.Null(Spot.GetCache("a", "w2"));
        Spot.ClearCache("a", "w5");
        Assert.Equal((null, 9), (Spot.GetCache("a", "w5"), Spot.GetCache("a", "w9")!.Texture!.Width));
    }

    [Fact]
    public void A_bundle_that_cannot_be_had_holds_up_no_other_and_is_tried_four_times_for_all_its_requests()
    {
        Open(ScreenLayerNetworkIndicator.Record);
        Fetch("b");
        // Four failures use up the four tries that both requests for "a" share. If the second
        // request had tries of its own, it would find the server working again and answer "a 2"
        // instead of an error.
        for (var i = 0; i < 4; i++)
            Server.Order("fail GET assetbundle/a 500");
        Load("a", "w1");
        Load("a", "w2");
        Load("unlisted", "w1");
        Load("b", "w3");
        Until(() => Screens.IsActiveScreen(MenuScreenType.NetworkIndicator));
        Until(() => Spot.IsIdle);
        Assert.Equal(["b 3", "a Error", "a Error", "unlisted Error"], told);

        // The failure isn't remembered: a new request downloads the bundle, now that no ordered
        // failure is left.
        Load("a", "w1");
        Until(() => Spot.IsIdle && !Screens.IsActiveScreen(MenuScreenType.NetworkIndicator));
        Assert.Equal("a 1", told[^1]);
    }

    [Fact]
    public void It_neither_disturbs_another_download_nor_is_lost_to_one()
    {
        Server.Order("fail GET assetbundle/a 500");
        Load("a", "w1");
        // The first error line shows that the download of "a" has failed once and its retry is
        // still due. Fetch then runs its own download in the middle of this, and its count of 2
        // covers just "b" and "c".
        Until(() => Errors.Count > 0);
        Load("stock", "w2");
        Assert.Equal(2, Fetch("b", "c").completedNumber);
        Until(() => Spot.IsIdle);
        Assert.Equal(["a 1", "stock 2"], told);
    }

    [Fact]
    public void A_damaged_bundle_is_fetched_again_within_the_request()
    {
        Fetch("stock");
        // The damage comes after the download, so the bundle is present but unusable. The single
        // answer "stock 9" shows that the caller hears nothing of the second download.
        Damage("stock");
        Load("stock", "w9");
        Until(() => Spot.IsIdle);
        Assert.Equal(["stock 9"], told);
    }

    [Fact]
    public void Requests_that_read_one_picture_at_once_share_it()
    {
        List<ItemElement> answers = [];
        // Both requests are made before any step, so neither can find the other's result in the
        // cache. They must still end up with the same Texture instance.
        for (var i = 0; i < 2; i++)
            Spot.LoadAsset("a", "w1", true, false, answers.Add);
        Until(() => Spot.IsIdle);
        Assert.Same(answers[0].Texture, answers[1].Texture);
    }

    [Fact]
    public void Aborted_requests_are_not_answered_and_block_nothing()
    {
        Load("a", "w1");
        Load("b", "w2");
        Spot.AbortDownload("a");
        Until(() => Spot.IsIdle);
        Load("c", "w3");
        Spot.AbortAll();
        Until(() => Spot.IsIdle);
        Assert.Equal(["b 2"], told);
        // The abort came before the bundle was stored, so it still counts as not downloaded.
        Assert.True(Bundles.CheckNeedsDownload("a"));
    }

    [Fact]
    public void A_reused_loader_shows_and_reports_only_its_latest_request()
    {
        var loader = NewLoader();
        // Puts w2 in the cache, so that its later request can overtake the slow one for w7.
        Load("b", "w2");
        Until(() => Spot.IsIdle);
        told.Clear();

        loader.Load("a", "w7", _ => told.Add("slow"));
        loader.Load("b", "w2", _ => told.Add("cached"));
        Until(() => Spot.IsIdle);
        loader.Load("b", "w3", _ => told.Add("begun"));
        // One step lets the request for w3 begin, so w4 replaces a request under way and not one
        // that still waits.
        Step();
        loader.Load("b", "w4", _ => told.Add("latest"));
        Until(() => Spot.IsIdle);

        Assert.Equal(["cached", "latest"], told);
        Assert.Equal((4, 4f, "w4"), (loader.Texture.Texture!.Width, loader.Texture.Width, loader.FileName));
        // The replaced requests must not keep the bundle's loader alive after the last answer.
        Assert.False(AssetLoaderManager.Instance.Exists("b"));
    }

    [Fact]
    public void A_picture_that_cannot_be_had_leaves_a_stand_in_and_a_vetoed_one_the_old_picture()
    {
        var loader = NewLoader();
        loader.Load("a", "w1");
        Until(() => Spot.IsIdle);
        // Returning false refuses the new picture, so FileName stays at w1 after the request for
        // w2.
        loader.OnPreFinish = _ => false;
        loader.Load("a", "w2", _ => told.Add("finish"));
        Until(() => Spot.IsIdle);
        Assert.Equal("w1", loader.FileName);

        loader.Load("a", "missing", _ => told.Add("finish"), _ => told.Add("error"));
        Until(() => Spot.IsIdle);
        Assert.Equal(["finish", "error"], told);
        Assert.Equal((TextureLoader.StandIn, LoadStatus.Error), (loader.Texture.Texture, loader.Status));
    }

    [Fact]
    public void A_copy_that_is_made_while_the_picture_loads_gets_it_too()
    {
        var loader = NewLoader();
        loader.Load("a", "w6");
        var copy = Scene.Add(loader.Object.Copy());
        // This copy is destroyed while the load still runs. Delivering the picture must get past
        // it and reach the other copy.
        Scene.Add(loader.Object.Copy()).DestroyNow();
        Until(() => Spot.IsIdle);
        Assert.Equal((6, 6), (loader.Texture.Texture!.Width, copy.Get<Image>()!.Texture!.Width));
    }

    [Fact]
    public void A_sprite_takes_the_size_of_its_picture_or_keeps_its_own()
    {
        var sprite = new VaskSpriteRenderer { PixcelSize = new(20, 10) };
        // onStartLoadAsset starts the load without a call to Load. With AdjustTextureSize off, the
        // object's scale stretches the picture to the 20 by 10 of PixcelSize.
        var loader = Scene.Add(new SceneObject("Sprite", new SpriteRenderer(), sprite))
            .Put(new SpriteTextureLoader { onStartLoadAsset = new("a", "w5"), AdjustTextureSize = false });
        Until(() => loader.Status == LoadStatus.Success);
        Assert.Equal((20, 10), Shown());

        loader.AdjustTextureSize = true;
        loader.Load("a", "w8");
        Until(() => Spot.IsIdle);
        Assert.Equal(((8f, 1f), 8f), (Shown(), sprite.Width));

        // A failed load keeps the last size, 8 by 1, and only the status tells of the error.
        loader.Load("a", "missing");
        Until(() => Spot.IsIdle);
        Assert.Equal(((8f, 1f), LoadStatus.Error), (Shown(), loader.Status));

        (float, float) Shown() =>
            (loader.Texture.Bounds.Width * loader.Object.Scale.X, loader.Texture.Bounds.Height * loader.Object.Scale.Y);
    }

    [Fact]
    public void The_cache_lets_go_of_old_assets_and_of_unloaded_pictures_but_finds_what_is_still_used()
    {
        var cache = new AssetCache();
        var shown = Fill(cache, "shown");
        AddAndForget(cache, "text");
        // The list keeps all twenty textures reachable, so "19" can be missing only because it was
        // unloaded. The pixel arrays are empty, which keeps these large pictures cheap for the
        // test.
        var later = Enumerable.Range(0, 20).Select(i => Fill(cache, $"{i}")).ToList();
        later[^1].Unload();
        GC.Collect();
        Assert.Null(cache.Find("bundle", "text"));
        Assert.Null(cache.Find("bundle", "19"));
        Assert.Same(later[^2], cache.Find("bundle", "18"));
        Assert.Same(shown, cache.Find("bundle", "shown"));

        // Inlined, this could leave a reference to the array in the test's own frame. The
        // collector would then spare it, and "text" would still be found.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void AddAndForget(AssetCache cache, string name) => cache.Add("bundle", name, new byte[8]);

        static Texture Fill(AssetCache cache, string name)
        {
            var texture = Texture.Unpacked(new Picture(1024, 1024, []), name);
            cache.Add("bundle", name, texture);
            return texture;
        }
    }

    static UITextureLoader NewLoader() => Scene.Add(new SceneObject("Picture", new Image())).Put(new UITextureLoader());

    /// <summary>
    /// Notes the width if there is a texture and the status otherwise, such as "a 9" or "a Error".
    /// </summary>
    void Load(string bundle, string file) => Spot.LoadAsset(bundle, file, doCache: true, showDLIndicator: true,
        element => told.Add($"{bundle} {element.Texture?.Width.ToString() ?? element.loadStatus.ToString()}"));
}
