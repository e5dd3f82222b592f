namespace Lanelight.Play;

public enum GameCommandType { None, FeverReady, FeverStart, FeverEnd }

public enum FeverTimeState { None, FeverLevel_1, FeverLevel_2, FeverTimeFailed }

/// <summary>The fever of a co-op play. A player alone never has one: notes score as they are.</summary>
public sealed class FeverTimeManager : PlayComponent
{
    public FeverTimeState FeverTimeState => FeverTimeState.None;

    public float GetFeverTimeScoreRate() => 1;

    /// <summary>The music has come to a command of the chart.</summary>
    public void StartFeverTimeCommand(GameCommandType command) { }

    public void JudgeFeverNote(NoteResultType result) { }
}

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
