using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>The emitter's shape: where particles start, and in which direction they leave.</summary>
public enum ParticleSource
{
    /// <summary>From the object's place, in all directions.</summary>
    Point,

    /// <summary>From a level ring around it, outwards.</summary>
    Circle,

    /// <summary>From anywhere in a ball, away from its middle.</summary>
    Sphere,

    /// <summary>From the object's place upwards; the size is how wide they spread after one unit.</summary>
    Cone,
}

/// <summary>
/// Emits and moves particles; it starts each time its object is activated. Vector2 settings are random ranges, from X to Y. Particles are simulated
/// in world space: they stay behind when the object moves on, and are gone when it is deactivated.
/// </summary>
public sealed class ParticleSystem : Component
{
    // Their own numbers, so that effects don't change what the game draws by lot.
    private static RandomSource random = new(1);

    private readonly List<Particle> particles = [];
    [Stored] private float duration = 1;
    [Stored] private bool loops = false;
    [Stored] private int limit = 100;
    [Stored] private int burst = 0;
    [Stored] private float rate = 0;
    [Stored] private float rateOverDistance = 0;
    [Stored] private ParticleSource source = ParticleSource.Point;
    [Stored] private float sourceSize = 0;
    [Stored] private Vector2 life = Vector2.One;
    [Stored] private Vector2 speed = default;
    [Stored] private Vector2 size = Vector2.One;
    [Stored] private Vector2 spin = default;
    [Stored] private bool staysLevel = false;
    [Stored] private float gravity = 0;
    [Stored] private Color color = Color.White;
    [Stored] private Curve? sizeOverLife = null;
    [Stored] private Curve? alphaOverLife = null;
    private float elapsed;
    private float owed;
    private bool hasBurst;
    private Vector3 lastPlace;
    private float owedForDistance;

    /// <summary>For how many seconds particles are emitted.</summary>
    public float Duration { get => duration; set => duration = value; }

    public bool Loops { get => loops; set => loops = value; }

    /// <summary>The most particles that are alive at a time.</summary>
    public int Limit { get => limit; set => limit = value; }

    /// <summary>How many particles are emitted at once at the start, and at the start of each loop.</summary>
    public int Burst { get => burst; set => burst = value; }

    /// <summary>Particles emitted per second.</summary>
    public float Rate { get => rate; set => rate = value; }

    /// <summary>Particles emitted per unit that the object travels, evenly along its way: a trail that has no gaps at any speed.</summary>
    public float RateOverDistance { get => rateOverDistance; set => rateOverDistance = value; }

    public ParticleSource Source { get => source; set => source = value; }

    public float SourceSize { get => sourceSize; set => sourceSize = value; }

    /// <summary>The range of lifetimes, in seconds.</summary>
    public Vector2 Life { get => life; set => life = value; }

    /// <summary>The range of start speeds, in units per second.</summary>
    public Vector2 Speed { get => speed; set => speed = value; }

    public Vector2 Size { get => size; set => size = value; }

    /// <summary>The range of rotation speeds, in degrees per second.</summary>
    public Vector2 Spin { get => spin; set => spin = value; }

    /// <summary>Particles with a mesh turn only about the upright axis, and don't tumble.</summary>
    public bool StaysLevel { get => staysLevel; set => staysLevel = value; }

    /// <summary>The downward acceleration, in units per second squared.</summary>
    public float Gravity { get => gravity; set => gravity = value; }

    public Color Color { get => color; set => color = value; }

    /// <summary>A factor of the size over a particle's life, with time 0 at its birth and 1 at its end.</summary>
    public Curve? SizeOverLife { get => sizeOverLife; set => sizeOverLife = value; }

    /// <summary>A factor of the alpha over a particle's life, with time 0 at its birth and 1 at its end.</summary>
    public Curve? AlphaOverLife { get => alphaOverLife; set => alphaOverLife = value; }

    public int AliveCount => particles.Count;

    internal ReadOnlySpan<Particle> Particles => CollectionsMarshal.AsSpan(particles);

    /// <summary>True when some particle may be transparent.</summary>
    internal bool Fades => alphaOverLife != null || color.A < 1;

    /// <summary>Simulates all systems once a frame, after all game code: a pooled effect is activated first and positioned afterwards.</summary>
    internal static void RunAll()
    {
        float seconds = Time.DeltaTime;
        foreach (var system in ComponentList<ParticleSystem>.Running)
            system.Run(seconds);
    }

    internal override void Entered() => (elapsed, owed, owedForDistance, hasBurst) = (0, 0, 0, false);

    internal override void Left() => particles.Clear();

    private static float Between(Vector2 range) => random.Range(range.X, range.Y);

    [ResetsStatics]
    private static void ResetStatics() => random = new RandomSource(1);

    private void Run(float seconds)
    {
        Move(seconds);
        if (!hasBurst)
        {
            // The first frame only brings them to life; time counts from here.
            hasBurst = true;
            lastPlace = Transform.Position;
            Bear(burst, isBurst: true);
            return;
        }

        float before = elapsed;
        elapsed += seconds;
        if (before >= duration && !loops)
            return;
        owed += rate * (loops ? seconds : MathF.Min(elapsed, duration) - before);
        int due = (int)owed;
        owed -= due;
        Bear(due, isBurst: false);
        if (rateOverDistance > 0)
            BearAlongTheWay();
        if (!loops || elapsed < duration || duration <= 0)
            return;
        elapsed %= duration;
        Bear(burst, isBurst: true);
    }

    private void Move(float seconds)
    {
        int alive = 0;
        var all = CollectionsMarshal.AsSpan(particles);
        foreach (ref var particle in all)
        {
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            particle.Velocity.Y -= gravity * particle.Scale * seconds;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
            float share = particle.Age / particle.Life;
            particle.Size = particle.FullSize * (sizeOverLife?.Evaluate(share) ?? 1);
            particle.Alpha = alphaOverLife?.Evaluate(share) ?? 1;
            all[alive++] = particle;
        }

        CollectionsMarshal.SetCount(particles, alive);
    }

    private void BearAlongTheWay()
    {
        var back = lastPlace - Transform.Position;
        lastPlace = Transform.Position;
        float earned = back.Length() * rateOverDistance;
        for (owedForDistance += earned; owedForDistance >= 1 && particles.Count < limit; owedForDistance--)
            Bear(1, isBurst: false, shift: back * ((owedForDistance - 1) / earned));
        owedForDistance %= 1;
    }

    private void Bear(int count, bool isBurst, Vector3 shift = default)
    {
        count = Math.Min(count, limit - particles.Count);
        if (count <= 0)
            return;
        var node = Transform;
        var placement = node.LocalToWorld;
        var scales = node.WorldScale;
        float scale = MathF.Max(MathF.Abs(scales.X), MathF.Max(MathF.Abs(scales.Y), MathF.Abs(scales.Z)));
        for (int i = 0; i < count; i++)
        {
            // A burst from a ring is spread evenly, or it looks torn. It begins at the object's right, so that rings can interlock.
            var (place, direction) = Leave(isBurst ? i / (float)count : random.Value());
            float fullSize = Between(size) * scale;
            particles.Add(new Particle
            {
                Position = Vector3.Transform(place, placement) + shift,
                Velocity = Vector3.Transform(direction, node.Rotation) * Between(speed) * scale,
                Life = MathF.Max(Between(life), 1e-3f),
                Scale = scale,
                FullSize = fullSize,
                Size = fullSize * (sizeOverLife?.Evaluate(0) ?? 1),
                Alpha = alphaOverLife?.Evaluate(0) ?? 1,
                Angle = random.Range(0, 2 * MathF.PI),
                Spin = Between(spin) * MathF.PI / 180,
                Axis = staysLevel ? Vector3.UnitY : Towards(random.InsideUnitSphere()),
            });
        }
    }

    private (Vector3 Place, Vector3 Direction) Leave(float around)
    {
        switch (source)
        {
            case ParticleSource.Circle:
                var (sine, cosine) = MathF.SinCos(around * 2 * MathF.PI);
                var outwards = new Vector3(cosine, 0, sine);
                return (outwards * sourceSize, outwards);
            case ParticleSource.Sphere:
                var inside = random.InsideUnitSphere();
                return (inside * sourceSize, Towards(inside));
            case ParticleSource.Cone:
                var spread = random.InsideUnitCircle() * sourceSize;
                return (Vector3.Zero, Vector3.Normalize(new Vector3(spread.X, 1, spread.Y)));
            default:
                return (Vector3.Zero, Towards(random.InsideUnitSphere()));
        }
    }

    private static Vector3 Towards(Vector3 point) => point.LengthSquared() > 1e-8f ? Vector3.Normalize(point) : Vector3.UnitY;
}

internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public Vector3 Axis;
    public float Age;
    public float Life;
    public float Scale;
    public float FullSize;
    public float Size;
    public float Alpha;
    public float Angle;
    public float Spin;
}
