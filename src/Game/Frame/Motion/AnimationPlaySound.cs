using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>Lets clips play sounds: of a part while that can be seen, else of its own object.</summary>
public sealed class AnimationPlaySound : Component
{
    SceneObject? target;

    /// <summary>Called by clips, with the name of a direct child.</summary>
    public void SetSoundTarget(string soundTarget)
    {
        target = Object.Child(soundTarget);
        if (target == null)
            Log.Error($"Not Found Child Object [{soundTarget}]");
    }

    /// <summary>Called by clips, with a cue.</summary>
    public void PlaySound(string sound)
    {
        if ((target.Exists() ? target : Object).ActiveInScene)
            SoundManager.Instance?.PlaySEOneShot(sound);
    }
}
