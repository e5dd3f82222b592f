using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Three sliders, for music, effects and voices, each with its number and a default button.</summary>
public abstract class VolumeRows(float rowHeight) : SettingRow
{
    public const float Width = 900, SliderStart = 210;
    const float SliderWidth = 540;

    /// <summary>Music at exactly 0 would count as faded out and stop.</summary>
    const float FaintestMusic = 0.0001f;

    readonly Slider bgmSlider = Slider("Slider", SliderWidth);
    readonly Slider seSlider = Slider("Slider", SliderWidth);
    readonly Slider voiceSlider = Slider("Slider", SliderWidth);

    protected (float Bgm, float Se, float Voice) Volumes
    {
        get => (MathF.Max(FaintestMusic, bgmSlider.Value), seSlider.Value, voiceSlider.Value);
        set => (bgmSlider.Value, seSlider.Value, voiceSlider.Value) = value;
    }

    protected override SceneObject[] Parts() =>
    [
        Line("Music", "thin_music", "dialog_liveSettings_bgm", bgmSlider, GameDefine.SETTING_DEFAULT_VALUE_BGM_VOLUME).At(0, rowHeight),
        Line("Effects", "thin_sound", "dialog_liveSettings_se", seSlider, GameDefine.SETTING_DEFAULT_VALUE_SE_VOLUME),
        Line("Voices", "thin_bubble", "dialog_liveSettings_voice", voiceSlider, GameDefine.SETTING_DEFAULT_VALUE_VOICE_VOLUME)
            .At(0, -rowHeight),
    ];

    protected virtual void OnValueChanged() { }

    SceneObject Line(string name, string sign, Phrase caption, Slider slider, float usual)
    {
        var (mark, number) = (Picture("Sign", sign).At(14, 0), Label("Value", Type.Strong.Sized(24), "0").ToTheLeft());
        mark.Color = Palette.Ink2;
        slider.OnChange = volume =>
        {
            number.Text = $"{(int)MathF.Round(volume * 100)}";
            OnValueChanged();
        };
        return Group(name,
            mark,
            Caption(caption, SliderStart - 60).At(40, 0),
            slider.At(SliderStart + SliderWidth / 2, 0),
            number.At(Width - 68, 0),
            RoundButton("Default", "thin_reset").Calls(() => slider.Value = usual).At(Width - 22, 0));
    }
}

/// <summary>The volumes of a play, which the next one takes from the saved record.</summary>
public sealed class LiveVolumeSettings() : VolumeRows(96)
{
    public LiveVolumeSettingsProtoData Data => new() { bgmVolume = Volumes.Bgm, seVolume = Volumes.Se, voiceVolume = Volumes.Voice };

    public override void Init()
    {
        var saved = SettingsManager.Instance.LoadLiveVolumeSettings();
        Volumes = (saved.bgmVolume, saved.seVolume, saved.voiceVolume);
    }
}

/// <summary>The volumes outside a play, which are heard at once, and whether all voices are downloaded.</summary>
public sealed class SystemSettingsSoundVolume() : VolumeRows(62)
{
    readonly VaskUIButton objFullVoiceOFF = Button("FullVoice", Look.Second, Word("dialog_liveSettings_download"), 260, SmallButtonHeight);
    readonly Label objFullVoiceON = Label("HasFullVoice", Type.Row, Word("dialog_liveSettings_downloaded")).ToTheRight();

    bool isSetUp;

    /// <summary>Called when the player goes to the title to fetch the voices.</summary>
    public Action? OnLeaving { get; set; }

    public SystemSettingsProtoData Data => new() { bgmVolume = Volumes.Bgm, seVolume = Volumes.Se, voiceVolume = Volumes.Voice };

    public override void Init()
    {
        var saved = SettingsManager.Instance.LoadSystemSettings();
        Volumes = (saved.bgmVolume, saved.seVolume, saved.voiceVolume);
        isSetUp = true;
        (objFullVoiceON.Object.Active, objFullVoiceOFF.Object.Active) =
            (ClientConfig.IsAdditionalVoiceDL, !ClientConfig.IsAdditionalVoiceDL);
    }

    public void updateVolumeSettings() => SoundManager.Instance.SetOptionVolume(1, Volumes.Bgm, Volumes.Se, Volumes.Voice);

    protected override SceneObject[] Parts() =>
    [
        .. base.Parts(),
        Fill("Rule", Palette.Tray, Width, 2).At(Width / 2, -124),
        Caption("dialog_liveSettings_fullVoice", SliderStart).At(0, -186),
        objFullVoiceON.At(SliderStart, -186),
        objFullVoiceOFF.Calls(OnClickFullVoiceDownload).At(SliderStart + 130, -186),
    ];

    /// <summary>The sliders take their first values one by one. Those that still stand at 0 would silence what is fading in.</summary>
    protected override void OnValueChanged()
    {
        if (isSetUp)
            updateVolumeSettings();
    }

    void OnClickFullVoiceDownload() => Dialogs.Show<VoiceDLConfirmDialog>(OnLeaving, layer: DisplayLayerType.Layer_TopMost)
        .Setup(isReturnTitle: true, "dialog_voiceDL_descriptionOption");
}
