/*
 * Gives named access to the sprites of two atlases, and the colours that go with them. Each sprite
 * property hands an atlas and a sprite name to Find, which loads the atlas from its path under
 * Interface and looks the sprite up at every read. Nothing is kept in an instance field, so a
 * missing picture shows up only when its property is read, not when the object is made.
 */
namespace Quarn.Gallery;

/// <summary>The game's own interface shapes, as the content builder has drawn them.</summary>
internal sealed class InterfaceArt
{
    public static readonly Color32 Paper = Hex(0xF7F4FF);
    public static readonly Color32 Violet = Hex(0x8273C8);
    public static readonly Color32 DeepViolet = Hex(0x5A4AA8);
    public static readonly Color32 Lilac = Hex(0xCFC5EC);
    public static readonly Color32 Blue = Hex(0x2450D8);
    public static readonly Color32 Sky = Hex(0xBFD0FF);
    public static readonly Color32 Gold = Hex(0xFFC93C);
    public static readonly Color32 Lime = Hex(0xC8E01E);

    public Sprite Sheet => Find("Shapes", "Window");

    public Sprite Card => Find("Shapes", "Sign");

    public Sprite Button => Find("Shapes", "FreeButton");

    public Sprite MainButton => Find("Shapes", "MainButton");

    public Sprite PressedButton => Find("Shapes", "FreeButtonPressed");

    public Sprite PressedMainButton => Find("Shapes", "MainButtonPressed");

    public Sprite DisabledButton => Find("Shapes", "FreeButtonDisabled");

    /// <summary>With one contour line, as on a window's paper.</summary>
    public Sprite SmallButton => Find("Shapes", "WindowButton");

    public Sprite PressedSmallButton => Find("Shapes", "WindowButtonPressed");

    public Sprite DisabledSmallButton => Find("Shapes", "WindowButtonDisabled");

    public Sprite SwitchOff => Find("Shapes", "SwitchOff");

    public Sprite SwitchOn => Find("Shapes", "SwitchOn");

    public Sprite Ring => Find("Shapes", "Stick");

    public Sprite Knob => Find("Shapes", "Knob");

    /// <summary>A white bar, to be tinted.</summary>
    public Sprite Bar => Find("Shapes", "Bar");

    /// <summary>A white disc, to be tinted.</summary>
    public Sprite Disc => Find("Shapes", "Disc");

    public Sprite EmptyPlates => Find("Gallery", "EmptyPlates");

    public Sprite Plates => Find("Gallery", "Plates");

    public Sprite Moss => Find("Gallery", "moss");

    public Sprite Ember => Find("Gallery", "ember");

    public Sprite Coin => Find("Gallery", "coin");

    public Sprite Base => Find("Gallery", "base");

    public Sprite Arrow => Find("Gallery", "chevron");

    /// <summary>
    /// Splits a number into red, green and blue, from the high byte to the low one: 0x2450D8 gives
    /// 36, 80 and 216. No alpha is passed.
    /// </summary>
    private static Color32 Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    /// <summary>
    /// A null atlas and a null sprite end in the same exception, so a caller gets either a sprite
    /// or a throw and needs no null check.
    /// </summary>
    private static Sprite Find(string atlas, string name) =>
        Resources.Load<SpriteAtlas>($"Interface/{atlas}")?.Find(name) ?? throw new InvalidOperationException($"The atlas \"{atlas}\" has no \"{name}\".");
}
