using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>What all members of a group share: they are drawn in one call.</summary>
/// <param name="Look">Null where only the shape counts, as in the shadow map.</param>
/// <param name="IsMirrored">Its transform mirrors the mesh, which reverses the winding of its triangles.</param>
internal readonly record struct GroupKey(Mesh Mesh, MaterialLook? Look, bool IsShadowed, bool IsMirrored);

/// <summary>The instances that share one instanced draw call.</summary>
internal sealed class InstanceGroup(GroupKey key)
{
    public GroupKey Key { get; } = key;

    public List<Instance> Instances { get; } = [];

    /// <summary>The depth of the nearest member.</summary>
    public float Nearest { get; set; }

    /// <summary>The index of its first member in the instance stream.</summary>
    public int First { get; set; }

    public int LastUse { get; set; }
}

/// <summary>Groups equal things for instanced drawing. Groups are kept from frame to frame, so that a settled scene allocates nothing.</summary>
internal sealed class InstanceGroups
{
    private const int FramesKept = 300;

    private static readonly Comparison<InstanceGroup> DrawingOrder = Compare;

    private readonly Dictionary<GroupKey, InstanceGroup> known = [];
    private readonly List<InstanceGroup> present = [];
    private int frame;

    /// <summary>Those with members in this frame.</summary>
    public ReadOnlySpan<InstanceGroup> Present => CollectionsMarshal.AsSpan(present);

    public void Clear()
    {
        foreach (var group in present)
            group.Instances.Clear();
        present.Clear();
        if (++frame % FramesKept == 0)
            ForgetUnused();
    }

    public void Add(in GroupKey key, in Instance instance, float depth)
    {
        if (!known.TryGetValue(key, out var group))
            known.Add(key, group = new InstanceGroup(key));
        if (group.Instances.Count == 0)
        {
            present.Add(group);
            group.LastUse = frame;
            group.Nearest = depth;
        }

        group.Nearest = MathF.Min(group.Nearest, depth);
        group.Instances.Add(instance);
    }

    /// <summary>Sorts by pass, then by render queue, then roughly from front to back to reduce overdraw.</summary>
    public void Sort() => present.StableSort(DrawingOrder);

    public void WriteTo(List<Instance> stream)
    {
        foreach (var group in present)
        {
            group.First = stream.Count;
            stream.AddRange(CollectionsMarshal.AsSpan(group.Instances));
        }
    }

    private static int Compare(InstanceGroup a, InstanceGroup b)
    {
        if (a.Key.Look is not { } first || b.Key.Look is not { } second)
            return a.Nearest.CompareTo(b.Nearest);
        int order = (int)first.Shader.Pass - (int)second.Shader.Pass;
        if (order == 0)
            order = first.RenderQueue.CompareTo(second.RenderQueue);
        return order != 0 ? order : a.Nearest.CompareTo(b.Nearest);
    }

    // Their meshes and materials may be gone.
    private void ForgetUnused()
    {
        foreach (var (key, group) in known)
        {
            if (frame - group.LastUse >= FramesKept)
                known.Remove(key);
        }
    }
}
