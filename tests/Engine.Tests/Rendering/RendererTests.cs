/*
 * Checks MeshRenderer without drawing: who owns a material, where the bounds lie, and how equal
 * things are gathered into one DrawList entry. The ownership rule runs through the file:
 * SharedMaterials hands out what is in the slots, while Material gives the renderer a copy of its
 * own and puts it into the slot. Such a copy is destroyed together with its renderer; a shared one
 * is not.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Rendering;

public class RendererTests
{
    [Fact]
    public void SharedMaterialsAreSharedAndPrivateOnesGoWithTheirRenderer()
    {
        using var host = TestHost.Start();
        var shared = new Material(BuiltInShaders.Fallback);
        var first = new SceneObject("First").AddComponent<MeshRenderer>();
        first.SharedMaterials = [shared];
        var second = EngineObject.Instantiate(first);
        Assert.Same(shared, second.SharedMaterials[0]);

        // This access makes the private copy, so the colour reaches neither the shared material
        // nor the second renderer.
        first.Material.Color = new Color(1, 0, 0, 0.3f);
        Assert.Same(first.Material, first.SharedMaterials[0]);
        Assert.Equal(Color.White, second.SharedMaterials[0]!.Color);

        // The copy of a renderer with a private material has one of its own, which outlives the original.
        var third = EngineObject.Instantiate(first);
        // Held on to here, because it is asked for after its renderer is gone.
        var own = first.Material;
        EngineObject.DestroyNow(first.SceneObject);
        Assert.False(own.Exists());
        Assert.True(third.SharedMaterials[0].Exists());
        Assert.Equal(0.3f, third.Material.Color.A);
        Assert.True(shared.Exists());
    }

    /// <summary>
    /// No step is run and the object is inactive, so the bounds must be worked out when they are
    /// read and not in a frame.
    /// </summary>
    [Fact]
    public void BoundsAreInTheWorldAtOnceAlsoWhileInactive()
    {
        using var host = TestHost.Start();
        var mesh = new Mesh();
        mesh.Set([new(0, 0, 0), new(2, 0, 0), new(0, 1, 0)], [0, 1, 2]);
        var shown = new SceneObject("Thing").AddComponent<MeshRenderer>();
        shown.SceneObject.SetActive(false);
        shown.Mesh = mesh;
        shown.Transform.Position = new Vector3(10, 0, 0);
        shown.Transform.EulerAngles = new Vector3(0, 90, 0);
        shown.Transform.LocalScale = new Vector3(3, 1, 1);
        var bounds = shown.Bounds;
        // The mesh spans 0 to 2 in x, which the scale makes 0 to 6. The turn of 90 degrees lays
        // that along -Z, so z runs from 0 to -6 around -3.
        Assert.True(Vector3.Distance(new Vector3(10, 0.5f, -3), bounds.Center) < 1e-4f, $"{bounds}");
        Assert.True(Vector3.Distance(new Vector3(0, 1, 6), bounds.Size) < 1e-4f, $"{bounds}");
    }

    [Fact]
    public void EqualThingsAreDrawnTogetherWhateverTheirColour()
    {
        using var host = TestHost.Start();
        var mesh = new Mesh();
        mesh.Set([new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], [0, 1, 2]);
        var shared = new Material(BuiltInShaders.Fallback);
        for (int i = 0; i < 20; i++)
        {
            var shown = new SceneObject("Thing").AddComponent<MeshRenderer>();
            shown.Mesh = mesh;
            shown.SharedMaterials = [shared];
            // Every second renderer gets a private material that differs from the shared one in
            // colour alone.
            if (i % 2 == 0)
                shown.Material.Color = new Color(0, i / 20f, 0);
        }

        var list = new DrawList();
        var view = new CameraView(new Vector3(0, 0, -5), Quaternion.Identity, 60, 0.1f, 100, new Vector2(100));
        list.Fill(view, new Vector2(100), -1, null, 1024);
        // All 20 must end up as instances of a single surface. Grouping by material object would
        // give 11: ten private ones and the shared one.
        Assert.Equal(20, Assert.Single(list.Surfaces.ToArray()).Instances.Count);
    }
}
