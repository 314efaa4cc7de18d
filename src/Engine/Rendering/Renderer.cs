using System.Numerics;

namespace Quarn.Engine;

/// <summary>The base of components that draw something where their object stands.</summary>
public abstract class Renderer : Component
{
    [Stored] private Material?[] materials = [];
    [Stored] private bool castsShadows = true;
    [Stored] private bool receivesShadows = true;
    [Stored] private int sortingOrder = 0;

    /// <summary>The bounding box in world units. Always up to date, also for inactive objects.</summary>
    public virtual Bounds Bounds => new(Transform.Position, Vector3.Zero);

    /// <summary>The materials. The getter returns the array itself: writing into it changes the renderer.</summary>
    public Material?[] SharedMaterials
    {
        get
        {
            // A copied object came with the original's private material, which dies with the original.
            for (int i = 0; i < materials.Length; i++)
            {
                if (materials[i] is { Owner: { } owner } foreign && owner != this)
                    materials[i] = new Material(foreign) { Owner = this };
            }

            return materials;
        }
        set => materials = [.. value ?? []];
    }

    /// <summary>The renderer's own copy of its first material, made at the first use and destroyed with the renderer.</summary>
    public Material Material
    {
        get
        {
            if (SharedMaterials is [{ } present, ..] && present.Owner == this)
                return present;
            if (materials.Length == 0)
                materials = [null];
            var own = materials[0].OrNone() is { } shared ? new Material(shared) { Owner = this } : new Material(BuiltInShaders.Fallback) { Owner = this };
            materials[0] = own;
            return own;
        }
    }

    public bool CastsShadows { get => castsShadows; set => castsShadows = value; }

    public bool ReceivesShadows { get => receivesShadows; set => receivesShadows = value; }

    /// <summary>The drawing order among transparent things: lower ones lie below higher ones.</summary>
    public int SortingOrder { get => sortingOrder; set => sortingOrder = value; }

    /// <summary>Adds what this renderer shows in the coming picture.</summary>
    internal virtual void Collect(DrawList target) { }

    internal override void Removed()
    {
        foreach (var material in materials)
        {
            if (material?.Owner == this)
                DestroyNow(material);
        }
    }

    /// <summary>The axis-aligned bounds of a transformed box.</summary>
    private protected static Bounds Place(in Bounds local, in Matrix4x4 placement)
    {
        var half = Vector3.Abs(local.Size);
        var size = new Vector3(MathF.Abs(placement.M11), MathF.Abs(placement.M12), MathF.Abs(placement.M13)) * half.X
            + new Vector3(MathF.Abs(placement.M21), MathF.Abs(placement.M22), MathF.Abs(placement.M23)) * half.Y
            + new Vector3(MathF.Abs(placement.M31), MathF.Abs(placement.M32), MathF.Abs(placement.M33)) * half.Z;
        return new Bounds(Vector3.Transform(local.Center, placement), size);
    }
}
