using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>What a held note shows and sounds like: a head that blinks, and a tone that lasts as long as the hold.</summary>
public sealed class HoldEffects : PlayComponent
{
    const float SoundFade = 0.3f;

    SoundResource? soundResource;

    public required SpriteRenderer Flash { get; init; }

    public void Begin()
    {
        Flash.Object.Active = true;
        soundResource ??= InGameManager_.MusicManager_.PlayHold();
    }

    public void End()
    {
        Flash.Object.Active = false;
        FadeoutSound();
    }

    public void FadeoutSound()
    {
        soundResource?.FadeOut(SoundFade);
        soundResource = null;
    }
}
