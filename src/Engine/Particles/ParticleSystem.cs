using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Each particle takes a value between these two by chance.</summary>
public readonly record struct Spread(float Low, float High)
{
    public static implicit operator Spread(float always) => new(always, always);

    public static implicit operator Spread((float Low, float High) ends) => new(ends.Low, ends.High);

    internal float Pick() => Low + (High - Low) * Random.Shared.NextSingle();
}

/// <summary>
/// Many small pictures that fly, grow and fade, drawn as one mesh. Playing, stopping and clearing count for the systems
/// below its object too, so that an effect of several is handled as one.
/// </summary>
public sealed class ParticleSystem : Drawable
{
    Particle[] particles = new Particle[16];
    int count;
    double time;
    float due;
    int burstsMade;
    bool isEmitting;
    Matrix3x2? lastPlace;

    /// <summary>The picture of each particle; without one, particles are plain squares.</summary>
    public SpriteImage? Image { get; set; }

    public Blend Blend { get; set; }

    /// <summary>Whether the system plays as soon as it is switched on.</summary>
    public bool PlaysByItself { get; set; } = true;

    public float StartDelay { get; set; }

    /// <summary>Seconds during which the system emits particles.</summary>
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Particles emitted in a second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles emitted at once at the start of each round.</summary>
    public int Burst { get; set; }

    /// <summary>Particles emitted for each unit that the object moves.</summary>
    public float RateByWay { get; set; }

    /// <summary>Whether particles stay where they came out when the object moves on.</summary>
    public bool StaysBehind { get; set; }

    public Spread Lifetime { get; set; } = 1;

    /// <summary>The width of new particles, in the object's units.</summary>
    public Spread Size { get; set; } = 10;

    /// <summary>The speed of new particles, in units a second.</summary>
    public Spread Speed { get; set; }

    /// <summary>The direction of new particles: degrees counter-clockwise from the right.</summary>
    public Spread Direction { get; set; } = new(0, 360);

    /// <summary>How far from the middle new particles start, in their direction.</summary>
    public Spread Distance { get; set; }

    /// <summary>The size of the box around that place in which new particles start.</summary>
    public Vector2 Area { get; set; }

    public Spread Angle { get; set; }

    /// <summary>Degrees by which a particle turns in a second.</summary>
    public Spread Spin { get; set; }

    public Vector2 Gravity { get; set; }

    /// <summary>The colour of new particles; living ones keep theirs.</summary>
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The factor for a particle's size, from 0 at the start of its life to 1 at its end.</summary>
    public Frame<float>[] SizeOverLife { get; set; } = [];

    /// <summary>The factor for a particle's colour, from 0 at the start of its life to 1 at its end.</summary>
    public Frame<Color>[] ColorOverLife { get; set; } = [];

    /// <summary>Whether it still emits or any particle is alive; false as soon as it was stopped.</summary>
    public bool IsPlaying => Any(Object, static system => system.isEmitting || system.time > 0 && system.count > 0);

    /// <summary>Whether any particle of the effect is still alive.</summary>
    public bool IsAlive => Any(Object, static system => system.count > 0);

    public override Box Bounds
    {
        get
        {
            var box = default(Box);
            for (var i = 0; i < count; i++)
                box = box.Joined(Box.Around(particles[i].Position, new Vector2(particles[i].Size)));
            return box;
        }
    }

    /// <summary>Plays the effect from its beginning; living particles stay.</summary>
    public void Play() => All(Object, static system => system.Begin());

    /// <summary>Stops emitting; living particles stay until their end.</summary>
    public void Stop() => All(Object, static system => (system.isEmitting, system.time) = (false, 0));

    public void Clear() => All(Object, static system => system.count = 0);

    protected internal override void OnEnable()
    {
        if (PlaysByItself)
            Begin();
    }

    protected internal override void OnDisable() => (count, isEmitting, time) = (0, false, 0);

    protected internal override void OnUpdate()
    {
        if (!isEmitting && count == 0)
            return;
        var seconds = Time.Delta;
        var way = FollowObject();
        Fly(seconds);
        if (isEmitting)
            Emit(seconds, way);
    }

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (count == 0 || Color.A * alpha <= 0)
            return;
        canvas.Blend = Blend;
        ParticleMesh.Draw(canvas, particles.AsSpan(0, count), this, alpha);
        canvas.Blend = Blend.Normal;
    }

    static void All(SceneObject item, Action<ParticleSystem> what)
    {
        if (item.Get<ParticleSystem>() is { } system)
            what(system);
        foreach (var child in item.ChildrenList)
            All(child, what);
    }

    static bool Any(SceneObject item, Func<ParticleSystem, bool> what)
    {
        if (item.Get<ParticleSystem>() is { } system && what(system))
            return true;
        foreach (var child in item.ChildrenList)
            if (Any(child, what))
                return true;
        return false;
    }

    void Begin() => (isEmitting, time, due, burstsMade, lastPlace) = (true, 0, 0, 0, null);

    /// <summary>Moves what stays behind against the object's own movement; gives back where the object came from.</summary>
    Vector2 FollowObject()
    {
        if (!StaysBehind && RateByWay <= 0)
            return default;
        var place = Object.WorldMatrix;
        var last = lastPlace ?? place;
        lastPlace = place;
        if (last == place || !Matrix3x2.Invert(place, out var toLocal))
            return default;

        var shift = last * toLocal;
        if (StaysBehind)
            foreach (ref var particle in particles.AsSpan(0, count))
                particle.Position = Vector2.Transform(particle.Position, shift);
        return shift.Translation;
    }

    void Fly(float seconds)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
                continue;
            particle.Velocity += Gravity * seconds;
            (particle.Before, particle.Position) = (particle.Position, particle.Position + particle.Velocity * seconds);
            particle.Angle += particle.Spin * seconds;
            particles[kept++] = particle;
        }
        count = kept;
    }

    void Emit(float seconds, Vector2 from)
    {
        time += seconds;
        var running = time - StartDelay;
        if (running <= 0)
            return;

        var round = Loops ? (int)(running / MathF.Max(Duration, 0.01f)) : 0;
        while (burstsMade <= round)
        {
            burstsMade++;
            for (var i = 0; i < Burst; i++)
                Add(default);
        }

        var wanted = Rate * seconds + RateByWay * from.Length();
        for (due += wanted; due >= 1; due--)
            Add(from * ((due - 1) / wanted));
        if (!Loops && running >= Duration)
            isEmitting = false;
    }

    void Add(Vector2 at)
    {
        if (count == particles.Length)
            Array.Resize(ref particles, count * 2);
        var direction = Direction.Pick() * (MathF.PI / 180);
        var (sin, cos) = MathF.SinCos(direction);
        var scatter = new Vector2(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f);
        var start = at + new Vector2(cos, sin) * Distance.Pick() + scatter * Area;
        particles[count++] = new Particle
        {
            Position = start,
            Before = start,
            Velocity = new Vector2(cos, sin) * Speed.Pick(),
            Lifetime = MathF.Max(0.001f, Lifetime.Pick()),
            Size = Size.Pick(),
            Angle = Angle.Pick(),
            Spin = Spin.Pick(),
            Color = StartColor,
        };
    }
}
