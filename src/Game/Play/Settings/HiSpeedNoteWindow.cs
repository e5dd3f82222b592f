using System.Numerics;

namespace Lanelight.Play;

/// <summary>A note that falls down its lane over and over, at the speed, in the size and with the skin that are chosen now.</summary>
public sealed class HiSpeedNoteWindow : Component
{
    /// <summary>The heights at which the picture's lanes meet, and of its line.</summary>
    const float Launcher = 190, EndPoint = -140;

    /// <summary>A note's picture at the line, at a note size of 100 percent.</summary>
    static readonly Vector2 NoteSize = new(132, 58);

    readonly Sprite noteTexture = Group("Note").Put(new Sprite());
    int shownSkin = -1;
    float moveTime;

    public static SceneObject Template()
    {
        var window = new HiSpeedNoteWindow();
        var lanes = Group("Lanes").Put(new Sprite { Image = PlayArt.Picture("Images/BMS/Line/speed_preview"), Width = 280, Height = 410 });
        var chip = Picture("Chip", "choice_on_normal", 104, 28).At(-76, 178);
        chip.Object.AddChild(Label("Label", Type.Strong.Sized(14).In(Palette.Paper), Word("dialog_liveSettings_preview")).Within(88));
        return Group("Preview", lanes, window.noteTexture, chip).Add(window);
    }

    protected override void OnEnable() => Play();

    protected override void OnUpdate()
    {
        moveTime += Time.Delta;
        if (moveTime > NoteUtility.ArrivalSecondsAtBasicTempo)
            Play();
        else
            Show();
    }

    void Play()
    {
        moveTime = 0;
        Show();
        noteTexture.Object.Jump();
    }

    void Show()
    {
        var start = RhythmGameStartData.Instance;
        if (shownSkin != start.NoteSkin)
            noteTexture.Image = NoteTemplates.SampleOf(shownSkin = start.NoteSkin);
        var share = moveTime / NoteUtility.ArrivalSecondsAtBasicTempo;
        var y = NoteUtility.CalcNotePosition(share, new Vector2(0, Launcher), new Vector2(0, EndPoint)).Y;
        noteTexture.Size = NoteSize * start.NoteSize / 100;
        noteTexture.Object.At(0, y).Sized((Launcher - y) / (Launcher - EndPoint));
    }
}
