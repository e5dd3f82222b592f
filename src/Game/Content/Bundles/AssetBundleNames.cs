/*
 * Turns ids, resource names and statuses into the strings under which bundles and the assets
 * inside them are looked up. Nothing is stored or opened here: a bundle name goes on to
 * AssetBundleManager, which uses it as a key into the catalogue, and a file name is what
 * AssetBundle.Load then takes. Families with many ids pack a range of them into one bundle, mostly
 * through Group, so neighbouring ids share a download. Card pictures take their ending from
 * getSituationResourceStatusName. Only the scenario backgrounds are parsed from a file name, and
 * only they can fail, which is logged and answered with a fallback.
 */
using System.Globalization;

namespace Lanelight.Content;

/// <summary>
/// The bundle of each kind of content, and the asset's name where a bundle holds several. These strings are what the
/// content server's catalogue lists, to the letter.
/// </summary>
public static class AssetBundleNames
{
    /// <summary>
    /// How many consecutive ids share a bundle. Another value would send ids to groups other than
    /// those the catalogue lists, so it can change only together with the built content.
    /// </summary>
    public const int CARD_THUMBNAIL_GROUP_RANGE = 50;
    public const int COSTUME_THUMBNAIL_GROUP_RANGE = 50;
    /// <summary>
    /// One action set has a different group number in each family: id 300 gives 300 / 128 = 2 for
    /// the set, 300 / 256 = 1 for its scenario and 300 / 20 = 15 for its voice. Never reuse a group
    /// number across them.
    /// </summary>
    public const int ACTIONSET_ASSETBUNDLE_GROUP_RANGE = 128;
    public const int ACTIONSET_SCENARIO_ASSETBUNDLE_GROUP_RANGE = 256;
    public const int AFTERLIVE_SCENARIO_ASSETBUNDLE_GROUP_RANGE = 256;
    public const int ACTIONSET_VOICE_ASSETBUNDLE_GROUP_RANGE = 20;
    public const int AFTERLIVE_VOICE_ASSETBUNDLE_GROUP_RANGE = 100;

    // Screens, loading and common pictures
    public static string WorldMapBundleName => "worldmap";
    public static string CommonBgBundleName => "bg/common";
    public static string CharacterSelectBundleName => "characterselect";
    public static string CharacterProfileDataBundleName => "character_profile_data";
    public static string DownloadingBundleName => "loading/downloading";
    public static string StartAppDownloadingBundleName => "loading/startappdownloading";
    public static string GetTutorialSlideResourceBundleName() => "tutorial";
    public static string GetHomeBannerBundleName() => "homebanner";
    public static string GetGachaScreenBundleName(string gachaScreenResourceId) => $"gacha/screen/{gachaScreenResourceId}";
    public static string RoomImageCommonBundleName => "multiplay/roomimages/common";
    public static string RoomImageWeeklyBundleName => "multiplay/roomimages/weekly";

    // Items, titles and stamps
    public static string CommonItemBundleName => "thumb/common";
    public static string MaterialItemBundleName => "thumb/material";
    public static string DegreeThumbBundleName => "thumb/degree";
    public static string GetEventItemBadgeName() => "thumb/eventbadge";
    /// <summary>
    /// The group number isn't padded here: costume 120 gives 120 / 50 = 2, "thumb/costume/group2".
    /// </summary>
    public static string GetCostumeThumbnailBundleName(uint costumeId) =>
        $"thumb/costume/{Group(costumeId, COSTUME_THUMBNAIL_GROUP_RANGE)}";

    /// <summary>All area items share one bundle.</summary>
    public static string GetAreaItemThumbnailBundleName(uint resourceId) => "thumb/areaitem/group00000";

    /// <summary>All stamps share one bundle.</summary>
    public static string GetStampBundleName(uint stampId) => "stamp/01";

    /// <summary>
    /// D2 sets a least width, not a limit: 7 becomes "stamp_07" and 123 "stamp_123". As the
    /// bundle's name ignores the id, this name alone tells stamps apart.
    /// </summary>
    public static string GetStampBodyFileName(uint stampId) => $"stamp_{stampId:D2}";
    public static string GetStampIconFileName(uint stampId) => $"stamp_icon_{stampId:D2}";

    // Member cards
    public static string GetCharacterResourceSetBundleName(string resourceSetName) => $"characters/resourceset/{resourceSetName}";
    public static string GetInGameCharacterResourceSetBundleName(string resourceSetName) =>
        $"characters/ingameresourceset/{resourceSetName}";
    /// <summary>
    /// Padded to five digits, so it can't go through Group: cards 1200 to 1249 all give 1234 / 50 =
    /// 24, "thumb/chara/card00024".
    /// </summary>
    public static string GetCharacterCardThumbnailBundleName(uint situationId) =>
        $"thumb/chara/card{situationId / CARD_THUMBNAIL_GROUP_RANGE:D5}";

    /// <summary>Holds every card's member from the chest up, under the names of the thumbnails.</summary>
    public static string GetCharacterCardBustBundleName() => "thumb/chara/bust";

    /// <summary>
    /// Appends the status untouched, so it has to be the picture's own ending, such as
    /// "after_training"; "done" would not be translated.
    /// </summary>
    public static string GetCharacterCardThumbnailFileNameWithIllustStatus(string resourceSetName, string illustStatus) =>
        $"{resourceSetName}_{illustStatus}";

    /// <summary>
    /// Translates the status first: "done" ends in "_after_training", and whatever else, null
    /// included, in "_normal".
    /// </summary>
    public static string GetCharacterCardThumbnailFileNameWithTrainingStatus(string resourceSetName, string trainingStatus) =>
        $"{resourceSetName}_{getSituationResourceStatusName(trainingStatus)}";

    public static string GetSituationImageFileName(string statusName) => $"card_{getSituationResourceStatusName(statusName)}";
    /// <summary>The place of a card with one or two stars, out of focus.</summary>
    public const string SituationGroundFileName = "ground";

    public static string GetSituationTrimImageFileName(string statusName) => $"trim_{getSituationResourceStatusName(statusName)}";
    /// <summary>
    /// Takes the ending as it is, where GetSituationTrimImageFileName derives it from a training
    /// status.
    /// </summary>
    public static string GetSituationTrimImageFileNameWithIllust(string illust) => $"trim_{illust}";
    public static string GetSituationCutinSmallFileName(string statusName) => $"cutin_small_{getSituationResourceStatusName(statusName)}";
    public static string GetSituationCutinBigFileName(string statusName) => $"cutin_big_{getSituationResourceStatusName(statusName)}";

    // Character models
    public static string GetDeformCharacterBundleName(string bundleName) => $"deform/chara/{bundleName}";
    /// <summary>
    /// Gives the padded number alone, 5 as "005", without the "deform/chara/" that the string
    /// overload puts in front. The argument's type decides which one runs, so turning an id into a
    /// string changes the result's form.
    /// </summary>
    public static string GetDeformCharacterBundleName(uint realResourceId) => $"{realResourceId:D3}";
    public static string GetLiveSDCharacterBundleName(string sdResourceName) => $"characters/livesd/{sdResourceName}";

    // Bands
    public static string GetBandLogoBundleName(uint bandId) => $"band/logo/{bandId:D3}";
    public static string GetBandImageBundleName(uint bandId) => $"band/image/{bandId:D3}";

    // Stories
    public static string MainStoryAssetBundleName => "scenario/main";
    public static string GetBandStoryScenarioBundleName(uint bandId) => $"scenario/band/{bandId:D3}";
    public static string GetActionSetScenarioBundleName(uint actionSetId) =>
        $"scenario/actionset/{Group(actionSetId, ACTIONSET_SCENARIO_ASSETBUNDLE_GROUP_RANGE)}";
    /// <summary>
    /// Grouped by 256, whereas the voices of the same talk are grouped by 100: talk 250 has its
    /// scenario in group0 and its voice in group2.
    /// </summary>
    public static string GetAfterLiveTalkScenarioBundleName(uint afterLiveTalkId) =>
        $"scenario/afterlivetalk/{Group(afterLiveTalkId, AFTERLIVE_SCENARIO_ASSETBUNDLE_GROUP_RANGE)}";
    public static string GetEventScenarioBundleName(uint eventId) => $"scenario/eventstory/event{eventId}";
    public static string GetScenarioFileName(string scenarioId) => $"Scenario{scenarioId}";
    public static string GetMainStoryBgBundleName(string resourceId) => $"story/bg/main/mainstory{resourceId}";
    public static string GetBandStoryBgBundleName(string resourceId) => $"story/bg/band/bandstory{resourceId}";
    public static string GetEventStoryBgBundleName(string resourceId) => $"story/bg/event/eventstory{resourceId}";
    public static string GetStoryBgBundleName() => "story/bg/background";
    public static string GetScenarioBgmBundleName(string bundleName) => $"sound/scenario/bgm/{bundleName}";

    // Voices
    public static string GetMainStoryVoiceBundleName(uint mainStoryId) => $"sound/voice/scenario/mainstory{mainStoryId}";
    public static string GetBandStoryVoiceBundleName(uint bandStoryId) => $"sound/voice/scenario/bandstory{bandStoryId}";
    /// <summary>
    /// The underscore keeps the pairs apart: event 1 with seq 12 gives "eventstory1_12", event 11
    /// with seq 2 "eventstory11_2".
    /// </summary>
    public static string GetEventScenarioVoiceBundleName(uint eventId, uint seq) => $"sound/voice/scenario/eventstory{eventId}_{seq}";
    public static string GetActionSetVoiceBundleName(uint actionSetId) =>
        $"sound/voice/scenario/actionset/{Group(actionSetId, ACTIONSET_VOICE_ASSETBUNDLE_GROUP_RANGE)}";
    public static string GetAfterLiveVoiceBundleName(uint afterLiveTalkId) =>
        $"sound/voice/scenario/afterlivetalk/{Group(afterLiveTalkId, AFTERLIVE_VOICE_ASSETBUNDLE_GROUP_RANGE)}";
    public static string GetEpisodeVoiceBundleName(string resourceSetName) => $"sound/voice/scenario/resourceset/{resourceSetName}";
    public static string GetSystemDeformVoiceBundleName(uint characterId) => $"sound/voice/system/chara{characterId}";
    public static string GachaSpinVoiceBundleName => "sound/voice/gacha/spin";

    // Songs
    public static string GetInGameBgmBundleName(string key) => $"sound/{key}";
    public static string GetInGameChorusBundleName(uint key) => $"sound/chorus{key:D3}";
    public static string GetMusicJacketBundleName(string musicJacketResourceId) => $"musicjacket/{musicJacketResourceId}";
    public static string GetMusicScoreBundleName(uint musicId) => $"musicscore/{musicId:D3}";

    // Town and events
    public static string GetActionSetBundleName(uint actionSetId) => $"actionset/{Group(actionSetId, ACTIONSET_ASSETBUNDLE_GROUP_RANGE)}";
    /// <summary>
    /// One event name leads to sibling bundles for top screen, images and slides. Each is requested
    /// by its own name; asking for one brings another along only if the catalogue lists it as a
    /// dependency.
    /// </summary>
    public static string GetEventTopScreenBundleName(string eventBundleName) => $"event/{eventBundleName}/topscreen";
    public static string GetEventImageBundleName(string eventBundleName) => $"event/{eventBundleName}/images";
    public static string GetEventSlideBundleName(string eventBundleName) => $"event/{eventBundleName}/slide";
    public static string GetEventLoginBonusBundleName(string bundleName) => $"event/loginbonus/{bundleName}";

    /// <summary>"bg00125" lies in "bg/scenario12", "evbg3" in "bg/event3"; any other name has no bundle.</summary>
    public static string GetScenarioBackgroundBundleName(string? fileName)
    {
        // Null, a prefix without digits and a number too large for an int all end in the catch
        // below, so callers get a name instead of an exception. A name with neither prefix yields
        // an empty string and no log entry.
        try
        {
            // Thrown inside the try on purpose of the flow: null then takes the same logged
            // fallback as a malformed number.
            ArgumentNullException.ThrowIfNull(fileName);
            // Ten numbers share a bundle, as 125 / 10 = 12 drops the last digit. "evbg3" doesn't
            // begin with "bg", so it can't be caught here.
            if (fileName.StartsWith("bg", StringComparison.Ordinal))
                return $"bg/scenario{NumberWithout("bg", fileName) / 10}";
            // Event numbers aren't divided: each has its own bundle.
            return fileName.StartsWith("evbg", StringComparison.Ordinal) ? $"bg/event{NumberWithout("evbg", fileName)}" : "";
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentNullException)
        {
            Log.Error(e.Message);
            // Also the regular bundle of "bg00000" to "bg00009", so only the log tells a fallback
            // from a real answer.
            return "bg/scenario0";
        }
    }

    /// <summary>A card that was trained specially is "done"; its pictures are "after_training".</summary>
    public static string getSituationResourceStatusName(string? statusName) =>
        string.Equals(statusName, "done", StringComparison.OrdinalIgnoreCase) ? "after_training" : "normal";

    /// <summary>
    /// Whole-number division rounds down, so with a range of 50 the ids 0 to 49 form group0 and 50
    /// starts group1. The range must not be zero.
    /// </summary>
    static string Group(uint id, int range) => $"group{id / range}";

    /// <summary>
    /// Leading zeros are fine, "00125" being 125, but spaces, separators or letters left over throw
    /// FormatException and too many digits OverflowException; the caller catches both. The
    /// invariant culture keeps the device's language from affecting the parse.
    /// </summary>
    static int NumberWithout(string prefix, string fileName) =>
        int.Parse(fileName.Replace(prefix, "", StringComparison.Ordinal), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}
