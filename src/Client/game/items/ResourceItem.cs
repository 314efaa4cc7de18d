using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>An item that the pit swallows for points and money.</summary>
public sealed class ResourceItem : PortableItem
{
    /// <summary>Null until the level has loaded.</summary>
    public ResourceItemController? Controller;

    [Stored] public MeshRenderer Renderer = null!;

    /// <summary>The id of the resource's row, for items that are placed in the level's scene.</summary>
    [Stored] public int EntryId = 0;

    /// <summary>The mesh that is shown while the item flies to a plot as payment.</summary>
    [Stored] public Mesh? PaymentMesh = null;

    private Mesh? ownMesh_;

    /// <summary>Shows the item at full size and with no velocity.</summary>
    /// <param name="isSolid">It falls and collides. Off while a tween moves it.</param>
    /// <param name="asPayment">Shows it with <see cref="PaymentMesh"/>.</param>
    internal void Show(bool isSolid, bool asPayment = false)
    {
        ownMesh_ = ownMesh_.OrNone() ?? Renderer.Mesh;
        Renderer.Mesh = asPayment && PaymentMesh.Exists() ? PaymentMesh : ownMesh_;
        Renderer.Enabled = true;
        Transform.LocalScale = Vector3.One;
        if (SceneObject.GetComponent<Collider>() is { } collider)
            collider.Enabled = isSolid;
        if (SceneObject.GetComponent<RigidBody>() is { } body)
            (body.UseGravity, body.Velocity, body.AngularVelocity) = (isSolid, Vector3.Zero, Vector3.Zero);
        SceneObject.SetActive(true);
    }

    /// <summary>Creates a purely visual copy of the item, without physics or value. The caller destroys it.</summary>
    internal Transform CopyLook()
    {
        var copy = new SceneObject("Copied look").AddComponent<MeshRenderer>();
        (copy.Mesh, copy.SharedMaterials, copy.ReceivesShadows) = (Renderer.Mesh, Renderer.SharedMaterials, Renderer.ReceivesShadows);
        (copy.Transform.Position, copy.Transform.Rotation) = (Transform.Position, Transform.Rotation);
        return copy.Transform;
    }
}
