using Lanelight.Content;

namespace Lanelight.Events;

/// <summary>Base of the dialogs that bring good news: they open in front of all others, with a fanfare.</summary>
public abstract class RewardDialog : ConfirmCommonDialog
{
    protected virtual string Fanfare => "SE_DIALOG_HAPPY";

    /// <summary>Golden rays that turn slowly behind a reward.</summary>
    public static SceneObject Rays(string name, float size) =>
        Picture(name, "rays", size, size).Tinted(Palette.Sun).Object.Add(new SimpleRotate { RotateVector = -0.25f });

    public override void Open()
    {
        base.Open();
        depthToFront();
        SoundManager.Instance?.PlaySEOneShot(Fanfare);
    }
}
