using System.Text;

namespace Quarn.Engine;

/// <summary>A font asset: one file, and so one weight. The shipped ones are resources called "Fonts/Roboto-Medium" and so on.</summary>
public sealed class Font : EngineObject
{
    internal Font(FontFace face) => Face = face;

    internal FontFace Face { get; }

    /// <summary>Whether texts show the character itself, and not a box in its place.</summary>
    public static bool CanShow(Rune character) => FontFace.Medium.Has(character);

    /// <summary>Whether the character is in the glyph atlas in both weights, so that showing it costs nothing more.</summary>
    public static bool IsPrepared(Rune character) =>
        FontFace.Medium.Find(character.Value).Picture is not null && FontFace.Black.Find(character.Value).Picture is not null;

    /// <summary>The heaviest shipped weight, for tools that write templates while no host runs.</summary>
    public static Font CreateHeavy() => new(FontFace.Black) { FileName = "Fonts/Roboto-Black" + FontLoader.Extension };

    /// <summary>
    /// Renders the characters of these texts into the glyph atlas in the background, so that their first showing stalls no frame. Call it when a
    /// language was loaded.
    /// </summary>
    public static Task<int> Prepare(IReadOnlyCollection<string> texts) => Background.Run(() =>
    {
        var characters = new HashSet<int>();
        foreach (string text in texts)
        {
            foreach (var character in text.EnumerateRunes())
                characters.Add(character.Value);
        }

        foreach (int character in characters)
        {
            GlyphAtlas.Draw(FontFace.Medium.Find(character));
            GlyphAtlas.Draw(FontFace.Black.Find(character));
        }

        return characters.Count;
    });
}

internal sealed class FontLoader : IAssetLoader
{
    public const string Extension = ".ttf";

    public Type AssetType => typeof(Font);

    public object Prepare(Stream file, string name)
    {
        byte[] content = new byte[file.Length - file.Position];
        file.ReadExactly(content);
        return FontFace.Load(content);
    }

    public EngineObject Finish(object prepared) => new Font((FontFace)prepared);
}
