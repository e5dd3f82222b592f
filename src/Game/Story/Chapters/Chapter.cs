/*
 * Turns rows of three master tables into one common shape, so that the list and the screen needn't
 * know which story line a chapter belongs to. Each factory looks its row up, returns null when
 * there is none, and works out the bundle and file names; it loads nothing itself.
 */
using Lanelight.Client;
using static Lanelight.Content.AssetBundleNames;

namespace Lanelight.Story;

/// <summary>A published chapter of any story line: its texts, and where its pictures, scene and voices lie.</summary>
public sealed record Chapter(
    uint Seq, string? Caption, string? Title, string? Synopsis, string? ReleaseConditions, string? ScenarioId, string? BgImage)
{
    /// <summary>
    /// The bundle to search for CoverFile; the story screen passes the two together to
    /// FadingPicture.Change.
    /// </summary>
    public required string CoverBundle { get; init; }

    public required string CoverFile { get; init; }

    public required string ScenarioBundle { get; init; }

    public required string VoiceBundle { get; init; }

    static MasterDataManager Master => MasterDataManager.Instance;

    /// <summary>
    /// All main chapters share one scenario bundle, while the voices have a bundle chosen by story
    /// id.
    /// </summary>
    public static Chapter? OfMainStory(uint mainStoryId) => Master.GetMasterMainStory(mainStoryId) is not { } row ? null
        : new(row.seq, row.caption, row.title, row.synopsis, row.releaseConditions, row.scenarioId, row.backgroundImage)
        {
            CoverBundle = GetMainStoryBgBundleName(row.coverImage!),
            CoverFile = $"MainStoryScreenImage{row.coverImage}",
            ScenarioBundle = MainStoryAssetBundleName,
            VoiceBundle = GetMainStoryVoiceBundleName(mainStoryId),
        };

    /// <summary>
    /// The band chooses the scenario bundle, but the story id alone chooses the voice bundle.
    /// </summary>
    public static Chapter? OfBandStory(uint bandId, uint bandStoryId) =>
        Master.GetMasterBandStory(bandId, bandStoryId) is not { } row ? null
        : new(row.seq, row.caption, row.title, row.synopsis, row.releaseConditions, row.scenarioId, row.backgroundImage)
        {
            CoverBundle = GetBandStoryBgBundleName(row.coverImage!),
            CoverFile = $"BandStoryScreenImage{row.coverImage}",
            ScenarioBundle = GetBandStoryScenarioBundleName(bandId),
            VoiceBundle = GetBandStoryVoiceBundleName(bandStoryId),
        };

    /// <summary>
    /// An event's chapters share its scenario bundle; the voice bundle needs seq as well.
    /// </summary>
    public static Chapter? OfEventStory(uint eventId, uint seq) => Master.GetMasterStoryEventStory(eventId, seq) is not { } row ? null
        : new(row.seq, row.caption, row.title, row.synopsis, row.releaseConditions, row.scenarioId, row.backgroundImage)
        {
            CoverBundle = GetEventStoryBgBundleName(row.coverImage!),
            CoverFile = $"EventStoryScreenImage{row.coverImage}",
            ScenarioBundle = GetEventScenarioBundleName(eventId),
            VoiceBundle = GetEventScenarioVoiceBundleName(eventId, seq),
        };
}
