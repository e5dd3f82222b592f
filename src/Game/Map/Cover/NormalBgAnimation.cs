namespace Lanelight.Map;

/// <summary>What moves on the normal background: a pattern that drifts, and rays that turn. Both go on where they stopped.</summary>
sealed class NormalBgAnimation(Image pattern, SceneObject normalBgRotationObject) : Component
{
    /// <summary>Seconds in which the pattern crosses the screen, and in which the rays turn once.</summary>
    const float SCROLL_DURATION = 70, ROTATION_DURATION = 40;
    const float ROTATION_ANGLE_MAX = 360;

    /// <summary>How often the pattern repeats across the screen.</summary>
    const int Tiles = 3;

    float scrolled;

    public static SceneObject Template()
    {
        var rays = Fill("Rays", Palette.Paper, 1700, 1700);
        var pattern = Fill("Pattern", Palette.Paper, Display.ManualWidth, Display.ManualWidth);
        (rays.Texture, pattern.Texture) = (Art.Texture("Images/Cover/rays"), Art.Texture("Images/Cover/pattern"));
        pattern.Texture.Repeats = true;
        return Group("NormalBg", rays, pattern).Add(new NormalBgAnimation(pattern, rays));
    }

    protected override void OnEnable() => Show();

    protected override void OnUpdate()
    {
        scrolled = (scrolled + Time.Delta * Tiles / SCROLL_DURATION) % 1;
        var turned = normalBgRotationObject.Rotation - Time.Delta * ROTATION_ANGLE_MAX / ROTATION_DURATION;
        normalBgRotationObject.Rotation = turned % ROTATION_ANGLE_MAX;
        Show();
    }

    void Show() => pattern.Region = new Region(1 - scrolled, scrolled, 1 - scrolled + Tiles, scrolled + Tiles);
}
