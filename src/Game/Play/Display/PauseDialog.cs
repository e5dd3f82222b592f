using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>
/// Shows how far the song is, and asks whether to go on or to leave, while the leader sits on the window. The back key goes on.
/// </summary>
public sealed class PauseDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>Leaves room for the leader above.</summary>
    static readonly DialogSize Size = new(640, 420);

    /// <summary>Where the song is shown.</summary>
    public required SceneObject SongPlace { get; init; }

    public static new SceneObject Template()
    {
        var song = Group("SongPlace").At(0, 36);
        var text = Label("Text", Type.Body, Word("dialog_rhythmgamePause_body")).Within(540, 2).At(0, -76);
        return Window(new PauseDialog { SongPlace = song }, Size, "dialog_rhythmgamePause_title", Group("Contents", song, text),
            "dialog_rhythmgamePause_resume", "dialog_rhythmgamePause_retire");
    }

    public void Setup(InGameManager play)
    {
        SetReplaceBackKeyTargetButtonFlag();
        SetCancelButtonSeToPositive();
        SongPlace.AddChild(SongSoFar(play.MusicManager_).SetLayerBelow(SongPlace.Layer));
        if (play.SDCharaContoller[RhythmGameStartData.LeaderIndex] is { Body.Atlas: { } leader })
            WindowObject.AddChild(Seated(leader).SetLayerBelow(SongPlace.Layer));
    }

    /// <summary>Sits on the upper edge, beside the title.</summary>
    static SceneObject Seated(SkeletonAtlas member)
    {
        var figure = Group("Leader").At(190, Size.Height / 2 - 32).Sized(0.62f).Put(new SDFigure { Atlas = member });
        figure.Play("Sit");
        return figure.Object;
    }

    /// <summary>What is being played, and how far it has come.</summary>
    internal static SceneObject SongSoFar(MusicManager music)
    {
        const float Left = -116, Width = 388;
        static string Clock(double seconds) => $"{(int)seconds / 60}:{(int)seconds % 60:00}";

        var start = RhythmGameStartData.Instance;
        var gauge = Gauge("Progress", Width, 10).At(Left + Width / 2, -24);
        gauge.Init(0, (float)music.Length, (float)music.PlaybackTime);
        return Group("Song", Framed(PlayTemplates.Jacket(128)).At(-208, 0),
            Label("Title", Type.Heading, start.MusicTitle).ToTheRight().Within(Width).At(Left, 40),
            Label("Chart", Type.Strong with { Color = Palette.OfDifficulty(start.Difficulty) },
                $"{start.Difficulty.ToUpperInvariant()} {start.PlayLevel}").ToTheRight().At(Left, 4),
            gauge, Label("Played", Type.Caption, Clock(music.PlaybackTime)).ToTheRight().At(Left, -48),
            Label("Length", Type.Caption, Clock(music.Length)).ToTheLeft().At(Left + Width, -48));
    }
}
