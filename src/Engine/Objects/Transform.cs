using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// The position, rotation and scale of a scene object, and its place in the hierarchy. The world is left-handed: X right, Y up, Z forward. Values
/// that are not finite throw.
/// </summary>
public class Transform : Component
{
    [Stored] private Vector3 localPosition = default;
    [Stored] private Quaternion localRotation = Quaternion.Identity;
    [Stored] private Vector3 localScale = Vector3.One;

    private readonly List<Transform> children = [];
    private Transform? parent;
    private Transform? formerParent;
    private Matrix4x4 localToWorld;
    private Quaternion rotation;
    private bool isPlaced;
    private bool hasChanged;

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set
        {
            RequireFinite(value);
            if (value != Position)
                LocalPosition = parent == null ? value : parent.InverseTransformPoint(value);
        }
    }

    public Vector3 LocalPosition
    {
        get
        {
            ThrowIfDestroyed();
            return LocalPlace;
        }

        set
        {
            RequireFinite(value);
            if (value == LocalPosition)
                return;
            LocalPlace = value;
            PlacementChanged();
        }
    }

    /// <summary>Degrees, reported from 0 to below 360.</summary>
    public Vector3 EulerAngles
    {
        get => Angles.FromRotation(Rotation);
        set
        {
            RequireFinite(value);
            if (value != EulerAngles)
                Rotation = Angles.ToRotation(value);
        }
    }

    /// <summary>Degrees, reported from 0 to below 360.</summary>
    public Vector3 LocalEulerAngles
    {
        get => Angles.FromRotation(LocalRotation);
        set
        {
            RequireFinite(value);
            if (value != LocalEulerAngles)
                LocalRotation = Angles.ToRotation(value);
        }
    }

    public Vector3 LocalScale
    {
        get
        {
            ThrowIfDestroyed();
            return localScale;
        }

        set
        {
            RequireFinite(value);
            ThrowIfDestroyed();
            if (value == localScale)
                return;
            localScale = value;
            PlacementChanged();
        }
    }

    /// <summary>Setting it turns the node there and keeps its X axis level; a zero vector is ignored.</summary>
    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set
        {
            RequireFinite(value);
            if (value.LengthSquared() > 1e-12f && value != Forward)
                Rotation = Angles.Towards(value);
        }
    }

    public Quaternion Rotation
    {
        get
        {
            SettlePlacement();
            return rotation;
        }

        set
        {
            Quaternion turned = RequireRotation(value);
            if (turned != Rotation)
                LocalRotation = parent == null ? turned : Quaternion.Conjugate(parent.Rotation) * turned;
        }
    }

    public Quaternion LocalRotation
    {
        get
        {
            ThrowIfDestroyed();
            return localRotation;
        }

        set
        {
            ThrowIfDestroyed();
            Quaternion turned = RequireRotation(value);
            if (turned == localRotation)
                return;
            localRotation = turned;
            PlacementChanged();
        }
    }

    /// <summary>The scale in the world: the lengths of the node's own axes there.</summary>
    public Vector3 WorldScale
    {
        get
        {
            Matrix4x4 matrix = LocalToWorld;
            Vector3 signs = localScale;
            for (Transform? node = parent; node != null; node = node.parent)
                signs *= node.localScale;
            return new Vector3(
                MathF.CopySign(new Vector3(matrix.M11, matrix.M12, matrix.M13).Length(), signs.X),
                MathF.CopySign(new Vector3(matrix.M21, matrix.M22, matrix.M23).Length(), signs.Y),
                MathF.CopySign(new Vector3(matrix.M31, matrix.M32, matrix.M33).Length(), signs.Z));
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Matrix4x4 LocalToWorld
    {
        get
        {
            SettlePlacement();
            return localToWorld;
        }
    }

    /// <summary>Set when the world transform really changes; the game reads and clears it.</summary>
    public bool HasChanged
    {
        get
        {
            ThrowIfDestroyed();
            return hasChanged;
        }

        set
        {
            ThrowIfDestroyed();
            hasChanged = value;
        }
    }

    public Transform? Parent
    {
        get
        {
            ThrowIfDestroyed();
            return parent;
        }
    }

    public Transform Root
    {
        get
        {
            ThrowIfDestroyed();
            Transform node = this;
            while (node.parent != null)
                node = node.parent;
            return node;
        }
    }

    public int ChildCount
    {
        get
        {
            ThrowIfDestroyed();
            return children.Count;
        }
    }

    /// <summary>The place among the parent's children, or among the roots of the scene. Setting it is clamped.</summary>
    public int SiblingIndex
    {
        get
        {
            ThrowIfDestroyed();
            return parent != null ? parent.children.IndexOf(this) : Owner.IsTemplate ? 0 : Owner.Scene.Roots.IndexOf(Owner);
        }

        set
        {
            int index = SiblingIndex;
            if (parent != null)
                Move(parent.children, index, value);
            else if (!Owner.IsTemplate)
                Move(Owner.Scene.Roots, index, value);
            parent?.ChildrenChanged();
        }
    }

    /// <summary>A version number that is new after each change of the world transform. Unlike <see cref="HasChanged"/> it belongs to the engine.</summary>
    internal int PlacementStamp { get; private set; }

    /// <summary>The parent without a check.</summary>
    internal Transform? ParentNode => parent;

    /// <summary>The parent that paths name: the last one, for a destroyed node.</summary>
    internal Transform? PathParent => parent ?? formerParent;

    internal List<Transform> Children => children;

    /// <summary>The local position. A node whose position follows from something else replaces it.</summary>
    private protected virtual Vector3 LocalPlace
    {
        get => localPosition;
        set => localPosition = value;
    }

    public Transform GetChild(int index)
    {
        ThrowIfDestroyed();
        return (uint)index < (uint)children.Count
            ? children[index]
            : throw new ArgumentOutOfRangeException(nameof(index), index, $"{Description} has {children.Count} children.");
    }

    /// <param name="keepWorld">Keeps the placement in the world; otherwise the local one stays.</param>
    public void SetParent(Transform? parent, bool keepWorld)
    {
        ThrowIfDestroyed();
        if (parent == this.parent)
            return;
        if (parent != null && parent.IsChildOf(this))
            throw new InvalidOperationException($"{Description} cannot move below itself, to {parent.Description}.");

        Matrix4x4 before = LocalToWorld;
        (Vector3 worldPosition, Quaternion worldRotation, Vector3 worldScale) = (Position, Rotation, WorldScale);
        LeaveParent();
        if (parent != null)
            JoinParent(parent);
        else if (!Owner.IsTemplate)
            Owner.Scene.Roots.Add(Owner);
        if (keepWorld)
            KeepWorld(worldPosition, worldRotation, worldScale);

        ForgetPlacement();
        if (!NearlyEqual(before, LocalToWorld))
            PlacementChanged();
        Owner.SyncActive();
        if (this.Exists())
            TellParentChanged();
    }

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Finds "child" or "a/b" below this node, inactive ones too.</summary>
    public Transform? Find(string path)
    {
        ThrowIfDestroyed();
        return FindBelow(path);
    }

    /// <summary>Whether the node lies anywhere below the ancestor, or is the ancestor itself.</summary>
    public bool IsChildOf(Transform ancestor)
    {
        ThrowIfDestroyed();
        for (Transform? node = this; node != null; node = node.parent)
        {
            if (node == ancestor)
                return true;
        }

        return false;
    }

    /// <summary>Turns Z towards the point and keeps X level. A point at the node's own position is ignored.</summary>
    public void LookAt(Vector3 point) => Forward = point - Position;

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    /// <summary>Converts a world point to local space. On an axis with scale 0, the result is 0.</summary>
    public Vector3 InverseTransformPoint(Vector3 world)
    {
        if (Matrix4x4.Invert(LocalToWorld, out Matrix4x4 worldToLocal))
            return Vector3.Transform(world, worldToLocal);
        Vector3 inParent = parent == null ? world : parent.InverseTransformPoint(world);
        Vector3 turned = Vector3.Transform(inParent - LocalPlace, Quaternion.Conjugate(localRotation));
        return new Vector3(Divide(turned.X, localScale.X), Divide(turned.Y, localScale.Y), Divide(turned.Z, localScale.Z));
    }

    internal override void FieldsRead()
    {
        if (!localPosition.IsFinite() || !localScale.IsFinite() || !float.IsFinite(localRotation.LengthSquared()))
        {
            EngineConsole.Error($"{Description}: its file gives a placement that is not finite.");
            (localPosition, localRotation, localScale) = (default, Quaternion.Identity, Vector3.One);
        }

        localRotation = RequireRotation(localRotation);
        ForgetPlacement();
    }

    internal Transform? FindBelow(ReadOnlySpan<char> path)
    {
        int slash = path.IndexOf('/');
        ReadOnlySpan<char> name = slash < 0 ? path : path[..slash];
        foreach (Transform child in children)
        {
            if (!name.SequenceEqual(child.Name))
                continue;
            Transform? found = slash < 0 ? child : child.FindBelow(path[(slash + 1)..]);
            if (found != null)
                return found;
        }

        return null;
    }

    internal void JoinParent(Transform newParent)
    {
        newParent.ThrowIfDestroyed();
        newParent.children.Add(this);
        parent = newParent;
        Owner.SetScene(newParent.Owner.IsTemplate ? null : newParent.Owner.Scene);
        ForgetPlacement();
        newParent.ChildrenChanged();
    }

    /// <summary>Leaves parent or root list; the scene stays until the node joins another.</summary>
    internal void LeaveParent()
    {
        if (Owner.IsEnding)
            formerParent = parent;
        if (parent == null)
        {
            if (!Owner.IsTemplate)
                Owner.Scene.Roots.Remove(Owner);
            return;
        }

        Transform left = parent;
        parent = null;
        left.children.Remove(this);
        left.ChildrenChanged();
    }

    /// <summary>For subclasses: called when a child was added, removed, reordered, activated or deactivated.</summary>
    internal virtual void ChildrenChanged() { }

    /// <summary>Brings up to date whatever the placement follows from. Runs before each reading of it.</summary>
    private protected virtual void BeforeReading() { }

    /// <summary>The placement in the parent as a matrix.</summary>
    private protected virtual Matrix4x4 LocalToParent()
    {
        Matrix4x4 matrix = Matrix4x4.CreateFromQuaternion(localRotation);
        Vector3 position = LocalPlace;
        return new Matrix4x4(
            matrix.M11 * localScale.X, matrix.M12 * localScale.X, matrix.M13 * localScale.X, 0,
            matrix.M21 * localScale.Y, matrix.M22 * localScale.Y, matrix.M23 * localScale.Y, 0,
            matrix.M31 * localScale.Z, matrix.M32 * localScale.Z, matrix.M33 * localScale.Z, 0,
            position.X, position.Y, position.Z, 1);
    }

    /// <summary>Invalidates the cached world transform of the node and of everything below it.</summary>
    private protected void PlacementChanged()
    {
        isPlaced = false;
        hasChanged = true;
        PlacementStamp++;
        foreach (Transform child in children)
            child.PlacementChanged();
    }

    private static float Divide(float value, float scale) => scale == 0 ? 0 : value / scale;

    private static bool NearlyEqual(in Matrix4x4 a, in Matrix4x4 b)
    {
        for (int row = 0; row < 4; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                float difference = MathF.Abs(a[row, column] - b[row, column]);
                if (difference > 1e-5f * MathF.Max(1, MathF.Abs(a[row, column])))
                    return false;
            }
        }

        return true;
    }

    private static void Move<T>(List<T> siblings, int from, int to)
    {
        T item = siblings[from];
        siblings.RemoveAt(from);
        siblings.Insert(Math.Clamp(to, 0, siblings.Count), item);
    }

    private void SettlePlacement()
    {
        ThrowIfDestroyed();
        BeforeReading();
        if (isPlaced)
            return;
        localToWorld = LocalToParent();
        rotation = localRotation;
        if (parent != null)
        {
            localToWorld *= parent.LocalToWorld;
            rotation = parent.rotation * rotation;
        }

        isPlaced = true;
    }

    private void TellParentChanged()
    {
        using var lease = ListPool<Component>.Take(out List<Component> moved);
        Owner.GetComponentsInChildren(moved, includeInactive: true);
        foreach (Component component in moved)
        {
            Callbacks.Guard(component, static component => component.ParentChanged());
            if (component.Exists())
                Callbacks.Call(component, ComponentCallbacks.OnParentChanged, static component => component.OnParentChanged());
        }
    }

    private void ForgetPlacement()
    {
        isPlaced = false;
        foreach (Transform child in children)
            child.ForgetPlacement();
    }

    private void KeepWorld(Vector3 worldPosition, Quaternion worldRotation, Vector3 worldScale)
    {
        if (parent == null)
        {
            (LocalPlace, localRotation, localScale) = (worldPosition, worldRotation, worldScale);
            return;
        }

        LocalPlace = parent.InverseTransformPoint(worldPosition);
        localRotation = Quaternion.Normalize(Quaternion.Conjugate(parent.Rotation) * worldRotation);

        // With scale 1, the node's axes have the length that the ancestors give them.
        localScale = Vector3.One;
        ForgetPlacement();
        Vector3 given = WorldScale;
        localScale = new Vector3(Divide(worldScale.X, given.X), Divide(worldScale.Y, given.Y), Divide(worldScale.Z, given.Z));
    }

    private void RequireFinite(Vector3 value)
    {
        if (!value.IsFinite())
            throw new ArgumentException($"{Description}: {value} is no placement, all numbers have to be finite.");
    }

    private Quaternion RequireRotation(Quaternion value)
    {
        float length = value.LengthSquared();
        if (!float.IsFinite(length))
            throw new ArgumentException($"{Description}: {value} is no rotation, all numbers have to be finite.");

        // Content writes all zeroes for "none".
        return length == 0 ? Quaternion.Identity : MathF.Abs(length - 1) < 1e-6f ? value : Quaternion.Normalize(value);
    }
}
