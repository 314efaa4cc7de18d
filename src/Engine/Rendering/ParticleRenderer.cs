/*
 * Turns the living particles of the ParticleSystem on the same object into instances of one mesh
 * for the draw list. Collect skips the work when nothing lives or the bounds are out of view, then
 * builds a matrix and a colour per particle from the positions, sizes and angles that the system's
 * last step left.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>Draws the particles of its object. Without a mesh they are billboards: quads that face the camera. With one they tumble.</summary>
public sealed class ParticleRenderer : Renderer
{
    private static Mesh? quad;
    private static Material? plain;

    private readonly List<Instance> instances = [];
    [Stored] private Mesh? mesh = null;

    public Mesh? Mesh { get => mesh.OrNone(); set => mesh = value; }

    public override Bounds Bounds
    {
        get
        {
            if (SceneObject.GetComponent<ParticleSystem>() is not { AliveCount: > 0 } system)
                return base.Bounds;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (ref readonly var particle in system.Particles)
            {
                // The full size is added on each side, which leaves room for a turned billboard:
                // its corners lie 0.71 of the size from the middle.
                min = Vector3.Min(min, particle.Position - new Vector3(particle.Size));
                max = Vector3.Max(max, particle.Position + new Vector3(particle.Size));
            }

            return Bounds.FromCorners(min, max);
        }
    }

    internal override void Collect(DrawList target)
    {
        if (SceneObject.GetComponent<ParticleSystem>() is not { AliveCount: > 0 } system)
            return;
        var bounds = Bounds;
        if (!target.IsInView(bounds))
            return;
        var shape = Mesh;
        // Falls back to one shared material when the first slot is missing, null or gone.
        var material = SharedMaterials is [{ } own, ..] && own.Exists() ? own : plain ??= new Material(Shader.Find("Quarn/Particles")!);
        // The camera's right and up in world space; quads spanned by them face it.
        var right = Vector3.Transform(Vector3.UnitX, target.View.Rotation);
        var up = Vector3.Transform(Vector3.UnitY, target.View.Rotation);
        var color = new Vector4(system.Color.R, system.Color.G, system.Color.B, system.Color.A) * material.Look.Color;
        instances.Clear();
        foreach (ref readonly var particle in system.Particles)
        {
            Matrix4x4 placement;
            if (shape != null)
            {
                placement = Matrix4x4.CreateFromAxisAngle(particle.Axis, particle.Angle) * Matrix4x4.CreateScale(particle.Size);
            }
            else
            {
                var (sine, cosine) = MathF.SinCos(particle.Angle);
                // Turns within the picture plane: at 90 degrees the quad's x axis points up and
                // its y axis left.
                var x = (right * cosine + up * sine) * particle.Size;
                var y = (up * cosine - right * sine) * particle.Size;
                // The third row can stay 0, as the quad's corners all have z = 0.
                placement = new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, 0, 0, 0, 0, 0, 0, 0, 1);
            }

            placement.Translation = particle.Position;
            instances.Add(Instance.At(placement, color with { W = color.W * particle.Alpha }));
        }

        target.Add(this, shape ?? (quad ??= MakeQuad()), material.Look, CollectionsMarshal.AsSpan(instances), bounds, system.Fades);
    }

    /// <summary>
    /// Edge length 1 around the origin, so that a particle's Size is the billboard's width in
    /// units; corners run clockwise, which WorldPainter sets as the front.
    /// </summary>
    private static Mesh MakeQuad()
    {
        var mesh = new Mesh { Name = "Particle" };
        mesh.Set([new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], [0, 1, 2, 0, 2, 3],
            uvs: [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        return mesh;
    }

    [ResetsStatics]
    private static void ResetStatics() => (quad, plain) = (null, null);
}
