namespace Lanelight.Home;

/// <summary>The small banner that names the area of the town. It fades and slides in with a few sparks.</summary>
public sealed class HomeAreaInfo : Component
{
    const float Height = 44, TextStart = 56, Seconds = 0.4f;

    public required Sprite sprite { get; init; }
    public required AlphaTweener tc { get; init; }
    public required PositionTweener tp { get; init; }
    public required ParticleSystem particle { get; init; }
    public required Label areaName { get; init; }

    /// <summary>The banner begins at its object's place and is as long as its name.</summary>
    public static HomeAreaInfo Template()
    {
        var name = Label("AreaName", Type.Strong).ToTheRight().At(TextStart, 0);
        var plate = Picture("Plate", "plate_leaning", 240, Height);
        plate.Pivot = new(0, 0.5f);
        plate.Object.Add(new Panel()).AddChildren(Picture("Sign", "sign_map").Object.At(32, 1).Sized(0.5f), name).Hidden();
        var fade = plate.Object.Put(new AlphaTweener { From = 0, Duration = Seconds, Enabled = false });
        var slide = plate.Object
            .Put(new PositionTweener { From = new(-40, 0, 0), Duration = Seconds, Curve = Ease.CubicOut, Enabled = false });
        var sparks = Group("Sparks").At(110, 0).Put(new ParticleSystem
        {
            Image = Art.Image("spark"),
            PlaysByItself = false,
            Burst = 14,
            Area = new(200, 30),
            Lifetime = (0.5f, 0.9f),
            Size = (12, 24),
            Speed = (20, 70),
            StartColor = Palette.Sun,
            SizeOverLife = [(0, 0), (0.2f, 1), (1, 0)],
        });
        return Group("AreaInfo", plate, sparks)
            .Put(new HomeAreaInfo { sprite = plate, tc = fade, tp = slide, particle = sparks, areaName = name });
    }

    public void Hide() => sprite.Object.Active = false;

    /// <summary>While the home screen is away the banner waits, and plays when it is back.</summary>
    public void Play(string name, float delay)
    {
        areaName.Text = name;
        sprite.Width = TextStart + areaName.Width + 36;
        sprite.Object.Active = true;
        foreach (var tweener in (Tweener[])[tc, tp])
        {
            tweener.Delay = delay;
            tweener.ResetToBeginning();
            tweener.PlayForward();
        }
        particle.Clear();
        particle.StartDelay = delay;
        particle.Play();
    }
}
