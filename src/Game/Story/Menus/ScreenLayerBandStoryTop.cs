/*
 * Lets the player pick a band and shows its picture behind the posters. OnWake prepares the
 * selector, OnBoot starts loading the five pictures, and OnInitComponent fills the cells and
 * selects the remembered band. Each selection goes through onChangeSelectCell, which remembers the
 * band and starts a routine that waits for its picture in the spot cache. OnExiting clears these
 * pictures from the cache again.
 */
using System.Collections;
using Lanelight.Content;
using Lanelight.Tutorial;

namespace Lanelight.Story;

/// <summary>The five bands as posters, in front of the selected band's picture. The button opens that band's chapters.</summary>
public sealed class ScreenLayerBandStoryTop : ScreenLayer, IMenuScreen
{
    const string BAND_IMAGE_NAME = "fullImage";
    const float LongestPictureWait = 5;
    const float PosterSpacing = 247;

    /// <summary>Kept from one visit to the next.</summary>
    uint defaultSelectBandId = 1;

    /// <summary>
    /// The wait for the latest selection's picture; at most one is meant to run.
    /// </summary>
    Routine? attaching;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.BandStoryTop, Template, "story_band");

    public required BandSelector selector { get; init; }

    public required Image bandImage { get; init; }

    /// <summary>In the order of <see cref="UnreadChapters.BandIds"/>.</summary>
    public required IReadOnlyList<VaskUIBadge> unreadBadgeList { get; init; }

    static SpotAssetManager Spot => SpotAssetManager.Instance;

    static SceneObject Template()
    {
        // Subtracting 2 centres the five posters: the first stands at -2 * 247 = -494, the third
        // at 0 and the fifth at 494.
        BandSelector.PreloadCell[] cells = [.. UnreadChapters.BandIds.Select((bandId, i) =>
            new BandSelector.PreloadCell(BandSelectorCell.Template($"Band{bandId}").At((i - 2) * PosterSpacing, 6), bandId))];
        var badges = Array.ConvertAll(cells, entry => Badge("Badge").At(128, 256));
        foreach (var (entry, badge) in cells.Zip(badges))
            entry.cell.Object.AddChild(badge.Object.Sized(1.25f));

        var selector = Group("Bands", [.. cells.Select(entry => entry.cell.Object)]).Put(new BandSelector { CellList = cells });
        var picture = Group("BandImage").Put(new Image { Width = 1400, Height = 1312, Blur = 1 });
        var screen = new ScreenLayerBandStoryTop { selector = selector, bandImage = picture, unreadBadgeList = badges };
        return Group("BandStoryTop", Group("Root",
            picture,
            Fill("Veil", Palette.Mist.WithAlpha(0.45f), 1500, 1100),
            selector,
            Button("Ok", Look.Primary, Word("story_chooseBand"), 322).Calls(screen.OnClickOK).At(482, -320).KeepsBottom())).Add(screen);
    }

    /// <summary>
    /// The remembered id follows each selection, so this opens the band that is selected now.
    /// </summary>
    public void OnClickOK() => ScreenLayerStorySelect.Open(ScreenLayerStorySelect.ShowMode.BandStory, defaultSelectBandId);

    protected override void OnWake()
    {
        base.OnWake();
        // Must run before Initialize, because BootSetup clears the selection callback.
        selector.BootSetup();
    }

    protected override void OnBoot()
    {
        // Only the remembered band's picture holds up the end of the boot; the others load without
        // a callback, and attachBandImage finds them in the cache.
        Spot.LoadAsset(BundleOf(defaultSelectBandId), BAND_IMAGE_NAME, doCache: true, showDLIndicator: false, _ => screenBootDone());
        foreach (var (_, bandId) in selector.CellList.Where(entry => entry.bandId != defaultSelectBandId))
            Spot.LoadAsset(BundleOf(bandId), BAND_IMAGE_NAME, doCache: true, showDLIndicator: false, null);
        // Pairs badges and bands by position, so both lists must keep the same order.
        foreach (var (badge, bandId) in unreadBadgeList.Zip(UnreadChapters.BandIds))
            badge.SetText($"{UnreadChapters.OfBand(bandId)}");
    }

    protected override void OnInitComponent()
    {
        // Initialize comes first: Select invokes the callback set here, which reads the BandId
        // that the cell gets from its setup.
        selector.Initialize(isLogoLoad: true, onChangeSelectCell);
        selector.Select(defaultSelectBandId);
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.BandStory);
    }

    protected override void OnExiting()
    {
        foreach (var (_, bandId) in selector.CellList)
            Spot.ClearCache(BundleOf(bandId), BAND_IMAGE_NAME);
    }

    void onChangeSelectCell(BandSelectorCell cell)
    {
        defaultSelectBandId = cell.BandId;
        // A picture that comes late must not replace that of a band chosen since.
        attaching?.Stop();
        attaching = StartRoutine(attachBandImage(BundleOf(cell.BandId)));
    }

    /// <summary>
    /// Looks into the cache once per frame until the picture is there or five seconds have been
    /// counted. If it gives up, the previous picture stays.
    /// </summary>
    IEnumerator attachBandImage(string bundle)
    {
        for (var waited = 0f; waited < LongestPictureWait; waited += Time.Delta)
        {
            if (Spot.GetCache(bundle, BAND_IMAGE_NAME)?.Texture is { } picture)
            {
                bandImage.Texture = picture;
                yield break;
            }
            yield return null;
        }
    }

    static string BundleOf(uint bandId) => AssetBundleNames.GetBandImageBundleName(bandId);
}
