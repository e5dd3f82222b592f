namespace Lanelight.Play;

/// <summary>A red shadow that throbs, and closes in from the edges as the life runs low.</summary>
public sealed class GameOverCoverManager : PlayComponent
{
    enum CoverLevel { None, Level1, Level2, Level3 }

    const float COVER_LEVEL1_HP_RATE = 0.3f;
    const float COVER_LEVEL2_HP_RATE = 0.15f;
    const float TweenSeconds = 0.5f;

    static readonly float[] Scales = [3, 1.7f, 1.35f, 1];

    CoverLevel coverLevel;

    public required Image BgTexture { get; init; }

    /// <summary>Tells a co-op player that the rest counts little.</summary>
    public required SceneObject GameOverScorePlate { get; init; }

    /// <summary>The share of the starting life that is left.</summary>
    public void UpdateCover(float hpRate)
    {
        var level = hpRate switch
        {
            > COVER_LEVEL1_HP_RATE => CoverLevel.None,
            > COVER_LEVEL2_HP_RATE => CoverLevel.Level1,
            > 0 => CoverLevel.Level2,
            _ => CoverLevel.Level3,
        };
        if (level == coverLevel)
            return;
        coverLevel = level;
        // A co-op player without life plays on under it.
        (BgTexture.Enabled, BgTexture.Alpha) = (level != CoverLevel.None, 0.55f);
        BgTexture.Object.ScaleTo(Scales[(int)level], TweenSeconds, Ease.Linear).Named("Cover");
    }

    public void ShowGameOverScorePlate() => GameOverScorePlate.Active = true;

    public void HideGameOverScorePlate() => GameOverScorePlate.Active = false;

    protected override void OnWake()
    {
        BgTexture.Enabled = false;
        BgTexture.Object.Scale = new(Scales[0]);
        HideGameOverScorePlate();
    }

    protected override void OnUpdate()
    {
        if (coverLevel is CoverLevel.Level1 or CoverLevel.Level2)
            BgTexture.Alpha = 0.7f + 0.3f * IPower.Throb;
    }
}
