/*
 * Places, hit-tests and draws each control within a single call. The pass carries the shared
 * state: Layout gives places, clips and ids, Pointer tells what is pressed or held, and Fields
 * edits text. Both forms of Button end in Press, and automatic sizes come from Size. Area and
 * Scroll open a scope in the layout and then apply its clip, so that the controls drawn after them
 * are cut to it.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>The controls of the developer GUI, drawn into the current pass.</summary>
internal static class GuiControls
{
    /// <summary>How far the background of an area reaches beyond it.</summary>
    private const float Margin = 8;

    private const float SmallestField = 60;
    private const float CaretRoom = 8;
    private const float UsualBar = 12;
    private const float PixelsPerNotch = 60;

    public static void Area(GuiPass pass, Rect place)
    {
        var origin = pass.Layout.Origin;
        var bounds = new Rect(origin.X + place.X, origin.Y + place.Y, place.Width, place.Height);
        // Limited to the enclosing clip, so that a nested area cannot take the pointer where it is
        // hidden.
        var clip = GuiLayout.Common(pass.Layout.Clip, bounds);
        pass.AreaOpened();
        pass.Pointer.Cover(clip);
        // Drawn before ApplyClip, as the new clip ends at the bounds and would cut the margin off.
        // An area of 100 by 50 gets a background of 116 by 66.
        GuiText.Fill(pass.Drawing, new Rect(bounds.X - Margin, bounds.Y - Margin, bounds.Width + 2 * Margin, bounds.Height + 2 * Margin), Gui.AreaColor);
        pass.Layout.OpenArea(pass.Layout.NextId(), bounds, clip);
        pass.ApplyClip();
    }

    public static void Scroll(GuiPass pass, ref Vector2 position)
    {
        var layout = pass.Layout;
        int id = layout.NextId();
        // The present content is drawn only after this call, so the bars and limits rest on the
        // size last recorded for this id.
        var content = layout.LastContent(id);
        var room = layout.Room;
        float bar = Gui.ScrollbarStyle.FixedWidth > 0 ? Gui.ScrollbarStyle.FixedWidth : UsualBar;

        // A bar takes room, which may call for the other one.
        bool isWide = content.X > room.X;
        bool isHigh = content.Y > room.Y - (isWide ? bar : 0);
        // Asked again once the upright bar is decided. Content of 95 by 120 in a room of 100 by
        // 100 needs that bar, which with 12 pixels leaves a width of 88 and so calls for the other
        // bar too.
        isWide = content.X > room.X - (isHigh ? bar : 0);
        var view = new Rect(layout.Pen.X, layout.Pen.Y, MathF.Max(0, room.X - (isHigh ? bar : 0)), MathF.Max(0, room.Y - (isWide ? bar : 0)));
        if (GuiLayout.Common(layout.Clip, view).Contains(pass.Pointer.Position))
            position.Y -= Input.Device.Wheel * PixelsPerNotch;
        // Each bar derives its own id from that of the view, so that holding one does not hold the
        // other.
        if (isHigh)
            position.Y = Bar(pass, HashCode.Combine(id, 'y'), new Rect(view.Right, view.Y, bar, view.Height), position.Y, content.Y, isUpright: true);
        if (isWide)
            position.X = Bar(pass, HashCode.Combine(id, 'x'), new Rect(view.X, view.Top, view.Width, bar), position.X, content.X, isUpright: false);
        // Also undoes a wheel step too far. Where the content is smaller than the view, the inner
        // Max keeps the upper limit at 0 instead of below the lower one.
        position = Vector2.Clamp(position, default, Vector2.Max(default, content - view.Size));
        layout.OpenScroll(id, view, position);
        pass.ApplyClip();
    }

    public static bool Button(GuiPass pass, string caption, GuiStyle style, float width)
    {
        var text = GuiText.Read(caption, style);
        return Press(pass, pass.Layout.Add(Size(text, style, width)), caption, text, style);
    }

    public static bool Button(GuiPass pass, Rect place, string caption, GuiStyle style)
    {
        var origin = pass.Layout.Origin;
        return Press(pass, new Rect(origin.X + place.X, origin.Y + place.Y, place.Width, place.Height), caption, GuiText.Read(caption, style), style);
    }

    public static void Label(GuiPass pass, string caption, GuiStyle style, float width)
    {
        var text = GuiText.Read(caption, style);
        var place = pass.Layout.Add(Size(text, style, width));
        Write(pass, text, place, style, style.Background);
    }

    public static string TextArea(GuiPass pass, string text, GuiStyle style, float width)
    {
        var natural = GuiText.Read(text, style);
        var size = Size(natural, style, width);
        // An automatic width adds room for the caret. An empty text with 8 pixels of padding on
        // each side comes to 24, so it gets the smallest width, 60. A width set by the caller or
        // the style stays as it is.
        if (width <= 0 && style.FixedWidth <= 0)
            size.X = MathF.Max(SmallestField, size.X + CaretRoom);

        // Grows with its lines, whatever height the style gives to one.
        bool isOneLine = natural.Lines.Length < 2;
        if (!isOneLine)
            size.Y = MathF.Max(size.Y, natural.Height + style.Padding.Y + style.Padding.W);
        var place = pass.Layout.Add(size);
        GuiIndex.Add(pass.Layout, null, place);
        pass.Pointer.Cover(GuiLayout.Common(pass.Layout.Clip, place));
        int id = pass.Layout.NextId();
        GuiText.Fill(pass.Drawing, place, pass.Fields.IsEdited(id) ? style.PressedBackground : style.Background);
        return pass.Fields.Edit(id, text, place, style, isOneLine);
    }

    private static bool Press(GuiPass pass, Rect place, string caption, TextLayout text, GuiStyle style)
    {
        GuiIndex.Add(pass.Layout, caption, place);
        // Only the part inside the clip can be pressed, so a button scrolled half out of view does
        // not react where it is hidden.
        var visible = GuiLayout.Common(pass.Layout.Clip, place);
        pass.Pointer.Cover(visible);
        // Comes before Write, because the background depends on whether the button is held in this
        // very call.
        bool wasPressed = pass.Pointer.Press(pass.Layout.NextId(), visible, out bool isHeld);
        Write(pass, text, place, style, isHeld ? style.PressedBackground : style.Background);
        return wasPressed;
    }

    /// <summary>Draws a scrollbar, and returns the new scroll position.</summary>
    private static float Bar(GuiPass pass, int id, Rect track, float position, float content, bool isUpright)
    {
        float length = isUpright ? track.Height : track.Width;
        // The thumb has the share of the track that the view has of the content: a track of 200
        // for content of 800 gives 50. It is never shorter than the bar is thick, unless the track
        // itself is.
        float thumb = MathF.Min(length, MathF.Max(length * length / content, MathF.Min(track.Width, track.Height)));
        float room = length - thumb;
        float hidden = content - length;
        pass.Pointer.Cover(GuiLayout.Common(pass.Layout.Clip, track));
        pass.Pointer.Press(id, track, out bool isHeld);
        if (isHeld && room > 0)
        {
            float pointer = isUpright ? pass.Pointer.Position.Y - track.Y : pass.Pointer.Position.X - track.X;
            // Centres the thumb under the pointer, as the inverse of the start computed below.
            // With a track of 200, a thumb of 50 and 600 hidden, a pointer at 100 gives (100 - 25)
            // / 150 * 600 = 300. The clamp that follows catches a pointer beyond the ends.
            position = (pointer - thumb / 2) / room * hidden;
        }

        position = Math.Clamp(position, 0, MathF.Max(0, hidden));
        float start = hidden > 0 ? position / hidden * room : 0;
        GuiText.Fill(pass.Drawing, track, Gui.ScrollbarStyle.Background);
        GuiText.Fill(pass.Drawing, isUpright ? track with { Y = track.Y + start, Height = thumb } : track with { X = track.X + start, Width = thumb },
            isHeld ? Gui.ScrollbarThumbStyle.PressedBackground : Gui.ScrollbarThumbStyle.Background);
        return position;
    }

    private static Vector2 Size(TextLayout text, GuiStyle style, float width)
    {
        // A text without height still gets one line of the style's font, so that an empty field
        // does not collapse to its padding.
        float lineHeight = text.Height > 0 ? text.Height : style.TextSize * (style.Face.Ascent + style.Face.Descent);
        return new Vector2(
            width > 0 ? width : style.FixedWidth > 0 ? style.FixedWidth : text.Width + style.Padding.X + style.Padding.Z,
            style.FixedHeight > 0 ? style.FixedHeight : lineHeight + style.Padding.Y + style.Padding.W);
    }

    private static void Write(GuiPass pass, TextLayout text, Rect place, GuiStyle style, Color background)
    {
        // Skips only the drawing of what is clipped away entirely. The callers have already placed
        // the control, so the layout does not depend on visibility.
        if (GuiLayout.Common(pass.Layout.Clip, place) is { Width: <= 0 } or { Height: <= 0 })
            return;
        GuiText.Fill(pass.Drawing, place, background);
        var padding = style.Padding;
        // X and Z are the left and right padding, W the upper and Y the lower one.
        var inside = new Rect(place.X + padding.X, place.Y + padding.W, place.Width - padding.X - padding.Z, place.Height - padding.Y - padding.W);

        // Too wide for a fixed width: padding gives way first, then the end is cut.
        if (text.Width > inside.Width)
            inside = inside with { X = place.X + MathF.Max(0, (place.Width - text.Width) / 2), Width = text.Width };
        // Cuts at the control's edge, not at its padding. In a width of 100, a text of 90 is
        // centred with 5 pixels on each side, and one of 120 starts at the left edge and loses its
        // last 20.
        pass.Drawing.PushClipRect(new Vector2(place.X, place.Y), new Vector2(place.Right, place.Top), true);
        GuiText.Draw(pass.Drawing, text, inside, style.Alignment, style.TextColor);
        pass.Drawing.PopClipRect();
    }
}
