namespace Lanelight.Content;

/// <summary>The game's own: the sounds and the music of the menus are there from the start.</summary>
public sealed class VaskSoundManager : SoundManager
{
    protected override void AudioInitializeRuntime()
    {
        AddCueSheet("CommonSE", "CommonSE.cues");
        AddCueSheet("MenuBgms", "MenuBgms.cues");
    }
}
