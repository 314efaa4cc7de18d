namespace Quarn.ContentBuilder.Shapes;

/// <summary>The colours of the game's world.</summary>
internal static class Palette
{
    public static readonly Color32 Ground = Hex(0xE4DEF2);
    public static readonly Color32 ContourLine = Hex(0xD0C6EA);
    public static readonly Color32 GroundEdge = Hex(0xA79BDA);
    public static readonly Color32 Deep = Hex(0x1B1436);
    public static readonly Color32 Ink = Hex(0x241A45);
    public static readonly Color32 Rim = Hex(0xFFF3C4);
    public static readonly Color32 FullPlate = Hex(0xFF8A3D);
    public static readonly Color32 Shadow = Hex(0xCEC5ED);

    public static readonly PlateColors Moss = new(Hex(0xC9F0E0), Hex(0x0FA37F));
    public static readonly PlateColors Ember = new(Hex(0xFFD3DC), Hex(0xD9264F));
    public static readonly PlateColors Keystone = new(Hex(0xEDC6FF), Hex(0xA62BD9));
    public static readonly PlateColors Own = new(Hex(0xFFFFFF), Hex(0x2450D8));
    public static readonly PlateColors OwnAbove = new(Hex(0xBFD0FF), Hex(0x2450D8));
    public static readonly PlateColors Enemy = new(Hex(0x33245C), Hex(0xC8E01E));
    public static readonly PlateColors Foot = new(Ink, Ink);

    /// <summary>The colours of enemy projectiles.</summary>
    public static readonly PlateColors Acid = new(Enemy.Edge, Enemy.Edge);

    /// <summary>The colours of the player's projectiles: dark enough to be seen over the buildings' white tops.</summary>
    public static readonly PlateColors Cobalt = new(Hex(0x3D6BFF), Hex(0x16309C));

    /// <summary>The land around a level, downwards.</summary>
    public static readonly PlateColors[] Land =
    [
        new(Hex(0xB3A8DF), Hex(0x8F80D0)), new(Hex(0x8273C8), Hex(0x6A59B6)), new(Hex(0x5A4AA8), Hex(0x483894)),
        new(Hex(0x3D3180), Hex(0x2F2469)), new(Hex(0x2A2158), Hex(0x201848)),
    ];

    /// <summary>The bands inside the pit, downwards.</summary>
    public static readonly Color32[] Pit =
        [Hex(0xFFC93C), Hex(0xFF8A3D), Hex(0xF0503C), Hex(0xB5285F), Hex(0x6A1D6B), Hex(0x3B1A5A), Hex(0x1B1436)];

    private static readonly Dictionary<string, PlateColors> ByName = new()
    {
        ["moss"] = Moss,
        ["ember"] = Ember,
        ["own"] = Own,
        ["enemy"] = Enemy,
        ["cobalt"] = Cobalt,
        ["acid"] = Acid,
        ["rim"] = new(Rim, Pit[0]),
        ["pit 1"] = new(Pit[0], Pit[1]),
        ["pit 2"] = new(Pit[1], Pit[2]),
        ["pit 3"] = new(Pit[2], Pit[3]),
        ["pit 4"] = new(Pit[3], Pit[4]),
    };

    public static IEnumerable<string> Names => ByName.Keys;

    /// <summary>The colours that a description names, or null for an unknown name.</summary>
    public static PlateColors? Find(string name) => ByName.TryGetValue(name, out var look) ? look : null;

    private static Color32 Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);
}

/// <summary>A plate has one colour for its top and one for its cut edge.</summary>
internal readonly record struct PlateColors(Color32 Top, Color32 Edge);
