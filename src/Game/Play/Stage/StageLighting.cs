namespace Lanelight.Play;

/// <summary>
/// The beams over the stage and the columns of lamps behind it. Beams swing once in a bar, the wider the more the
/// command chart stirs the crowd; the columns jump with each beat and sink again.
/// </summary>
public sealed class StageLighting : PlayPart
{
    const float SinkSeconds = 0.3f;
    const float LowestColumn = 50, ColumnRange = 150;

    float[] restingAngles = [];

    /// <summary>From 0, calm, to 1; it follows the wanted one softly.</summary>
    float energy, wantedEnergy;

    public required SceneObject[] Beams { get; init; }

    /// <summary>Left and right in turn, from the middle outwards.</summary>
    public required Sprite[] Columns { get; init; }

    public override void OnAwakeStart()
    {
        InGameManager_.CommandNoteManager_.OnExecuteCommandNote += note => wantedEnergy = note.SoundValue switch
        {
            "psy_move_idle" => 0,
            "psy_move_sway" => 0.35f,
            "psy_move_jump" => 0.7f,
            "psy_move_cheer" => 1,
            _ => wantedEnergy,
        };
    }

    protected override void OnWake() => restingAngles = Array.ConvertAll(Beams, static beam => beam.Rotation);

    protected override void OnLateUpdate()
    {
        var isFever = InGameManager_.FeverTimeManager.FeverTimeState == FeverTimeState.FeverLevel_1;
        energy = Between.At(energy, isFever ? 1 : wantedEnergy, 0.05f);

        var beats = InGameManager_.StageBeats;
        var swing = Between.At(4, 14, energy) * MathF.Sin(beats / 4 * MathF.Tau);
        for (var i = 0; i < Beams.Length; i++)
            Beams[i].Rotation = restingAngles[i] + (i % 2 == 0 ? swing : -swing);

        var sinceBeat = beats % 1 * 60 / InGameManager_.NoteManager_.CurrentBpm;
        var lift = beats > 0 ? 1 - 0.45f * Ease.QuadOut(MathF.Min(1, sinceBeat / SinkSeconds)) : 0.5f;
        for (var i = 0; i < Columns.Length; i++)
        {
            var share = MathF.Abs(MathF.Sin(i / 2 * 1.3f + 0.6f + MathF.Floor(beats) * 2.1f));
            Columns[i].Height = LowestColumn + ColumnRange * share * lift * Between.At(0.7f, 1.1f, energy);
        }
    }
}
