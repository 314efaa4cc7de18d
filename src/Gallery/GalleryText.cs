/*
 * Fills two sheets with samples for judging the text renderer by eye. Build first registers two
 * sprites under the names that the markup uses, then ShowSizes fills one sheet and ShowMarkup the
 * other, each from top to bottom. Write adds a line of its own, while Place puts a label on the
 * current line and leaves it to the caller to Skip down, which lets several labels stand side by
 * side.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>Shows text rendering: sizes, weights, alphabets, markup, outline, gradient and wrapping.</summary>
public sealed class GalleryText : GalleryScene
{
    private const string Pangrams = "Sphinx of black quartz, judge my vow. Съешь же ещё этих мягких булок";
    /// <summary>
    /// The angle brackets here are plain text that merely looks like markup, so this shows whether
    /// the parser leaves unknown tags alone.
    /// </summary>
    private const string Stack = """
        KeyNotFoundException: no row <12> in List`1<T>
           at Quarn.Tables.Map`2<TKey, TValue>.<Find>b__0(TKey key)
           at Quarn.Shop.<>c.<Open>b__4_1(Row<T> row)
        """;

    protected override void Build()
    {
        AddGround();
        var art = new InterfaceArt();
        // Has to come before ShowMarkup, whose sprite tags look for these names.
        AddToTexts("coin", art.Coin);
        AddToTexts("moss", art.Moss);
        var (first, second) = Sheet.AddPair(art);
        ShowSizes(first);
        ShowMarkup(second);
    }

    private static void ShowSizes(Sheet sheet)
    {
        foreach (int size in new[] { 12, 16, 20, 24 })
            sheet.Write($"{size}  {Pangrams}", size);
        sheet.Write("32  Sphinx of black quartz. Съешь ещё этих булок", 32);
        sheet.Write("38  Text and numbers, текст и числа", 38);
        sheet.Write("48  Button, Кнопка", 48);
        sheet.Write("64  0123456789", 64, "Black");
        sheet.Write("96  Heading Эй", 96, "Black");
        sheet.Skip(12);
        string[] weights = ["Thin", "Light", "Regular", "Medium", "SemiBold", "Bold", "ExtraBold", "Black"];
        // Takes two weights per row, so the list must have an even length. Eight names make four
        // rows, each closed by its Skip.
        for (int i = 0; i < weights.Length; i += 2)
        {
            sheet.Place($"{weights[i]} Вес 17", 40, weights[i], 0, sheet.Width / 2);
            sheet.Place($"{weights[i + 1]} Вес 17", 40, weights[i + 1], sheet.Width / 2, sheet.Width / 2);
            sheet.Skip(48);
        }

        sheet.Skip(8);
        sheet.Write("★ ☆ ☑ □ № € ₽ « » „ “ — … × ± • ¿ ß ğ ї ґ", 38);
    }

    private static void ShowMarkup(Sheet sheet)
    {
        // The colours are nested: after green closes, the text has to go back to the outer red and
        // not to the default.
        sheet.Write("Plain, <b>bold</b>, <color=#D9264F>red, <color=#0FA37F>green</color>, red</color>, <size=56>large</size> and <size=24>small</size>", 36);
        sheet.Write("Price <sprite=\"coin\" index=0> <b>1 280</b>  or <sprite=\"moss\" index=0> 17, <color=#8273C8><sprite=\"moss\" index=0 tint=1> 17</color>", 48);
        sheet.Skip(12);

        float third = sheet.Width / 3;
        sheet.Place("+10", 110, "Black", 0, third, label => Outlined(label, 0.12f));
        sheet.Place("Урон", 110, "Black", third * 0.8f, third, label =>
        {
            label.Color = Color.White;
            label.Gradient = new CornerColors(InterfaceArt.Gold, InterfaceArt.Gold, Palette.Ember.Edge, Palette.Ember.Edge);
        });
        sheet.Place("Fade", 110, "Black", third * 2, third, label =>
        {
            Outlined(label, 0.06f);
            // The two clear corners keep white's colour and change only its opacity, so the
            // letters fade without turning dark.
            label.Gradient = new CornerColors(Color.White, Color.White, Color.White with { A = 0 }, Color.White with { A = 0 });
        });
        sheet.Skip(140);

        // These three labels share one line and its full width, and only their alignment keeps
        // them apart.
        sheet.Place("left, слева", 32, "Medium", 0, sheet.Width);
        sheet.Place("center, в центре", 32, "Medium", 0, sheet.Width, label => label.Alignment = Alignment.Upper);
        sheet.Place("right, справа", 32, "Medium", 0, sheet.Width, label => label.Alignment = Alignment.UpperRight);
        sheet.Skip(56);

        // The last word has neither space nor hyphen, so it can only be broken inside.
        sheet.Write("Long texts break at spaces and after hyphens: a well-known rule. Длинные тексты переносятся по словам, а слишком длинные слова — где придётся: "
            + "Donaudampfschifffahrtselektrizitätenhauptbetriebswerkbauunterbeamtengesellschaft.", 32, more: label => label.Wraps = true);
        sheet.Skip(20);
        sheet.Write(Stack, 24);
        sheet.Skip(12);

        float left = 0;
        foreach (float scale in new[] { 0.5f, 1, 2 })
        {
            var label = sheet.Place($"scaled {scale}", 48, "Medium", left, 10);
            label.Transform.LocalScale = new Vector3(scale);
            // PreferredWidth does not include the scale, so it is multiplied in here. A label 200
            // wide at scale 0.5 moves the next one by 124, gap included.
            left += label.PreferredWidth * scale + 24;
        }

        sheet.Place("turned", 48, "Medium", left + 20, 10).Transform.LocalEulerAngles = new Vector3(0, 0, -20);
    }

    private static void Outlined(Label label, float width)
    {
        label.Color = new Color32(0xFF, 0xF3, 0xC4);
        label.SceneObject.AddComponent<Outline>(outline => (outline.Color, outline.Width) = (Palette.Ink, width));
    }

    private static void AddToTexts(string name, Sprite sprite)
    {
        var (width, height) = (sprite.Rect.Width, sprite.Rect.Height);
        var asset = new SpriteAsset { Name = name, Sheet = sprite.Texture };
        // The asset holds this single glyph, which is why the markup asks for index 0. Its
        // rectangle is the sprite's own, so a texture shared with other sprites shows just this
        // part.
        asset.Glyphs.Add(new SpriteGlyph(sprite, width, height, 0, height * 0.83f, width, sprite.Rect, 1));
        SpriteAssets.Add(asset);
    }
}
