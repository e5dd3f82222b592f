using Lanelight.Content;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Steps through the cues of four sheets, and plays the one that was chosen last as an effect, as music or as a voice.</summary>
public sealed class DebugWindowDialogPageSoundTest : Component
{
    const string SilentSheet = "debug";

    readonly Sheet[] sheets = [new("CommonSE"), new("LiveMenu"), new("RhythmGameSE"), new(SilentSheet)];
    string currentSeKey = "";

    static SoundManager Sounds => SoundManager.Instance;

    public static SceneObject Template()
    {
        var page = new DebugWindowDialogPageSoundTest();
        var steppers = page.sheets.Select((sheet, row) =>
            Stepper(sheet.Name, sheet.Label, () => page.Step(sheet, -1), () => page.Step(sheet, 1)).At(40, 130 - (row * 72)));
        var keys = Row(
            Key("Play effect", () => Sounds.PlaySEOneShot(page.currentSeKey)),
            Key("Play music", () => Sounds.PlayBGM(page.currentSeKey, 0.25f, 0)),
            Key("Play voice", () => Sounds.PlayVoice(page.currentSeKey, 1)),
            Key("Stop", () => Sounds.StopAll(1)));
        return Group("Sounds", [.. steppers, keys.At(0, -176)]).Add(page);
    }

    /// <summary>The play's sounds are loaded for the page, since the menus hold them only after a visit to its settings.</summary>
    protected override void OnStart()
    {
        Array.ForEach(sheets, sheet => Show(sheet));
        if (AssetBundleManager.Existing?.ExistsDownloadedBundleFile(Play.PlayContent.SoundBundle) == true)
            StartRoutine(ShowWithThePlaysSounds());
    }

    System.Collections.IEnumerator ShowWithThePlaysSounds()
    {
        yield return Play.PlayContent.LoadSounds();
        Array.ForEach(sheets, sheet => Show(sheet));
    }

    void Step(Sheet sheet, int by)
    {
        if (sheet.Cues.Count == 0)
            return;
        sheet.Cursor = Turn(sheet.Cursor, by, sheet.Cues.Count);
        Show(sheet);
        if (sheet.Name != SilentSheet)
            Sounds.PlaySE(currentSeKey, 1, 0, 0, 0);
    }

    void Show(Sheet sheet) => sheet.Label.Text = sheet.Cues.Count == 0
        ? "no cues loaded"
        : $"{sheet.Cursor + 1}/{sheet.Cues.Count}\n{currentSeKey = sheet.Cues[sheet.Cursor]}";

    sealed record Sheet(string Name)
    {
        public Label Label { get; } = Value(2);

        public int Cursor { get; set; }

        /// <summary>None while the sheet isn't loaded.</summary>
        public IReadOnlyList<string> Cues => Mixer.Main.Find(Name)?.Cues ?? [];
    }
}
