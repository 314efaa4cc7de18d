using System.Buffers;
using System.Runtime.InteropServices;
using System.Text;

namespace Quarn.Engine;

/// <summary>A character, a sprite or the end of a line, with its place in the line.</summary>
/// <param name="Sprite">Number in the layout's list of sprites, or -1.</param>
/// <param name="Size">Font size.</param>
/// <param name="Color">That of a colour tag around it; null takes the label's.</param>
/// <param name="CanBreakAfter">A line may end behind it.</param>
internal record struct TextItem(Glyph? Glyph, int Sprite, float Size, float Advance, Color32? Color, bool IsSpace = false, bool CanBreakAfter = false)
{
    /// <summary>From the start of the line.</summary>
    public float X;

    public readonly bool EndsLine => Glyph is null && Sprite < 0;
}

/// <param name="Shape">Measures are already those of the text.</param>
/// <param name="IsTinted">Takes the text's colour, otherwise only its alpha.</param>
internal readonly record struct TextSprite(SpriteAsset Asset, SpriteGlyph Shape, bool IsTinted);

/// <param name="Width">Without the spaces at its end.</param>
/// <param name="BaseLine">Downwards from the upper edge of the text.</param>
internal readonly record struct TextLine(int First, int Count, float Width, float BaseLine);

/// <summary>Reads the markup of a text and places its characters in lines, from left to right, without shaping. Makes no pictures.</summary>
internal sealed class TextLayout
{
    private const int SpacesForTab = 4;

    private readonly List<TextItem> items = [];
    private readonly List<TextSprite> sprites = [];
    private readonly List<TextLine> lines = [];
    private readonly List<Color32> colors = [];
    private readonly List<float> sizes = [];

    private FontFace face = FontFace.Medium;
    private float fontSize;
    private float wrapWidth = -1;

    public ReadOnlySpan<TextItem> Items => CollectionsMarshal.AsSpan(items);

    public ReadOnlySpan<TextSprite> Sprites => CollectionsMarshal.AsSpan(sprites);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>Of the widest line.</summary>
    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>Whether the text has sprite tags, so that its look depends on what <see cref="SpriteAssets"/> holds.</summary>
    public bool HasSprites { get; private set; }

    /// <summary>Parses a text and its markup. Call <see cref="Break"/> next.</summary>
    public void Read(ReadOnlySpan<char> text, FontFace face, float fontSize)
    {
        (this.face, this.fontSize, wrapWidth, HasSprites) = (face, fontSize, -1, false);
        items.Clear();
        sprites.Clear();
        colors.Clear();
        sizes.Clear();
        int boldDepth = 0;
        bool followsWord = false;
        while (!text.IsEmpty)
        {
            if (text[0] == '<' && TextTag.TryRead(text, out var tag))
            {
                Apply(tag, ref boldDepth);
                text = text[tag.Length..];
                continue;
            }

            // A lone surrogate becomes the replacement character.
            if (Rune.DecodeFromUtf16(text, out var character, out int length) != OperationStatus.Done)
                character = Rune.ReplacementChar;
            text = text[length..];
            Add(character.Value, boldDepth > 0 ? face.Emphasis : face, followsWord);
            followsWord = Rune.IsLetterOrDigit(character);
        }
    }

    /// <summary>Forms the lines: they end at spaces, after hyphens, and anywhere in words that are too long.</summary>
    /// <param name="width">Infinite for lines that only end where the text says so.</param>
    public void Break(float width)
    {
        if (wrapWidth == width)
            return;
        wrapWidth = width;
        lines.Clear();
        Width = Height = 0;
        if (items.Count == 0)
            return;

        // Preferred widths come back as wrapping widths; rounding must not break such a line.
        width += width * 1e-5f;
        var all = CollectionsMarshal.AsSpan(items);
        int first = 0;
        int lastBreak = -1;
        float x = 0;
        for (int i = 0; i < all.Length; i++)
        {
            ref var item = ref all[i];
            if (item.EndsLine)
            {
                AddLine(first, i - first);
                (first, lastBreak, x) = (i + 1, -1, 0);
                continue;
            }

            if (x + item.Advance > width && !item.IsSpace && i > first)
            {
                int next = lastBreak >= first ? lastBreak + 1 : i;
                AddLine(first, next - first);
                (first, lastBreak, x) = (next, -1, 0);
                i = next - 1;
                continue;
            }

            item.X = x;
            x += item.Advance;
            if (item.CanBreakAfter)
                lastBreak = i;
        }

        AddLine(first, all.Length - first);
    }

    private void AddLine(int first, int count)
    {
        var line = Items.Slice(first, count);
        float size = line.IsEmpty ? fontSize : 0;
        foreach (ref readonly var item in line)
            size = MathF.Max(size, item.Size);
        while (!line.IsEmpty && line[^1].IsSpace)
            line = line[..^1];
        float width = line.IsEmpty ? 0 : line[^1].X + line[^1].Advance;
        lines.Add(new TextLine(first, count, width, Height + size * face.Ascent));
        Width = MathF.Max(Width, width);
        Height += size * (face.Ascent + face.Descent);
    }

    private void Apply(in TextTag tag, ref int boldDepth)
    {
        switch (tag.Kind)
        {
            case TextTagKind.Bold:
                boldDepth = Math.Max(0, boldDepth + (tag.IsEnd ? -1 : 1));
                break;
            case TextTagKind.Color:
                Change(colors, tag.Color, tag.IsEnd);
                break;
            case TextTagKind.Size:
                Change(sizes, tag.Size, tag.IsEnd);
                break;
            case TextTagKind.Sprite:
                AddSprite(tag);
                break;
        }
    }

    private static void Change<T>(List<T> open, T value, bool isEnd)
    {
        if (!isEnd)
            open.Add(value);
        else if (open.Count > 0)
            open.RemoveAt(open.Count - 1);
    }

    private void Add(int character, FontFace itemFace, bool followsWord)
    {
        float size = sizes.Count > 0 ? sizes[^1] : fontSize;
        Color32? color = colors.Count > 0 ? colors[^1] : null;
        if (character == '\r')
            return;
        if (character == '\n')
        {
            items.Add(new TextItem(null, -1, size, 0, color));
            return;
        }

        bool isSpace = character is ' ' or '\t';
        var glyph = itemFace.Find(isSpace ? ' ' : character);
        float advance = glyph.Advance * size * (character == '\t' ? SpacesForTab : 1);

        // A hyphen that begins a word is a minus sign.
        items.Add(new TextItem(glyph, -1, size, advance, color, isSpace, isSpace || character is '-' or '\u2010' && followsWord));
    }

    private void AddSprite(in TextTag tag)
    {
        HasSprites = true;
        if (SpriteAssets.Find(tag.SpriteName) is not { } asset || tag.SpriteIndex >= asset.Glyphs.Count)
            return;
        var sprite = asset.Glyphs[tag.SpriteIndex];
        float size = sizes.Count > 0 ? sizes[^1] : fontSize;
        float scale = sprite.Height > 0 ? face.Ascent * size * sprite.Scale / sprite.Height : 0;
        sprites.Add(new TextSprite(asset, sprite with
        {
            Width = sprite.Width * scale,
            Height = sprite.Height * scale,
            BearingX = sprite.BearingX * scale,
            BearingY = sprite.BearingY * scale,
            Advance = sprite.Advance * scale,
        }, tag.IsTinted));
        items.Add(new TextItem(null, sprites.Count - 1, size, sprite.Advance * scale, colors.Count > 0 ? colors[^1] : null));
    }
}
