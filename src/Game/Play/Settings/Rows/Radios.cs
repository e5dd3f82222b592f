/*
 * Rows that offer two answers as a pair of radio buttons. RadioRow does the showing and the
 * listening, and each subclass only translates between its setting and IsFirst. Init checks the
 * button that fits the present value, and a change by the player comes back through onValueChanged
 * into the setter. All but the screen orientation keep their value in RhythmGameStartData.
 */
using Lanelight.Client;
using static Lanelight.Protocol.LiveCoreSettingsProtoData;

namespace Lanelight.Play;

/// <summary>A setting with two answers, "On" and "Off" unless others are named.</summary>
public abstract class RadioRow(Phrase caption, Phrase first, Phrase second, float start, float width) : SettingRow
{
    readonly VaskUIRadioButtonManager radioButtonManager = ChoiceBar("Choice", width, first.Text, second.Text);

    protected RadioRow(Phrase caption) : this(caption, "dialog_liveSettings_on", "dialog_liveSettings_off", 174, 170) { }

    /// <summary>Whether the first answer holds.</summary>
    protected abstract bool IsFirst { get; set; }

    public override void Init()
    {
        radioButtonManager.Init(onValueChanged);
        radioButtonManager.Check(IsFirst ? 0 : 1);
    }

    /// <summary>
    /// The bar is placed by its middle: with the usual start of 174 and width of 170 that is 259.
    /// </summary>
    protected override SceneObject[] Parts() => [Caption(caption, start), radioButtonManager.Object.Parent!.At(start + width / 2, 0)];

    void onValueChanged() => IsFirst = radioButtonManager.GetCheckedRadioButtonIndex() == 0;
}

public sealed class LiveSettingsNoteColor() : RadioRow("dialog_liveSettings_noteColor")
{
    protected override bool IsFirst
    {
        get => Start.NoteColor;
        set => Start.NoteColor = value;
    }
}

public sealed class LiveSettingsSyncLine() : RadioRow("dialog_liveSettings_syncLine")
{
    protected override bool IsFirst
    {
        get => Start.IsSyncLineEnabled;
        set => Start.IsSyncLineEnabled = value;
    }
}

public sealed class LiveSettingsSkillWindow() : RadioRow("dialog_liveSettings_skillWindow")
{
    protected override bool IsFirst
    {
        // Zero also reads as on, but the setter writes only 1 or -1. LiveSettingsHiSpeed looks for
        // exactly -1, so another negative number for off would lock its fine steps.
        get => Start.IsShowSkillWindow >= 0;
        set => Start.IsShowSkillWindow = value ? 1 : -1;
    }
}

public sealed class LiveCoreSettingsLightMode() : RadioRow("dialog_liveSettings_lightMode")
{
    protected override bool IsFirst
    {
        // Any level but Normal reads as on, while choosing on writes LightLevel_1, the level that
        // the fine speed steps ask for.
        get => Start.GameLightMode != GameLightMode.Normal;
        set => Start.GameLightMode = value ? GameLightMode.LightLevel_1 : GameLightMode.Normal;
    }
}

public sealed class LiveCoreSettingsCutIn() : RadioRow("dialog_liveSettings_cutIn")
{
    protected override bool IsFirst
    {
        get => Start.CharacterCutIn == CharacterCutIn.Default;
        set => Start.CharacterCutIn = value ? CharacterCutIn.Default : CharacterCutIn.Off;
    }
}

/// <summary>
/// Stands among the steppers of the left column, so it takes that column's start and width. The
/// dialog's hidden button shows and hides it.
/// </summary>
public sealed class LiveCoreSettingsGameStyle()
    : RadioRow("dialog_liveSettings_gameStyle", "dialog_liveSettings_normal", "dialog_liveSettings_mirror", ControlsStart, ControlsWidth)
{
    protected override bool IsFirst
    {
        get => Start.GameStyle == GameStyle.Normal;
        set => Start.GameStyle = value ? GameStyle.Normal : GameStyle.Mirror;
    }
}

/// <summary>Whether the screen is kept from turning. The choice is saved; a window stays as it is.</summary>
public sealed class SystemSettingsScreenOrientation()
    : RadioRow("dialog_liveSettings_orientation", "dialog_liveSettings_locked", "dialog_liveSettings_turning", VolumeRows.SliderStart, 260)
{
    public const string Current = "LandscapeLeft";

    /// <summary>
    /// 0 means locked. The dialog's save relies on this when it fills the system record.
    /// </summary>
    public int GetIndex => IsFirst ? 0 : 1;

    /// <summary>
    /// Held in the row itself until the dialog saves, unlike the other radio rows.
    /// </summary>
    protected override bool IsFirst { get; set; }

    public override void Init()
    {
        // The pattern also fails on a null record, which then shows as turning. It must run before
        // base.Init, which checks a button by IsFirst.
        IsFirst = PersistentDataUtility.LoadSystemSettingsData() is { lockScreenOrientation: true };
        base.Init();
    }

    protected override SceneObject[] Parts() =>
    [
        .. base.Parts(),
        Label("About", Type.Caption, Word("dialog_liveSettings_aboutOrientation")).ToTheRight().Within(400)
            .At(VolumeRows.SliderStart + 284, 0),
    ];
}
