using System.Numerics;

namespace Quarn.Engine;

public enum ParticleSource { Point, Circle, Sphere, Cone }

/// <summary>Starts by itself each time its object is activated. Pairs of numbers are from and to.</summary>
[Placeholder("drawing")]
public sealed class ParticleSystem : Component
{
    public float Duration { get; set; } = 1;

    public bool Loops { get; set; }

    public int Limit { get; set; } = 100;

    public int Burst { get; set; }

    public float Rate { get; set; }

    public ParticleSource Source { get; set; }

    public float SourceSize { get; set; }

    public Vector2 Life { get; set; } = Vector2.One;

    public Vector2 Speed { get; set; }

    public Vector2 Size { get; set; } = Vector2.One;

    public Vector2 Spin { get; set; }

    public float Gravity { get; set; }

    public Color Color { get; set; } = Color.White;

    public Curve? SizeOverLife { get; set; }

    public Curve? AlphaOverLife { get; set; }

    public int AliveCount => 0;
}

/// <summary>Without a mesh, particles are quads that face the camera.</summary>
[Placeholder("drawing")]
public sealed class ParticleRenderer : Renderer
{
    public Mesh? Mesh { get; set; }
}
