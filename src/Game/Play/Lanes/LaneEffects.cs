/*
 * Turns the judgement of a touch into light on one lane. Play first switches the looping hold
 * light by the kind of note, then starts the one burst that EffectOf picks. GamePlayButton also
 * works Tap and Keep directly, for empty taps and for stopping a hold.
 */
namespace Lanelight.Play;

/// <summary>The lights over one lane's button.</summary>
public sealed class LaneEffects
{
    public required TapEffect Tap { get; init; }
    public required TapEffect Perfect { get; init; }
    public required TapEffect Great { get; init; }
    public required TapEffect Good { get; init; }
    public required TapEffect Swipe { get; init; }
    public required TapEffect SkillPerfect { get; init; }
    public required TapEffect SkillGreat { get; init; }
    public required TapEffect SkillGood { get; init; }

    /// <summary>As long as a long note is held.</summary>
    public required TapEffect Keep { get; init; }

    public void Play(NoteResultType result, JudgeNoteType type, bool isSkillNote)
    {
        // Kinds named in neither branch leave the hold light as it is.
        if (type is JudgeNoteType.LongMiss or JudgeNoteType.LongEnd or JudgeNoteType.LongEndFlick)
            Keep.Stop();
        else if (type == JudgeNoteType.LongFront)
            Keep.Play();

        EffectOf(result, type is JudgeNoteType.Flick or JudgeNoteType.LongEndFlick, isSkillNote)?.Play();
    }

    /// <summary>
    /// The flick arm must stay first: a Good flick on a skill note gives Swipe, not SkillGood.
    /// Below Good, a flick shows nothing.
    /// </summary>
    TapEffect? EffectOf(NoteResultType result, bool isFlick, bool isSkillNote) => result switch
    {
        >= NoteResultType.Good when isFlick => Swipe,
        NoteResultType.Perfect => isSkillNote ? SkillPerfect : Perfect,
        NoteResultType.Great => isSkillNote ? SkillGreat : Great,
        NoteResultType.Good => isSkillNote ? SkillGood : Good,
        _ => isFlick ? null : Tap,
    };
}
