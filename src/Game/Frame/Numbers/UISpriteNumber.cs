using System.Collections;

namespace Lanelight.Frame;

/// <summary>
/// A number drawn with a picture for each character. Its children are the places, the first for the ones; the pictures
/// are named after what they show: "…0" to "…9", "…p" for a comma, "…plus", "…minus".
/// </summary>
public sealed class UISpriteNumber : Component
{
    public enum NUMBER_ALINE { LEFT, CENTER, RIGHT }

    /// <summary>Shown at once, counted up to, or hopping in from the right.</summary>
    public enum TARGET_MODE { DIRECT, LERP, ANIM_FLOW }

    /// <summary>Whether the pictures' borders take room.</summary>
    public enum ARRANGEMENT_TYPE { INNER, OUTER }

    static readonly string[] DigitNames = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];
    const float HopSpeed = 4.5f, HopFall = 0.85f, HopDelay = 0.075f;

    readonly Dictionary<string, SpriteImage?> images = [];
    Sprite[] sprites = [];
    float[] hops = [];
    Routine? routine;
    long targetNumber;

    public long Number { get; private set; }

    public NUMBER_ALINE Align { get; init; }
    public ARRANGEMENT_TYPE ArrangeType { get; init; }
    public float Padding { get; init; } = 1;

    /// <summary>Whether all places are filled, with zeros in front.</summary>
    public bool IsPaddingZero { get; init; } = true;
    public bool UseComma { get; init; }
    public bool UsePlusMinus { get; init; }
    public float CommaOffsY { get; init; } = -5;

    /// <summary>What the pictures' names begin with.</summary>
    public required string NumberNameBase { get; init; }

    /// <summary>The atlas with the digits' pictures; without one they are menu pictures.</summary>
    public SpriteAtlas? Atlas { get; set; }

    public float AllWidth { get; private set; }

    public void SetNumber(long value, TARGET_MODE mode = TARGET_MODE.DIRECT, float interval = 0)
    {
        Settle();
        var before = Number;
        targetNumber = value;
        if (mode == TARGET_MODE.LERP)
        {
            routine = StartRoutine(Count(before, value, interval));
            return;
        }
        Number = value;
        UpdateNumber();
        if (mode == TARGET_MODE.ANIM_FLOW)
            routine = StartRoutine(Hop());
    }

    public void AddNumber(long amount, TARGET_MODE mode = TARGET_MODE.DIRECT, float interval = 0) =>
        SetNumber(targetNumber + amount, mode, interval);

    public void SetColor(Color color)
    {
        foreach (var sprite in sprites)
            sprite.Color = color;
    }

    public Color GetColor() => sprites[0].Color;

    public void SetDepth(int depth)
    {
        foreach (var sprite in sprites)
            sprite.Depth = depth;
    }

    public int GetDepth() => sprites[0].Depth;

    /// <summary>Destroys the digits' places; nothing shows any more.</summary>
    public void Dispose()
    {
        foreach (var sprite in sprites)
            sprite.Object.Destroy();
        sprites = [];
    }

    /// <summary>Finds the places again, after some were added or taken away.</summary>
    public void Initialize()
    {
        sprites = [.. Object.Children.Select(place => place.Get<Sprite>()!)];
        hops = new float[sprites.Length];
        // Looked up now, so that counting allocates nothing.
        foreach (var digit in DigitNames)
            ImageOf(digit);
        UpdateNumber();
    }

    /// <summary>Lays the present number out.</summary>
    public void UpdateNumber()
    {
        AllWidth = 0;
        var used = IsPaddingZero ? PlaceDigits(sprites.Length) : PlaceDigits(Digits(Number));
        if (!IsPaddingZero && UsePlusMinus && Number != 0 && used < sprites.Length)
            Place(used++, Number > 0 ? "plus" : "minus", 0);

        var shift = Align switch { NUMBER_ALINE.LEFT => AllWidth, NUMBER_ALINE.CENTER => AllWidth / 2, _ => 0 };
        for (var i = 0; i < sprites.Length; i++)
        {
            sprites[i].Object.Active = i < used;
            sprites[i].Object.X += shift;
        }
    }

    protected override void OnWake() => Initialize();

    /// <summary>Places so many digits from the right, with their commas; says how many places that took.</summary>
    int PlaceDigits(int count)
    {
        var rest = Math.Abs(Number);
        var place = 0;
        for (var digit = 0; digit < count && place < sprites.Length; digit++, rest /= 10)
        {
            if (UseComma && digit > 0 && digit % 3 == 0 && place < sprites.Length - 1)
                Place(place++, "p", CommaOffsY);
            Place(place++, DigitNames[rest % 10], 0);
        }
        return place;
    }

    static int Digits(long number)
    {
        var digits = 1;
        while ((number /= 10) != 0)
            digits++;
        return digits;
    }

    void Place(int index, string character, float y)
    {
        var sprite = sprites[index];
        sprite.Image = ImageOf(character);
        sprite.AtNaturalSize();
        var border = sprite.Image?.Border ?? default;
        var width = sprite.Width - (ArrangeType == ARRANGEMENT_TYPE.INNER ? border.Left + border.Right : 0);
        AllWidth += width + Padding;
        sprite.Object.At(-AllWidth, y + hops[index]);
    }

    SpriteImage? ImageOf(string character)
    {
        if (images.TryGetValue(character, out var known))
            return known;
        var name = NumberNameBase + character;
        return images[character] = Atlas == null ? Art.Image(name) : Atlas[name];
    }

    /// <summary>Ends a count or a hop where it is.</summary>
    void Settle()
    {
        routine?.Stop();
        Array.Clear(hops);
        foreach (var sprite in sprites)
            sprite.Enabled = true;
    }

    IEnumerator Count(long from, long to, float interval)
    {
        for (var passed = 0f; passed < interval; passed += Time.Delta)
        {
            Number = from + (long)((to - from) * (double)(passed / interval));
            UpdateNumber();
            yield return null;
        }
        Number = to;
        UpdateNumber();
    }

    /// <summary>Each character comes a little after its right neighbour and makes one hop.</summary>
    IEnumerator Hop()
    {
        var count = 0;
        while (count < sprites.Length && sprites[count].Object.Active)
            sprites[count++].Enabled = false;
        var speeds = new float[count];
        Array.Fill(speeds, HopSpeed);

        for (var passed = 0f; ; passed += Time.Delta)
        {
            for (var i = 0; i < count && passed >= i * HopDelay - 1e-4f; i++)
            {
                sprites[i].Enabled = true;
                var height = MathF.Max(0, hops[i] + speeds[i]);
                speeds[i] -= HopFall;
                sprites[i].Object.Y += height - hops[i];
                hops[i] = height;
            }
            if (count == 0 || sprites[count - 1].Enabled && hops[count - 1] <= 0)
                yield break;
            yield return null;
        }
    }
}
