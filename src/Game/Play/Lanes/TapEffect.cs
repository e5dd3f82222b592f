namespace Lanelight.Play;

/// <summary>Light over a button: eight pictures from the touch until it is gone, or over and over while a finger holds.</summary>
public sealed class TapEffect : Component
{
    readonly SpriteRenderer sprite;
    readonly SpriteImage?[] pictures;
    readonly float seconds;
    readonly bool loops;
    float time = float.PositiveInfinity;

    public TapEffect(SpriteRenderer sprite, SpriteImage?[] pictures, float seconds, bool loops)
    {
        (this.sprite, this.pictures, this.seconds, this.loops) = (sprite, pictures, seconds, loops);
        Enabled = false;
    }

    /// <summary>From its beginning, also when it plays already.</summary>
    public void Play()
    {
        time = 0;
        Show();
        Enabled = true;
    }

    public void Stop()
    {
        sprite.Image = null;
        Enabled = false;
    }

    protected override void OnUpdate()
    {
        time += Time.Delta;
        if (time >= seconds && loops)
            time -= seconds;
        if (time >= seconds)
            Stop();
        else
            Show();
    }

    void Show() => sprite.Image = pictures[Math.Min((int)(time / seconds * pictures.Length), pictures.Length - 1)];
}
