using System.Numerics;

namespace Lanelight.Boot;

/// <summary>A note that runs down the title's road of lights towards the player, again and again on another lane.</summary>
sealed class RunningNote : Component
{
    public const float Seconds = 3.5f;

    /// <summary>Where the road begins, from the middle of the picture, and how far a note comes down it in that time.</summary>
    const float Horizon = -80, Length = 330;

    /// <summary>How far below the window's edge it is out of sight.</summary>
    const float Below = 35;

    /// <summary>The picture for each lane.</summary>
    static readonly string[] Pictures = ["note_pink", "note_coral", "note_gold", "note_pink", "note_blue", "note_blue", "note_violet"];

    int lane;

    /// <summary>How long it has been under way.</summary>
    public required float Time { get; set; }

    protected override void OnWake()
    {
        ChooseLane();
        // It is drawn before its first update.
        TakePlace();
    }

    protected override void OnUpdate()
    {
        Time += Engine.Time.Delta;
        if (Object.Y < -Display.ActiveHeight / 2 - Below)
        {
            Time = 0;
            ChooseLane();
        }
        TakePlace();
    }

    void TakePlace()
    {
        var nearness = MathF.Pow(Time / Seconds, 3);
        var width = 13 + 205 * MathF.Pow(nearness, 1.25f);
        Object.At((lane - 3) * width, Horizon - Length * MathF.Pow(nearness, 1.12f));
        Object.Scale = new Vector2(width * 0.76f / 112);
    }

    void ChooseLane()
    {
        lane = Random.Shared.Next(Pictures.Length);
        Get<Sprite>()!.Image = TitleArt.Parts[Pictures[lane]];
        Object.Jump();
    }
}
