namespace Lanelight.Protocol;

/// <summary>Sound outside a play, and the way the screen is held.</summary>
[Message]
public sealed class SystemSettingsProtoData
{
    /// <summary>Volumes go from 0 to 1.</summary>
    [Field(1)] public float seVolume { get; set; }
    [Field(2)] public float bgmVolume { get; set; }
    [Field(3)] public float voiceVolume { get; set; }
    [Field(4)] public bool lockScreenOrientation { get; set; }
    [Field(5)] public string? screenOrientation { get; set; }
}

/// <summary>How notes look and sound.</summary>
[Message]
public sealed class LiveSettingsProtoData
{
    [Field(1)] public float hiSpeed { get; set; }
    /// <summary>Percent.</summary>
    [Field(2)] public int noteSize { get; set; }
    [Field(3)] public int noteSkin { get; set; }
    [Field(4)] public bool noteColor { get; set; }
    [Field(5)] public int judgeSE { get; set; }
    [Field(6)] public bool syncLine { get; set; }
    /// <summary>1 shows it, -1 hides it; 0 is a record from before there was a choice.</summary>
    [Field(7)] public int isShowSkillWindow { get; set; }
}

/// <summary>How a play is laid out.</summary>
[Message]
public sealed class LiveCoreSettingsProtoData
{
    [Field(1)] public GameStyle gameStyle { get; set; }
    [Field(2)] public GameLightMode gameLightMode { get; set; }
    /// <summary>Sixtieths of a second.</summary>
    [Field(3)] public int judgementAdjustValue { get; set; }
    [Field(4)] public CharacterCutIn characterCutIn { get; set; }

    public enum GameStyle { Normal, Random, Mirror }

    public enum GameLightMode { Normal, LightLevel_1, LightLevel_2 }

    public enum CharacterCutIn { Default, Off }
}

/// <summary>Sound during a play.</summary>
[Message]
public sealed class LiveVolumeSettingsProtoData
{
    /// <summary>Volumes go from 0 to 1.</summary>
    [Field(1)] public float seVolume { get; set; }
    [Field(2)] public float bgmVolume { get; set; }
    [Field(3)] public float voiceVolume { get; set; }
}

/// <summary>Whether more voices are downloaded, and whether to ask about it.</summary>
[Message]
public sealed class AdditionalDLSettings
{
    [Field(1)] public bool isAdditionalVoiceDL { get; set; }
    [Field(2)] public bool isConfirmAdditionalDL { get; set; }
}
