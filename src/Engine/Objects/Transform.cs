using System.Numerics;

namespace Quarn.Engine;

public class Transform : Component
{
    public Vector3 Position { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector3 LocalPosition { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector3 EulerAngles { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector3 LocalEulerAngles { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector3 LocalScale { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector3 Forward { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Quaternion Rotation { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Quaternion LocalRotation { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector3 WorldScale => throw new NotImplementedException();

    public Vector3 Right => throw new NotImplementedException();

    public Vector3 Up => throw new NotImplementedException();

    public Matrix4x4 LocalToWorld => throw new NotImplementedException();

    /// <summary>Rises when the world placement really changes; the game reads and clears it.</summary>
    public bool HasChanged { get; set; }

    public Transform? Parent => throw new NotImplementedException();

    public Transform Root => throw new NotImplementedException();

    public int ChildCount => throw new NotImplementedException();

    public int SiblingIndex { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Transform GetChild(int index) => throw new NotImplementedException();

    public void SetParent(Transform? parent, bool keepWorld) => throw new NotImplementedException();

    public void SetAsLastSibling() => throw new NotImplementedException();

    /// <summary>Finds "child" or "a/b" below this node, inactive ones too.</summary>
    public Transform? Find(string path) => throw new NotImplementedException();

    public bool IsChildOf(Transform ancestor) => throw new NotImplementedException();

    public void LookAt(Vector3 point) => throw new NotImplementedException();

    public Vector3 TransformPoint(Vector3 local) => throw new NotImplementedException();

    public Vector3 InverseTransformPoint(Vector3 world) => throw new NotImplementedException();
}
