/*
 * Builds the ground, boxes and meshes that the physics tests share. Objects are made in the
 * running engine, so a host must be started first, and they stay until the test or its host
 * removes them.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Physics;

/// <summary>Things to drop and what they fall on.</summary>
internal static class Pieces
{
    /// <summary>Its top is at height 0.</summary>
    public static BoxCollider AddGround()
    {
        var ground = new SceneObject("ground").AddComponent<BoxCollider>();
        (ground.Size, ground.Center) = (new Vector3(40, 1, 40), new Vector3(0, -0.5f, 0));
        return ground;
    }

    /// <summary>
    /// The position is the middle of the box: to stand on the ground it needs a height of side / 2.
    /// </summary>
    public static RigidBody AddBox(Vector3 position, float side)
    {
        var node = new SceneObject("box");
        node.Transform.Position = position;
        node.AddComponent<BoxCollider>().Size = new Vector3(side);
        return node.AddComponent<RigidBody>();
    }

    public static void SetCenter(Collider collider, Vector3 center)
    {
        switch (collider)
        {
            case BoxCollider box:
                box.Center = center;
                break;
            case SphereCollider sphere:
                sphere.Center = center;
                break;
            case CylinderCollider cylinder:
                cylinder.Center = center;
                break;
            case CapsuleCollider capsule:
                capsule.Center = center;
                break;
            // A hull has no centre to set, so it gets a cube whose corners already contain the
            // offset.
            case ConvexCollider hull:
                hull.Mesh = MakeCube(center);
                break;
        }
    }

    public static Mesh MakeCube(Vector3 center)
    {
        // The three bits of the index choose the sides in X, Y and Z: 5 is binary 101 and gives
        // (0.5, -0.5, 0.5) from the centre.
        var corners = new Vector3[8];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = center + new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f);
        var mesh = new Mesh { Name = "cube" };
        mesh.Set(corners, []);
        return mesh;
    }
}
