/*
 * Plays one page of talk from Start to End. Start begins the voices, prepares the speakers and
 * hands the window the words together with callbacks; from then on the window's letters, or a
 * clock in a routine, bring the motions, and the letters may move the lips. All motion paths share
 * talkPlayMotionIndex, which only moves forward, so a motion plays once. End undoes the staging,
 * and hasEnded makes callbacks and the routine that come late do nothing.
 */
using System.Collections;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Content.VaskDeformVoice;
using static Lanelight.Protocol.ScenarioSnippetTalk;

namespace Lanelight.Story;

/// <summary>One page of talk while it shows: its words in the window, its voice, and the speakers' mouths and motions.</summary>
sealed class TalkPage(ScenarioSnippetTalk talk, TalkWindow window, Dictionary<int, EventCharacter> actors, bool isPlayVoice, Action onEnd)
{
    const string REPLACE_CODE_USERNAME = UserName;
    const float SpeakerDepth = -5;

    /// <summary>
    /// Looked up once, when the page is made; speakers without an actor are dropped. Voices and
    /// motions look their actors up again when they play.
    /// </summary>
    readonly EventCharacter[] speakers =
        [.. talk.talkCharacters.Select(speaker => actors.GetValueOrDefault(speaker.characterId)).OfType<EventCharacter>()];

    int talkPlayMotionIndex;
    int lipLevelIndex;
    bool areLipsOnLetters;
    bool hasEnded;

    ScenarioSnippetTalkMotion? NextMotion => talk.motions.ElementAtOrDefault(talkPlayMotionIndex);

    public void Start(string userName)
    {
        // Voices come first, because the lip mode depends on whether the returned cue exists.
        var voiceId = isPlayVoice && !window.IsSkipMode ? PlayVoices() : "";
        SetUpSpeakers(isHeard: SoundManager.Instance.ExistsCueName(voiceId));
        var words = userName.Length > 0 ? talk.body.Replace(REPLACE_CODE_USERNAME, userName) : talk.body;
        // The page needs at least one talk character, as the first one goes to the window.
        window.SetWordsInfo((uint)talk.talkCharacters[0].characterId, talk.windowDisplayName, words, voiceId, EmotionType.Normal,
            End, onTalkWindowOnLetter, onTalkWindowOnHalfLetter, talk.whenFinishCloseWindow);
        if (!window.IsSkipMode)
            StartMotions();
        window.Play();
    }

    /// <summary>Nothing more happens on this page, and nobody hears of its end.</summary>
    public void Abandon() => hasEnded = true;

    public void End()
    {
        if (hasEnded)
            return;
        // Set before the voice stops and the caller hears of it, so that neither can bring End in
        // a second time.
        hasEnded = true;
        foreach (var speaker in speakers)
        {
            speaker.SetPositionZ(0);
            speaker.Model.Voice?.ResetLip();
        }
        Spotlight([]);
        if (isPlayVoice)
            SoundManager.Instance.StopVoice();
        // Comes last, so that a page started from this callback isn't put back or silenced by the
        // steps above.
        onEnd();
    }

    /// <returns>The cue that was started last.</returns>
    string PlayVoices()
    {
        var last = "";
        foreach (var voice in talk.voices.Where(voice => voice.voiceId.Length > 0))
        {
            last = voice.voiceId;
            // A voice without a character leaves the others sounding. With characters 5 and then
            // 0, both are heard, and the cue of 0 is returned.
            if (voice.characterId != 0)
                SoundManager.Instance.StopVoice();
            // Only an actor on the stage who has a mouth plays the voice itself; any other voice
            // goes straight to the sound manager.
            if (actors.GetValueOrDefault(voice.characterId) is { IsOnStage: true, Model.Voice: { } mouth })
                mouth.Play(voice.voiceId, voice.volume, null, onFinishVoice);
            else
                SoundManager.Instance.PlayVoice(voice.voiceId, onFinishVoice, voice.characterId == 0 ? 1 : voice.volume);
        }
        return last;
    }

    void onFinishVoice(SoundResource? voice)
    {
        if (!hasEnded)
            window.IsFinishVoice = true;
    }

    /// <summary>Lips that should follow a voice follow the letters when that voice is missing.</summary>
    void SetUpSpeakers(bool isHeard)
    {
        var followsVoice = talk.lipSyncMode == LipSyncMode.Voice && isHeard;
        // In Voice mode with a missing cue the letters move the lips. In Close mode they do so
        // only when voices are off.
        areLipsOnLetters = talk.lipSyncMode == LipSyncMode.Close ? !isPlayVoice : !followsVoice;
        foreach (var speaker in speakers)
        {
            speaker.SetPositionZ(SpeakerDepth);
            speaker.Model.Voice?.LipControlMode = followsVoice ? LipMode.SyncVoice : LipMode.Manual;
            speaker.Model.Voice?.ResetLip();
        }
        Spotlight([.. speakers.Where(speaker => speaker.IsOnStage)]);
    }

    /// <summary>While nobody on the stage speaks, nobody is set back.</summary>
    void Spotlight(EventCharacter[] speaking)
    {
        foreach (var actor in actors.Values)
            actor.Spotlight(isSpeaking: speaking.Contains(actor), isListening: speaking.Length > 0 && !speaking.Contains(actor));
    }

    void StartMotions()
    {
        PlayMotionsUpTo(0);
        // The routine doesn't belong to the page, so it has to watch hasEnded to stop.
        if (talk.motionChangeFactor == MotionChangeFactor.PlayTime && NextMotion != null)
            VaskDeformUtil.Instance.StartRoutine(talkMotionChangeSyncVoiceTime());
    }

    IEnumerator talkMotionChangeSyncVoiceTime()
    {
        // Plays at most one motion a frame: two that are due at the same time come in successive
        // frames.
        for (var clock = 0f; !hasEnded && NextMotion is { } next; clock += Time.Delta)
        {
            if (clock >= next.timingSyncValue)
                playTalkSnippetMotion(next);
            yield return null;
        }
    }

    /// <summary>A tap that shows the rest of the page also brings the faces that belong to it.</summary>
    void onTalkWindowOnLetter(uint characterId, bool isLastLetter)
    {
        if (talk.motionChangeFactor == MotionChangeFactor.Text && NextMotion != null && !window.IsSkipMode)
            PlayMotionsUpTo(window.GetVisibleWords().Length);
    }

    void PlayMotionsUpTo(int letters)
    {
        // Stops at the first motion that isn't due, so the list must be in rising order. With
        // timings 0, 4 and 9 and five letters shown, the first two have played and the third
        // waits.
        while (NextMotion is { } next && next.timingSyncValue <= letters)
            playTalkSnippetMotion(next);
    }

    void playTalkSnippetMotion(ScenarioSnippetTalkMotion motion)
    {
        // Counts on even when the actor is missing; otherwise the loops would meet the same motion
        // for ever.
        talkPlayMotionIndex++;
        actors.GetValueOrDefault(motion.characterId)?.Act(motion.motionName, motion.expressionName);
    }

    void onTalkWindowOnHalfLetter(uint characterId, bool isLastLetter)
    {
        if (!areLipsOnLetters)
            return;
        foreach (var speaker in speakers)
        {
            // The index moves on for each mouth, not each letter: of two speakers with mouths, the
            // first starts with level 0.24 and the second with 0.12.
            if (isLastLetter)
                speaker.Model.Voice?.ResetLip();
            else
                speaker.Model.Voice?.MoveLipManual(EventCharacter.LipLevels[++lipLevelIndex % EventCharacter.LipLevels.Count]);
        }
    }
}
