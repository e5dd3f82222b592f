/*
 * Makes sure that the player's saved records exist and are complete before the title goes on.
 * Prepare runs three independent steps, each of which loads one record and saves only if something
 * is missing, so running it again leaves earlier choices alone. The second step also carries the
 * voice setting over into ClientConfig.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>What the game remembers of a player who has chosen nothing yet.</summary>
static class FirstRecords
{
    public static void Prepare()
    {
        initializeInAppCacheData();
        initializeAdditionalDownloadData();
        initializeTutorialCacheData();
    }

    static void initializeInAppCacheData()
    {
        if (CompletedInAppCache(PersistentDataUtility.LoadInAppCacheData()) is { } cache)
            PersistentDataUtility.SaveInAppCacheData(cache);
    }

    static void initializeAdditionalDownloadData()
    {
        // The variable is set on both ways: by the pattern when a record exists, or else by the
        // new one inside the call.
        if (PersistentDataUtility.LoadAdditionalDLSettings() is not { } downloads)
            PersistentDataUtility.SaveAdditionalDLSettings(downloads = new());
        ClientConfig.IsAdditionalVoiceDL = downloads.isAdditionalVoiceDL;
    }

    static void initializeTutorialCacheData()
    {
        if (PersistentDataUtility.LoadTutorialCacheData() == null)
            PersistentDataUtility.SaveTutorialCacheData(new());
    }

    /// <summary>None when it lacks nothing.</summary>
    static InAppCacheProtoData? CompletedInAppCache(InAppCacheProtoData? cache)
    {
        // A null record fails this pattern as well, and so does a count of 0.
        if (cache is { lastSelectedSoloPlayMusicId: not null, lastSelectedMultiPlayMusicId: not null, liveBoostUseCount: > 0 })
            return null;
        // Only a missing record gets these filters and this sorting; an existing one keeps its
        // own.
        cache ??= new()
        {
            checkBoxFlagShowSettingAttributePowerful = true,
            checkBoxFlagShowSettingAttributeCool = true,
            checkBoxFlagShowSettingAttributePure = true,
            checkBoxFlagShowSettingAttributeHappy = true,
            checkBoxFlagShowSettingBandCorvanta = true,
            checkBoxFlagShowSettingBandEbbenhall = true,
            checkBoxFlagShowSettingBandSolvinette = true,
            checkBoxFlagShowSettingBandNightvane = true,
            checkBoxFlagShowSettingBandTamberlux = true,
            radioButtonSortIndex = 4,
            sortingOrder = 1,
        };
        cache.lastSelectedSoloPlayMusicId ??= "1";
        cache.lastSelectedMultiPlayMusicId ??= "1";
        // A count of 0 becomes 1 and 3 stays 3, so the check above passes next time.
        cache.liveBoostUseCount = Math.Max(1, cache.liveBoostUseCount);
        return cache;
    }
}
