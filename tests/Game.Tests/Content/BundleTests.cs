/*
 * Checks how asset loaders are shared, opened and disposed of, and how bundle names are worked out
 * from ids and file names. The loader tests go through the one AssetLoaderManager. App.Begin runs
 * before and after each test, so that no loader is carried from one to the next. An asynchronous
 * load calls back only while the engine is stepped or when a synchronous request for the same
 * bundle completes it.
 */
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using static Lanelight.Content.AssetLoader;

namespace Lanelight.Game.Tests.Content;

public sealed class BundleTests : IDisposable
{
    const string Jacket = "musicjacket/01";

    readonly AssetLoaderManager loaders;

    public BundleTests()
    {
        App.Begin();
        loaders = AssetLoaderManager.Instance;
    }

    public void Dispose() => App.Begin();

    [Fact]
    public void All_who_need_a_bundle_share_one_loader_and_hear_when_it_is_open()
    {
        List<LoadState> heard = [];
        var first = loaders.CreateAssetLoaderAsync(Jacket, loader => heard.Add(loader.AssetbundleLoadState));
        var second = loaders.CreateAssetLoaderAsync(Jacket, loader => heard.Add(loader.AssetbundleLoadState));
        Assert.Same(first, second);
        Assert.Null(first.LoadResource<Texture>("jacket"));

        // Asking for the same bundle synchronously finishes the load that is under way, so both
        // callbacks have been called when this returns, without a single step.
        Assert.Same(first, loaders.CreateAssetLoader(Jacket));

        Assert.Equal([LoadState.Done, LoadState.Done], heard);
        // A second load returns the same object. The type asked for matters as well as the name:
        // "jacket" exists as Texture and SpriteImage, and as CueSheet it gives null.
        Assert.Same(first.LoadResource<Texture>("jacket"), first.LoadResource<Texture>("jacket"));
        Assert.NotNull(first.LoadResource<SpriteImage>("jacket"));
        Assert.Null(first.LoadResource<CueSheet>("jacket"));
        Assert.Null(first.LoadResource<Texture>("nothing"));
    }

    [Fact]
    public void A_missing_bundle_calls_back_and_is_looked_for_again()
    {
        LoadState? heard = null;
        var loader = loaders.CreateAssetLoaderAsync("no/such/bundle", l => heard = l.AssetbundleLoadState);
        // Waits for the background search and then steps, so that the callback can be delivered.
        // The limit of 500 rounds lets a callback that never comes fail the check below instead of
        // hanging the test.
        for (var i = 0; i < 500 && heard == null; i++)
        {
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
            App.Step();
        }
        Assert.Equal(LoadState.Error, heard);

        heard = null;
        // The manager returns the loader it already has, but sets it from Error back to Loading,
        // so a bundle that turns up later can still be opened.
        Assert.Same(loader, loaders.CreateAssetLoaderAsync("no/such/bundle", l => heard = l.AssetbundleLoadState));
        Assert.Equal(LoadState.Loading, loader.AssetbundleLoadState);
    }

    [Fact]
    public void What_was_read_outlives_its_bundle_unless_it_is_to_go()
    {
        var loader = loaders.CreateAssetLoader(Jacket);
        var texture = loader.LoadResource<Texture>("jacket")!;
        // With false the bundle goes but what was read from it stays usable: the texture keeps its
        // size, while the loader itself gives out nothing more.
        loaders.Dispose(loader, false);
        Assert.False(loaders.Exists(Jacket));
        Assert.Null(loader.LoadResource<Texture>("jacket"));
        Assert.True(texture.Width > 0);
        // A name that was never opened is accepted without an exception.
        loaders.Dispose("never opened", true);
        loaders.DisposeAll();
    }

    /// <summary>
    /// The bundle number is the card id divided by 50 without remainder, padded to five digits: 49
    /// gives 0, 50 gives 1 and 1234 gives 24.
    /// </summary>
    [Theory]
    [InlineData("thumb/chara/card00000", 49)]
    [InlineData("thumb/chara/card00001", 50)]
    [InlineData("thumb/chara/card00024", 1234)]
    public void Cards_lie_fifty_to_a_bundle(string bundle, uint card) =>
        Assert.Equal(bundle, AssetBundleNames.GetCharacterCardThumbnailBundleName(card));

    /// <summary>
    /// For "bg" the number is divided by ten, so 00125 gives 12 and 7 gives 0, while "evbg" uses
    /// its number as it is. A missing number or a null name falls back to scenario0, and an unknown
    /// prefix gives an empty name.
    /// </summary>
    [Theory]
    [InlineData("bg00125", "bg/scenario12")]
    [InlineData("bg7", "bg/scenario0")]
    [InlineData("evbg3", "bg/event3")]
    [InlineData("bgx", "bg/scenario0")]
    [InlineData("sky", "")]
    [InlineData(null, "bg/scenario0")]
    public void Scenario_grounds_are_found_by_their_number(string? file, string bundle) =>
        Assert.Equal(bundle, AssetBundleNames.GetScenarioBackgroundBundleName(file));

    [Fact]
    public void Other_groups_and_states_have_ranges_and_names_of_their_own()
    {
        // The same id 128 lies in group 1 of the action sets but in group 0 of their scenarios, so
        // the sizes of the groups differ and can't be shared between these methods.
        Assert.Equal("actionset/group1", AssetBundleNames.GetActionSetBundleName(128));
        Assert.Equal("scenario/actionset/group0", AssetBundleNames.GetActionSetScenarioBundleName(128));
        Assert.Equal("sound/voice/scenario/actionset/group1", AssetBundleNames.GetActionSetVoiceBundleName(39));
        Assert.Equal("sound/voice/scenario/afterlivetalk/group2", AssetBundleNames.GetAfterLiveVoiceBundleName(255));
        Assert.Equal("musicscore/1005", AssetBundleNames.GetMusicScoreBundleName(1005));
        Assert.Equal("card_after_training", AssetBundleNames.GetSituationImageFileName("DONE"));
        Assert.Equal("card_normal", AssetBundleNames.GetSituationImageFileName(""));
    }
}
