using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

internal enum GuiGroupKind { Column, Row, Scroll, Id }

/// <summary>Places controls in rows and columns, in pixels from the upper left corner, y downwards.</summary>
internal sealed class GuiLayout
{
    private readonly List<Group> open = [];
    private readonly Dictionary<int, Group> lastPass = [];

    public int Depth => open.Count;

    /// <summary>The clip rectangle of the current group; nothing outside can be seen or pressed.</summary>
    public Rect Clip => Top.Clip;

    /// <summary>The space that the current group has left, from its next control on.</summary>
    public Vector2 Room => Vector2.Max(default, new Vector2(Place.Bounds.Right, Place.Bounds.Top) - Place.Pen);

    /// <summary>Where the next control goes.</summary>
    public Vector2 Pen => Place.Pen;

    /// <summary>The origin of the positions that the caller gives.</summary>
    public Vector2 Origin => Place.Start;

    /// <summary>The name given to the innermost <see cref="OpenId"/>, if one is open.</summary>
    public object? IdName => open.FindLast(static group => group.Kind == GuiGroupKind.Id).Name;

    private ref Group Top => ref CollectionsMarshal.AsSpan(open)[^1];

    private ref Group Place => ref CollectionsMarshal.AsSpan(open)[Top.Place];

    /// <summary>The id of the next control. It is the same in the next pass, as long as the controls before it in its group stay.</summary>
    public int NextId() => HashCode.Combine(Top.Id, Top.Children++);

    public int IdOf(object name) => HashCode.Combine(Top.Id, name);

    /// <summary>Opens a column with a place of its own on the screen.</summary>
    public void OpenArea(int id, Rect bounds, Rect clip) =>
        open.Add(new Group(GuiGroupKind.Column, id, open.Count, bounds, clip) { Pen = new Vector2(bounds.X, bounds.Y), IsFree = true });

    public void OpenRow(float width)
    {
        int id = NextId();
        var room = Room;
        open.Add(new Group(GuiGroupKind.Row, id, open.Count, new Rect(Pen.X, Pen.Y, width > 0 ? width : room.X, room.Y), Clip) { Pen = Pen });
    }

    public void Wrap(float width, float indent)
    {
        ref var group = ref Place;
        float lineStart = group.Start.X + indent;
        if (group.Kind == GuiGroupKind.Row && width > Room.X && group.Pen.X > lineStart)
            group.Pen = new Vector2(lineStart, group.Start.Y + group.Content.Y + Gui.Gap);
    }

    /// <summary>Opens a scrolling column.</summary>
    /// <param name="position">The scroll offset.</param>
    public void OpenScroll(int id, Rect view, Vector2 position) => open.Add(new Group(GuiGroupKind.Scroll, id, open.Count, view, Common(Clip, view))
    {
        Pen = new Vector2(view.X, view.Y) - position,
        Position = position,
    });

    /// <summary>Opens an id scope: it changes the ids of the controls inside, and not their layout.</summary>
    public void OpenId(object name) => open.Add(new Group(GuiGroupKind.Id, IdOf(name), Top.Place, default, Clip) { Name = name });

    /// <summary>The content size of the group with this id when it was last drawn.</summary>
    public Vector2 LastContent(int id) => lastPass.TryGetValue(id, out var group) ? group.Content : default;

    public void Close()
    {
        var group = Top;
        open.RemoveAt(open.Count - 1);
        if (group.Kind == GuiGroupKind.Id)
            return;
        if (group.Kind == GuiGroupKind.Scroll || group.FlexibleSpaces > 0)
            lastPass[group.Id] = group;
        if (group.IsFree)
            return;
        if (group.Kind == GuiGroupKind.Scroll)
            Add(group.Bounds.Size);
        else if (group.Content != default)
            Add(group.Content);
    }

    public Rect Add(Vector2 size)
    {
        ref var group = ref Place;
        var start = group.Pen;
        group.Content = Vector2.Max(group.Content, start + size - group.Start);
        if (group.Kind == GuiGroupKind.Row)
            group.Pen.X += size.X + Gui.Gap;
        else
            group.Pen.Y += size.Y + Gui.Gap;
        return new Rect(start.X, start.Y, size.X, size.Y);
    }

    public void Space(float pixels)
    {
        ref var group = ref Place;
        if (group.Kind == GuiGroupKind.Row)
            group.Pen.X += pixels;
        else
            group.Pen.Y += pixels;
    }

    /// <summary>Takes a share of what the group left free in the last pass: what follows in this one is not known yet.</summary>
    public void FlexibleSpace()
    {
        ref var group = ref Place;
        group.FlexibleSpaces++;
        if (!lastPass.TryGetValue(group.Id, out var last) || last.FlexibleSpaces == 0)
            return;
        float free = group.Kind == GuiGroupKind.Row
            ? group.Bounds.Width - last.Content.X + last.Flexible
            : group.Bounds.Height - last.Content.Y + last.Flexible;
        float share = MathF.Max(0, free / last.FlexibleSpaces);
        group.Flexible += share;
        Space(share);
    }

    public static Rect Common(Rect a, Rect b)
    {
        float left = MathF.Max(a.X, b.X), upper = MathF.Max(a.Y, b.Y);
        return new Rect(left, upper, MathF.Max(0, MathF.Min(a.Right, b.Right) - left), MathF.Max(0, MathF.Min(a.Top, b.Top) - upper));
    }

    /// <param name="Place">Index of the group that places the controls: itself, or for an Id the one around it.</param>
    private record struct Group(GuiGroupKind Kind, int Id, int Place, Rect Bounds, Rect Clip)
    {
        public int Children, FlexibleSpaces;
        public Vector2 Pen, Content, Position;
        public object? Name;

        /// <summary>The sum of the flexible spaces.</summary>
        public float Flexible;

        /// <summary>Takes no room in the group around it.</summary>
        public bool IsFree;

        public readonly Vector2 Start => new Vector2(Bounds.X, Bounds.Y) - Position;
    }
}
