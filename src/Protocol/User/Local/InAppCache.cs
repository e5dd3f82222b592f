namespace Lanelight.Protocol;

/// <summary>The small choices that the game remembers from one start to the next.</summary>
[Message]
public sealed class InAppCacheProtoData
{
    [Field(1)] public uint rhythmGameDifficulty { get; set; }
    [Field(2)] public bool isNeverShowHiSpeedDialog { get; set; }
    /// <summary>Filters of the member lists.</summary>
    [Field(3)] public bool checkBoxFlagShowSettingAttributePowerful { get; set; }
    [Field(4)] public bool checkBoxFlagShowSettingAttributeCool { get; set; }
    [Field(5)] public bool checkBoxFlagShowSettingAttributePure { get; set; }
    [Field(6)] public bool checkBoxFlagShowSettingAttributeHappy { get; set; }
    [Field(7)] public bool checkBoxFlagShowSettingBandCorvanta { get; set; }
    [Field(8)] public bool checkBoxFlagShowSettingBandEbbenhall { get; set; }
    [Field(9)] public bool checkBoxFlagShowSettingBandSolvinette { get; set; }
    [Field(10)] public bool checkBoxFlagShowSettingBandNightvane { get; set; }
    [Field(11)] public bool checkBoxFlagShowSettingBandTamberlux { get; set; }
    /// <summary>0 to 7: all parameters, performance, technique, visual, time, rarity, level, skill level.</summary>
    [Field(12)] public uint radioButtonSortIndex { get; set; }
    /// <summary>1 ascending, 0 descending.</summary>
    [Field(13)] public uint sortingOrder { get; set; }
    [Field(14)] public string? lastSelectedSoloPlayMusicId { get; set; }
    [Field(15)] public string? lastSelectedMultiPlayMusicId { get; set; }
    [Field(16)] public bool reviewDialogFlag { get; set; }
    [Field(17)] public LiveBoostModeForEvent liveBoostModeForEvent { get; set; }
    [Field(18)] public bool isNeverShowLiveBoostExpendDialog { get; set; }
    [Field(19)] public uint lastSelectedMultiPlayRoomIndex { get; set; }
    /// <summary>The content that was last downloaded whole.</summary>
    [Field(20)] public string? abDataVersion { get; set; }
    /// <summary>1 to 3.</summary>
    [Field(21)] public uint liveBoostUseCount { get; set; }
    [Field(22)] public string? debugDevelopAPIServerSetting { get; set; }
    /// <summary>0 for everyday rooms, 1 for those of the week.</summary>
    [Field(23)] public uint lastRoomTypePrivate { get; set; }
    [Field(24)] public uint lastRoomTypeRandom { get; set; }
    [Field(25)] public uint lastSelectedWeeklyMultiPlayRoomIndex { get; set; }

    public enum LiveBoostModeForEvent { Default, Double, Triple }
}
