using System.Numerics;

namespace Quarn.Engine;

/// <summary>Shows something where its object stands.</summary>
public abstract class Renderer : Component
{
    [Stored] private Material?[] materials = [];
    [Stored] private bool castsShadows = true;
    [Stored] private bool receivesShadows = true;
    [Stored] private int sortingOrder = 0;

    /// <summary>In world units, right at once, also for inactive objects.</summary>
    public virtual Bounds Bounds => new(Transform.Position, Vector3.Zero);

    /// <summary>Reading gives the list itself: writing into it changes the renderer.</summary>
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

    /// <summary>The first use makes a private copy, which goes with the renderer.</summary>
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

    /// <summary>Among see-through things: lower ones lie below higher ones.</summary>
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

    /// <summary>The box around a box that was moved, turned and scaled.</summary>
    private protected static Bounds Place(in Bounds local, in Matrix4x4 placement)
    {
        var half = Vector3.Abs(local.Size);
        var size = new Vector3(MathF.Abs(placement.M11), MathF.Abs(placement.M12), MathF.Abs(placement.M13)) * half.X
            + new Vector3(MathF.Abs(placement.M21), MathF.Abs(placement.M22), MathF.Abs(placement.M23)) * half.Y
            + new Vector3(MathF.Abs(placement.M31), MathF.Abs(placement.M32), MathF.Abs(placement.M33)) * half.Z;
        return new Bounds(Vector3.Transform(local.Center, placement), size);
    }
}
