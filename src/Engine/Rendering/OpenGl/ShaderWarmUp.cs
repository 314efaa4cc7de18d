using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Warms up the shaders with empty draw calls, one kind of surface a frame, while the game still loads. A driver compiles a shader when it is first
/// used in a certain state; the first thing to turn transparent would otherwise stall the game for some frames.
/// </summary>
internal sealed class ShaderWarmUp(WorldPainter world) : IDisposable
{
    private static readonly Vector3[] Triangle = [default, Vector3.UnitZ, Vector3.UnitX];

    private readonly Queue<Action> steps = [];
    private readonly Mesh flat = MakeTriangle(uvs: []);
    private readonly Mesh mapped = MakeTriangle(uvs: [default, Vector2.UnitY, Vector2.UnitX]);
    private readonly Texture atlas = new(4, 4);

    // A software renderer compiles another variant for a texture whose sides are no powers of two, such as a single icon.
    private readonly Texture single = new(6, 6);
    private int plannedSamples;

    /// <summary>Runs one warm-up step, before anything else is drawn. Starts over when the frame's sample count changes, which is another state.</summary>
    public void Step()
    {
        if (plannedSamples != Graphics.Samples)
            Plan();
        if (steps.TryDequeue(out var step))
            step();
    }

    public void Dispose()
    {
        EngineObject.DestroyNow(flat);
        EngineObject.DestroyNow(mapped);
        EngineObject.DestroyNow(atlas);
        EngineObject.DestroyNow(single);
    }

    private static Mesh MakeTriangle(ReadOnlySpan<Vector2> uvs)
    {
        var mesh = new Mesh();
        mesh.Set(Triangle, [0, 1, 2], uvs: uvs);
        return mesh;
    }

    private void Plan()
    {
        plannedSamples = Graphics.Samples;
        steps.Clear();
        steps.Enqueue(() => world.WarmUpShadow(flat));
        foreach (var shader in BuiltInShaders.All)
        {
            var material = new Material(shader);
            if (shader.Source == BuiltInShaders.Quads)
            {
                steps.Enqueue(() => world.WarmUpQuads(material, shader == BuiltInShaders.Text ? GlyphAtlas.Texture : atlas));
                if (shader != BuiltInShaders.Text)
                    steps.Enqueue(() => world.WarmUpQuads(material, single));
                continue;
            }

            Plan(new GroupKey(flat, material.Look, IsShadowed: false, IsMirrored: false));
            if (shader.Features.Has(ShaderFeatures.Lit))
                Plan(new GroupKey(flat, material.Look, IsShadowed: true, IsMirrored: false));
            if (shader.Pass == DrawPass.Blended)
                Plan(new GroupKey(mapped, material.Look, IsShadowed: false, IsMirrored: false));
        }
    }

    private void Plan(GroupKey key) => steps.Enqueue(() => world.WarmUp(key));
}
