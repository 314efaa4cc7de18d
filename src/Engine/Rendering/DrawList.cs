/*
 * Turns the running renderers into sorted draw data for one camera. Fill stores the view, empties
 * what the previous camera left, settles the shadow area and then asks the renderers on the
 * camera's layers to collect, passing itself to them. The Add methods sort what they are given
 * into shadow casters, opaque surfaces and blended items. Blended instances go straight into the
 * shared instance list, while the groups are written there only at the end of Fill. Everything
 * readable here describes the last Fill, so use it before the next one.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>An entry of the transparent pass: one mesh, one particle system, or the quads of one renderer.</summary>
internal readonly record struct BlendedItem(int SortingOrder, int RenderQueue, float Depth, GroupKey Key, int First, int Count, Renderer Renderer, QuadList? Quads);

/// <summary>What a camera shows: culled, sorted, and batched into few draw calls. Independent of OpenGL. Reused for each camera.</summary>
internal sealed class DrawList
{
    private static readonly Comparison<BlendedItem> BlendingOrder = Compare;

    private readonly InstanceGroups casters = new();
    private readonly InstanceGroups surfaces = new();
    private readonly List<BlendedItem> blended = [];
    private readonly List<Instance> instances = [];
    private Frustum frustum;
    private Frustum shadowFrustum;

    public CameraView View { get; private set; }

    /// <summary>The area of the shadow map; null when nothing here can receive or cast a shadow.</summary>
    public ShadowBox? Shadows { get; private set; }

    public ReadOnlySpan<InstanceGroup> Casters => casters.Present;

    /// <summary>The opaque groups: solid things first, then floors with their openings.</summary>
    public ReadOnlySpan<InstanceGroup> Surfaces => surfaces.Present;

    /// <summary>
    /// The span looks straight into the list's memory, so it must not be held while items are added
    /// or the list is cleared.
    /// </summary>
    public ReadOnlySpan<BlendedItem> Blended => CollectionsMarshal.AsSpan(blended);

    /// <summary>The instance data of all groups and items, which hold their offsets into it.</summary>
    public ReadOnlySpan<Instance> Instances => CollectionsMarshal.AsSpan(instances);

    public void Fill(in CameraView view, Vector2 screen, int cullingMask, Light? light, int shadowTexels)
    {
        View = view;
        frustum = new Frustum(view.ToClip);
        casters.Clear();
        surfaces.Clear();
        blended.Clear();
        instances.Clear();
        Shadows = light == null || cullingMask == 0 ? null : FindShadows(view, screen, cullingMask, light, shadowTexels);
        // Without a shadow area the frustum of an earlier camera stays in the field; Add therefore
        // checks Shadows before it uses it.
        if (Shadows is { } box)
            shadowFrustum = new Frustum(box.ToClip);
        foreach (var renderer in ComponentList<Renderer>.Running)
        {
            if (IsOnLayer(renderer, cullingMask))
                renderer.Collect(this);
        }

        surfaces.Sort();
        // A stable sort keeps items that compare as equal in the order they were collected. Moving
        // items is harmless to their instances, because each item carries its own First and Count.
        blended.StableSort(BlendingOrder);
        // Blended items have already noted their offsets by now, so the groups have to go in
        // behind those instances.
        casters.WriteTo(instances);
        surfaces.WriteTo(instances);
    }

    public bool IsInView(in Bounds bounds) => frustum.Touches(bounds);

    /// <summary>
    /// Measured along the viewing direction, not as distance: from the origin looking along +Z, the
    /// point (3, 0, 5) has depth 5. Behind the camera it is negative.
    /// </summary>
    public float DepthOf(Vector3 point) => Vector3.Dot(point - View.Position, View.Forward);

    /// <summary>Adds a mesh in each material of its renderer.</summary>
    public void Add(Renderer renderer, Mesh mesh, in Matrix4x4 placement, in Bounds bounds)
    {
        bool isSeen = frustum.Touches(bounds);
        // A mesh outside the picture can still throw a shadow into it, so it is dropped only if it
        // misses both frustums.
        bool casts = Shadows != null && renderer.CastsShadows && shadowFrustum.Touches(bounds);
        if (!isSeen && !casts)
            return;
        // A negative determinant, as from the scale (-1, 1, 1), means the placement turns
        // triangles inside out. It is part of the key, so mirrored and plain instances don't share
        // a group.
        bool isMirrored = placement.GetDeterminant() < 0;
        float depth = DepthOf(bounds.Center);
        foreach (var material in renderer.SharedMaterials)
        {
            if (!material.Exists())
                continue;
            var look = material.Look;
            var instance = Instance.At(placement, look.Color);
            // The key has no look, so casters of the same mesh share a group whatever their
            // materials are.
            if (casts && look.Shader.Pass == DrawPass.Solid)
                casters.Add(new GroupKey(mesh, null, false, isMirrored), instance, depth);
            if (!isSeen)
                continue;
            var key = new GroupKey(mesh, look, Shadows != null && renderer.ReceivesShadows && look.Shader.Features.Has(ShaderFeatures.Lit), isMirrored);
            // A colour with alpha below 1 sends even a solid shader's mesh to the blended pass.
            // Its shadow was already added above and stays.
            if (look.Shader.Pass != DrawPass.Blended && look.Color.W >= 1)
            {
                surfaces.Add(key, instance, depth);
            }
            else
            {
                // The count is read before the instance is appended, which makes it that
                // instance's index.
                blended.Add(new BlendedItem(renderer.SortingOrder, look.RenderQueue, depth, key, instances.Count, 1, renderer, null));
                instances.Add(instance);
            }
        }
    }

    /// <summary>Adds many instances of one mesh for one renderer. They cast no shadows.</summary>
    public void Add(Renderer renderer, Mesh mesh, MaterialLook look, ReadOnlySpan<Instance> members, in Bounds bounds, bool isSeeThrough)
    {
        float depth = DepthOf(bounds.Center);
        var key = new GroupKey(mesh, look, false, false);
        if (look.Shader.Pass == DrawPass.Blended || isSeeThrough)
        {
            // All members form a single item with one depth, so they are not sorted among each
            // other.
            blended.Add(new BlendedItem(renderer.SortingOrder, look.RenderQueue, depth, key, instances.Count, members.Length, renderer, null));
            instances.AddRange(members);
            return;
        }

        foreach (ref readonly var member in members)
            surfaces.Add(key, member, depth);
    }

    /// <summary>Adds quads, which lie at the renderer's place.</summary>
    public void Add(Renderer renderer, QuadList quads)
    {
        // Quads bring their own data, so key, first and count stay empty. They count as render
        // queue 0.
        if (quads.Batches.Length > 0)
            blended.Add(new BlendedItem(renderer.SortingOrder, 0, DepthOf(renderer.Transform.Position), default, 0, 0, renderer, quads));
    }

    /// <summary>
    /// The shift binds tighter than the &amp;: mask 5 (binary 101) shows layers 0 and 2.
    /// </summary>
    private static bool IsOnLayer(Renderer renderer, int cullingMask) => (cullingMask >> renderer.SceneObject.Layer & 1) != 0;

    private static int Compare(BlendedItem a, BlendedItem b)
    {
        int order = a.SortingOrder.CompareTo(b.SortingOrder);
        if (order == 0)
            order = a.RenderQueue.CompareTo(b.RenderQueue);
        // The operands are swapped so that farther items come first: depth 9 is drawn before depth
        // 4, and nearer things blend over it.
        return order != 0 ? order : b.Depth.CompareTo(a.Depth);
    }

    private static ShadowBox? FindShadows(in CameraView view, Vector2 screen, int cullingMask, Light light, int texels)
    {
        if (light.ShadowColor is { R: >= 1, G: >= 1, B: >= 1 })
            return null;
        Bounds? receivers = null, casters = null;
        // Becomes the highest underside of all floor meshes and later replaces the lower edge of
        // the receivers. Receivers from -10 to 3 with a floor at 0 shrink to 0 to 3; without a
        // floor, the clamp leaves -10.
        float floor = float.MinValue;
        foreach (var renderer in ComponentList<Renderer>.Running)
        {
            if (!IsOnLayer(renderer, cullingMask) || renderer is not MeshRenderer)
                continue;
            // Only the first material decides here whether a renderer receives, casts or counts as
            // floor.
            if (renderer.SharedMaterials is not [{ } material, ..] || !material.Exists())
                continue;
            var shader = material.Shader;
            var bounds = renderer.Bounds;
            if (renderer.ReceivesShadows && shader.Features.Has(ShaderFeatures.Lit))
                receivers = receivers?.Encapsulate(bounds) ?? bounds;
            if (shader.Pass == DrawPass.Floor)
                floor = MathF.Max(floor, bounds.Min.Y);
            if (renderer.CastsShadows && shader.Pass == DrawPass.Solid)
                casters = casters?.Encapsulate(bounds) ?? bounds;
        }

        if (receivers is not { } shown || casters is not { } throwing)
            return null;

        // Foundations reach deep below the floor, where nobody looks for shadows.
        shown = Bounds.FromCorners(shown.Min with { Y = Math.Clamp(floor, shown.Min.Y, shown.Max.Y) }, shown.Max);
        return ShadowBox.Around(view, screen, light.Transform.Forward, shown, throwing, texels);
    }
}
