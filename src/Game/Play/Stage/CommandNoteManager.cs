namespace Lanelight.Play;

/// <summary>One order of the command chart, such as "psy_move_jump" or "chara_zun".</summary>
public sealed record CommandNoteInformation(string SoundValue, int CCNum, IReadOnlyList<string> SoundValueList)
{
    /// <summary>The member whom the note's channel addresses, from the left; -1 for none.</summary>
    public int TargetSdCharaIndex => CCNum switch
    {
        16 => 0,
        >= 11 and <= 14 => CCNum - 10,
        _ => -1,
    };
}

/// <summary>The orders of one moment, which is given in seconds of the play's clock.</summary>
public sealed record CommandNoteBatchInformation(float ExecuteTime, CommandNoteInformation[] informationList);

/// <summary>Reads the song's second chart, which nobody sees, and gives its orders to the stage as the music comes to them.</summary>
public sealed class CommandNoteManager : PlayPart
{
    List<CommandNoteBatchInformation>? noteBatchInformationList;

    public event Action<CommandNoteInformation>? OnExecuteCommandNote;

    /// <summary>Whether a command chart was read, even an empty one.</summary>
    public bool IsExistCommand => noteBatchInformationList != null;

    /// <summary>The next batch to fire.</summary>
    public int NoteGroupIndex { get; set; }

    /// <summary>A song without a command chart is played all the same.</summary>
    public void InitData()
    {
        if (PlayContent.ReadCommandChart() is { } text)
            createCommandNoteInformationList(text);
    }

    /// <summary>The batch after the one that fires next.</summary>
    public CommandNoteBatchInformation? GetNextNoteInformation() => noteBatchInformationList?.ElementAtOrDefault(NoteGroupIndex + 1);

    /// <summary>At most one batch fires in a pass.</summary>
    public override void ExecUpdate(float deltaTime)
    {
        if (noteBatchInformationList is not { } batches || NoteGroupIndex >= batches.Count ||
            batches[NoteGroupIndex].ExecuteTime > InGameManager_.GetInGameSec())
            return;
        foreach (var note in batches[NoteGroupIndex++].informationList)
            OnExecuteCommandNote?.Invoke(note);
    }

    internal void createCommandNoteInformationList(string text)
    {
        NoteGroupIndex = 0;
        var batches = NoteBatchInformationListFactory.Instance_.CreateNoteBatchInformationList(text);
        noteBatchInformationList = [.. batches.Select(static batch =>
            new CommandNoteBatchInformation(batch.noteEndTime_,
                [.. batch.informationList_.Select(static note =>
                    new CommandNoteInformation(note.SoundValue, note.CCNum, note.SoundValueList))]))];
    }
}
