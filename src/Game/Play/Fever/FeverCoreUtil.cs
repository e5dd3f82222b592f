namespace Lanelight.Play;

public enum GameCommandType { None, FeverReady, FeverStart, FeverEnd }

/// <summary>Reads a chart's fever commands.</summary>
public static class FeverCoreUtil
{
    public static GameCommandType GetGameCommandTypeWithSoundValue(string soundValue) => soundValue switch
    {
        "cmd_fever_ready" => GameCommandType.FeverReady,
        "cmd_fever_start" => GameCommandType.FeverStart,
        "cmd_fever_end" => GameCommandType.FeverEnd,
        _ => GameCommandType.None,
    };

    /// <summary>The command of a note, or of the first of its sounds that is one.</summary>
    public static GameCommandType GetGameCommandTypeWithSoundValue(NoteInformation note)
    {
        var command = GetGameCommandTypeWithSoundValue(note.SoundValue);
        foreach (var sound in note.SoundValueList)
            if (command == GameCommandType.None)
                command = GetGameCommandTypeWithSoundValue(sound);
        return command;
    }
}
