/*
 * Flattens a canvas's hierarchy into lists and answers from them what to draw and what the pointer
 * hits. Quads, HitTest and Covers all begin with Refresh, which settles the layout, collects the
 * hierarchy again if its version differs and then renews the placements; the lists are not valid
 * before that. For drawing, Prepare offers each visible graphic to the runs, and Append copies the
 * quads in the order these return. Elements, groups and clips refer to each other by index, with
 * -1 for none, so the lists may only be rebuilt together.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// What a canvas shows, as a flat list in drawing order. The list is made anew when the hierarchy changes;
/// places and quads are renewed only where something moved or changed.
/// </summary>
internal sealed class CanvasContents(Canvas canvas)
{
    /// <summary>
    /// Parents come before their children, so the hit tests walk backwards to meet the topmost
    /// first. A masked graphic has three entries: its picture, the step that opens the mask and,
    /// after the children, the step that closes it.
    /// </summary>
    private readonly List<Element> elements = [];
    private readonly List<Group> groups = [];
    private readonly List<Clip> clips = [];
    /// <summary>
    /// One list that Draw refills, so a result taken from Quads changes with a later read.
    /// </summary>
    private readonly QuadList quads = new();
    private readonly DrawingRuns runs = new();
    private readonly List<int> order = [];
    private int structureVersion = -1;
    /// <summary>
    /// Cleared when the structure or a placement changes. New alphas and graphic versions do not
    /// clear it; ContentChanged finds those by comparison.
    /// </summary>
    private bool isDrawn;

    /// <summary>The quads to draw: in pixels for a screen canvas, in the canvas's own units for a world canvas.</summary>
    public QuadList Quads
    {
        get
        {
            Refresh();
            if (!isDrawn || ContentChanged())
                Draw();
            return quads;
        }
    }

    /// <summary>The topmost node there that takes the pointer.</summary>
    public Transform? HitTest(Vector2 pixel)
    {
        Refresh();
        Span<Element> all = CollectionsMarshal.AsSpan(elements);
        for (int i = all.Length - 1; i >= 0; i--)
        {
            // Bounds is only a box around the element, so Holds then checks the clip and, for a
            // rotated element, the true rectangle. If a group lets the pointer through, the search
            // goes on behind it.
            if (all[i].TakesPointer && all[i].Bounds.Contains(pixel) && Holds(all[i], pixel) && Blocks(all[i].Group))
                return all[i].Node;
        }

        return null;
    }

    /// <summary>True if one element that takes the pointer lies above the node, or anywhere for a node of another canvas, and hides the entire area.</summary>
    public bool Covers(Rect area, Transform? above)
    {
        Refresh();
        Span<Element> all = CollectionsMarshal.AsSpan(elements);
        for (int i = all.Length - 1; i >= 0 && all[i].Node != above; i--)
        {
            // Rotated elements are left out because their Bounds reach further than what they
            // hide. A clipped element counts only if its clip leaves the entire area visible.
            if (all[i].TakesPointer && all[i].IsUpright && Contains(all[i].Bounds, area)
                && (all[i].Clip < 0 || Contains(clips[all[i].Clip].Bounds, area)) && Blocks(all[i].Group))
                return true;
        }

        return false;
    }

    // Rounding must not leave a full-screen panel a hair too small.
    private static bool Contains(Rect outer, Rect inner) =>
        outer.X <= inner.X + 1 && outer.Y <= inner.Y + 1 && outer.Right >= inner.Right - 1 && outer.Top >= inner.Top - 1;

    /// <summary>
    /// Without rotation or skew both entries are 0 and Bounds is the exact rectangle. A quarter
    /// turn gives 1 and -1, so it takes the exact test in Holds.
    /// </summary>
    private static bool IsUpright(in Matrix4x4 placement) => MathF.Abs(placement.M12) + MathF.Abs(placement.M21) < 1e-5f;

    /// <summary>
    /// The upright box around the transformed rectangle. For 100 by 20 turned by 90 degrees, M11
    /// and M22 are 0, so the reach is (10, 50) and the box 20 by 100.
    /// </summary>
    private static Rect Around(Rect local, in Matrix4x4 placement)
    {
        Vector2 center = Vector2.Transform(local.Center, placement);
        Vector2 half = local.Size / 2;
        var reach = new Vector2(
            MathF.Abs(placement.M11) * half.X + MathF.Abs(placement.M21) * half.Y,
            MathF.Abs(placement.M12) * half.X + MathF.Abs(placement.M22) * half.Y);
        return new Rect(center.X - reach.X, center.Y - reach.Y, reach.X * 2, reach.Y * 2);
    }

    /// <summary>
    /// Rectangles that do not meet give a size of 0, not a negative one: 0 to 10 and 30 to 40 give
    /// a left of 30 and a width of max(10 - 30, 0) = 0.
    /// </summary>
    private static Rect Intersect(Rect a, Rect b)
    {
        float left = MathF.Max(a.X, b.X);
        float bottom = MathF.Max(a.Y, b.Y);
        return new Rect(left, bottom, MathF.Max(MathF.Min(a.Right, b.Right) - left, 0), MathF.Max(MathF.Min(a.Top, b.Top) - bottom, 0));
    }

    private bool Holds(in Element element, Vector2 pixel)
    {
        if (element.Clip >= 0 && !clips[element.Clip].Bounds.Contains(pixel))
            return false;
        if (element.IsUpright)
            return true;
        return element.Node is RectTransform node && node.LocalRect.Contains(node.InverseTransformPoint(new Vector3(pixel, 0)).AsVector2());
    }

    /// <summary>
    /// Walks from the innermost group outwards. One group that does not block is enough to let the
    /// pointer through, even if a nearer one blocks; without groups the answer is true.
    /// </summary>
    private bool Blocks(int group)
    {
        for (; group >= 0; group = groups[group].Parent)
        {
            if (!groups[group].Source.BlocksPointer)
                return false;
        }

        return true;
    }

    private void Refresh()
    {
        InterfaceLayout.Settle();
        if (structureVersion != InterfaceLayout.StructureVersion)
            Collect();
        Place();
    }

    private void Collect()
    {
        structureVersion = InterfaceLayout.StructureVersion;
        // Place clears this only for entries it finds. If the canvas has become empty there are
        // none, and the old quads would stay.
        isDrawn = false;
        elements.Clear();
        groups.Clear();
        clips.Clear();
        Collect(canvas.Node, GroupsAbove(canvas.Node.ParentNode), -1, 0);
    }

    /// <summary>
    /// Adds a node and then its children, handing down the innermost group and clip and the number
    /// of masks open around them. An inactive node ends its branch, and so does a nested canvas
    /// that is a layer of its own.
    /// </summary>
    private void Collect(Transform node, int group, int clip, int masks)
    {
        if (!node.Owner.ActiveSelf || (node != canvas.Node && IsLayer(node)))
            return;

        Graphic? graphic = null;
        Mask? mask = null;
        ClipArea? area = null;
        bool takesPointer = false;
        foreach (Component component in node.Owner.Components)
        {
            if (!component.IsRunning)
                continue;
            switch (component)
            {
                case Graphic found: graphic = found; break;
                case Mask found: mask = found; break;
                case ClipArea found: area = found; break;
                // Elements are added after this loop, so a group also applies to the graphic on
                // its own node.
                case CanvasGroup found: group = Add(found, group); break;
                case IPointerTarget: takesPointer = true; break;
            }
        }

        if (graphic != null || takesPointer)
            elements.Add(new Element { Node = node, Stamp = -1, Graphic = graphic, IsTarget = takesPointer, Group = group, Clip = clip, Masks = masks });
        // The entry keeps the count from before the increment. For an outermost mask the opening
        // step has 0, the children 1 and the closing step 1, which brings the stencil back to 0.
        if (graphic != null && mask != null)
            elements.Add(new Element { Node = node, Stamp = -1, Graphic = graphic, Group = group, Clip = clip, Masks = masks++, MaskStep = 1 });
        // A clip area limits only the children; the node's own entries keep the outer clip.
        int childClip = clip;
        if (area != null)
        {
            childClip = clips.Count;
            clips.Add(new Clip { Node = node, Parent = clip, Stamp = -1 });
        }

        foreach (Transform child in node.Children)
            Collect(child, group, childClip, masks);
        if (graphic != null && mask != null)
            elements.Add(new Element { Node = node, Stamp = -1, Graphic = graphic, Group = group, Clip = clip, Masks = masks, MaskStep = -1 });
    }

    private bool IsLayer(Transform node) => canvas.Space == CanvasSpace.Screen && node.Owner.GetComponent<Canvas>() != null;

    /// <summary>Collects the canvas groups above the node: a nested canvas fades with its parents.</summary>
    private int GroupsAbove(Transform? node)
    {
        if (node == null)
            return -1;
        // Goes up to the root first, so that outer groups stand before inner ones, as Draw needs.
        int parent = GroupsAbove(node.ParentNode);
        return node.Owner.GetComponent<CanvasGroup>() is { IsRunning: true } group ? Add(group, parent) : parent;
    }

    private int Add(CanvasGroup source, int parent)
    {
        groups.Add(new Group { Source = source, Parent = parent });
        return groups.Count - 1;
    }

    /// <summary>Renews the place of each element that has moved.</summary>
    private void Place()
    {
        Matrix4x4 toCanvas = Matrix4x4.Identity;
        if (canvas.Space == CanvasSpace.World)
            Matrix4x4.Invert(canvas.Node.LocalToWorld, out toCanvas);

        foreach (ref Clip clip in CollectionsMarshal.AsSpan(clips))
        {
            if (clip.Stamp != clip.Node.PlacementStamp)
            {
                clip.Stamp = clip.Node.PlacementStamp;
                clip.Own = Around(LocalRect(clip.Node), clip.Node.LocalToWorld * toCanvas);
                isDrawn = false;
            }

            // Done for unmoved clips too, since a parent may have moved. Parents stand earlier in
            // the list, so their Bounds are already up to date.
            clip.Bounds = clip.Parent < 0 ? clip.Own : Intersect(clip.Own, clips[clip.Parent].Bounds);
        }

        foreach (ref Element element in CollectionsMarshal.AsSpan(elements))
        {
            if (element.Stamp == element.Node.PlacementStamp)
                continue;
            element.Stamp = element.Node.PlacementStamp;
            element.Placement = element.Node.LocalToWorld * toCanvas;
            element.Bounds = Around(LocalRect(element.Node), element.Placement);
            element.IsUpright = IsUpright(element.Placement);
            isDrawn = false;
        }
    }

    private static Rect LocalRect(Transform node) => node is RectTransform element ? element.LocalRect : default;

    private bool ContentChanged()
    {
        foreach (ref readonly Group group in CollectionsMarshal.AsSpan(groups))
        {
            if (group.DrawnAlpha != group.Source.Alpha)
                return true;
        }

        foreach (ref readonly Element element in CollectionsMarshal.AsSpan(elements))
        {
            if (element.Graphic != null && element.DrawnVersion != element.Graphic.ContentVersion)
                return true;
        }

        return false;
    }

    private void Draw()
    {
        isDrawn = true;
        quads.Clear();
        foreach (ref Group group in CollectionsMarshal.AsSpan(groups))
        {
            group.DrawnAlpha = group.Source.Alpha;
            // The parent's Alpha was computed earlier in this loop: 0.8 inside a group of 0.5
            // gives 0.4.
            group.Alpha = group.DrawnAlpha * (group.Parent < 0 ? 1 : groups[group.Parent].Alpha);
        }

        runs.Clear();
        Span<Element> all = CollectionsMarshal.AsSpan(elements);
        for (int i = 0; i < all.Length; i++)
        {
            if (all[i].Graphic != null)
                Prepare(ref all[i], i);
        }

        runs.Read(order);
        foreach (int i in order)
            Append(all[i]);
    }

    /// <summary>Builds the graphic's quads if it is visible, and adds it to the drawing order.</summary>
    private void Prepare(ref Element element, int index)
    {
        Graphic graphic = element.Graphic!;
        // Recorded before the visibility test. Otherwise a transparent graphic would keep an
        // outdated version and cause a new Draw at every read.
        element.DrawnVersion = graphic.ContentVersion;
        element.Alpha = element.MaskStep != 0 || element.Group < 0 ? 1 : groups[element.Group].Alpha;
        if (element.MaskStep == 0 && element.Alpha * graphic.Color.A <= 0)
            return;
        QuadList built = graphic.BuiltQuads(LocalRect(element.Node));
        Rect area = Around(graphic.BuiltExtent, element.Placement);
        if (element.Clip >= 0)
            area = Intersect(area, clips[element.Clip].Bounds);
        // What lies inside a mask depends on the stencil that the step leaves, so the run is
        // closed on both sides of it, even if the step itself is not added.
        if (element.MaskStep != 0)
            runs.Close();
        // Both steps of a mask have the same graphic, placement and clip, so they are added or
        // dropped together and the stencil count stays balanced.
        if (area.Width > 0 && area.Height > 0)
            runs.Add(index, built, area);
        if (element.MaskStep != 0)
            runs.Close();
    }

    private void Append(in Element element)
    {
        Graphic graphic = element.Graphic!;
        Rect? clip = element.Clip < 0 ? null : clips[element.Clip].Bounds;
        QuadList source = graphic.BuiltQuads(LocalRect(element.Node));
        var transfer = new QuadTransfer(quads, element.Placement, graphic.Tint, element.Alpha, element.MaskStep != 0, clip);
        foreach (ref readonly QuadBatch batch in source.Batches)
            transfer.Append(source, batch, Stencil(element, batch.Material));
    }

    /// <summary>
    /// Outside all masks no stencil is set. Inside, quads are drawn where the stencil equals the
    /// number of open masks. A material can ask for the opposite, but a mask step cannot, as it
    /// must change just the pixels at its own level.
    /// </summary>
    private static QuadStencil Stencil(in Element element, Material material)
    {
        if (element.Masks == 0 && element.MaskStep == 0)
            return default;
        int comparison = element.MaskStep == 0 && material.GetInt("_StencilComp") == QuadStencil.Different ? QuadStencil.Different : QuadStencil.Equal;
        return new QuadStencil((byte)comparison, (byte)element.Masks, (sbyte)element.MaskStep);
    }

    private struct Element
    {
        public Transform Node;
        public Graphic? Graphic;
        public bool IsTarget;
        public int Group;
        public int Clip;
        public int Masks;
        /// <summary>
        /// 1 opens a mask, -1 closes it, 0 is an ordinary entry.
        /// </summary>
        public int MaskStep;
        /// <summary>
        /// While this equals the node's PlacementStamp, Placement, Bounds and IsUpright are kept.
        /// </summary>
        public int Stamp;
        public Matrix4x4 Placement;
        public Rect Bounds;
        public bool IsUpright;
        public int DrawnVersion;
        public float Alpha;

        /// <summary>
        /// Graphic cannot be null here: Collect adds an entry without one only for a pointer
        /// target. Mask steps are left out, or the closing step would take the pointer before the
        /// children.
        /// </summary>
        public readonly bool TakesPointer => MaskStep == 0 && (IsTarget || Graphic!.TakesPointer);
    }

    private struct Group
    {
        public CanvasGroup Source;
        public int Parent;
        /// <summary>
        /// The group's own alpha, kept for ContentChanged; Alpha also includes the groups above.
        /// </summary>
        public float DrawnAlpha;
        public float Alpha;
    }

    private struct Clip
    {
        public Transform Node;
        public int Parent;
        public int Stamp;
        /// <summary>
        /// The area's own box, renewed when it moves; Bounds is what the outer clips leave of it.
        /// </summary>
        public Rect Own;
        public Rect Bounds;
    }
}
