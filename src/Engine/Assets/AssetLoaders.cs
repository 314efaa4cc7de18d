/*
 * Picks the loader for a file by its extension. Prepare parses the stream, Finish makes the engine
 * object from the result, and for data assets and templates Link then resolves the references. A
 * LinkedFile carries the parsed content through these steps, so Finish and Link must get the very
 * object that Prepare returned. The table is static state, which ResetStatics empties and refills.
 */
namespace Quarn.Engine;

/// <summary>The asset loaders by file extension. A file without a loader of its own is loaded as text.</summary>
internal static class AssetLoaders
{
    public const string DataAssetExtension = ".asset";
    public const string TemplateExtension = ".template";
    public const string SceneExtension = ".scene";

    private static readonly TextLoader Text = new();
    private static readonly Dictionary<string, IAssetLoader> ByExtension = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// Field initialisers run before this body, so the table exists when it is filled.
    /// </summary>
    static AssetLoaders() => ResetStatics();

    public static void Add(string extension, IAssetLoader loader)
    {
        // Needs a dot and at least one more character: ".png" passes, while "png", "." and null
        // throw.
        if (extension is not ['.', _, ..])
            throw new ArgumentException($"'{extension}' is no extension; it begins with a dot.", nameof(extension));
        // Replaces an earlier loader for the same extension, even a built-in one, until the next
        // reset.
        ByExtension[extension] = loader;
    }

    /// <summary>
    /// Only the last extension counts, in any case: "a.b.PNG" finds the loader for ".png".
    /// </summary>
    public static IAssetLoader For(string fileName) => ByExtension.GetValueOrDefault(Path.GetExtension(fileName), Text);

    [ResetsStatics]
    internal static void ResetStatics()
    {
        ByExtension.Clear();
        Add(DataAssetExtension, new DataAssetLoader());
        Add(TemplateExtension, new TemplateLoader());
        Add(FontLoader.Extension, new FontLoader());
        Add(".png", new TextureLoader());
        foreach (string sound in (string[])[WavFile.Extension, ".ogg", ".mp3"])
            Add(sound, new AudioClip.Loader());
        Add(MeshFile.Extension, new MeshFile.Loader());
        Add(NavMeshFile.Extension, new NavMeshFile.Loader());
        Add(TreeAsset.Extension, new TreeAsset.Loader());
        Add(ControllerFile.Extension, new ControllerFile.Loader());
        Add(MaterialFile.Extension, new MaterialFile.Loader());
        Add(SpriteFile.SpriteExtension, new SpriteFile.SpriteLoader());
        Add(SpriteFile.AtlasExtension, new SpriteFile.AtlasLoader());
    }

    private sealed class TextLoader : IAssetLoader
    {
        public Type AssetType => typeof(TextAsset);

        public object Prepare(Stream file, string name)
        {
            // Takes what is left from the current position, so the stream has to know its length.
            byte[] content = new byte[file.Length - file.Position];
            file.ReadExactly(content);
            return content;
        }

        public EngineObject Finish(object prepared) => new TextAsset((byte[])prepared);
    }

    private sealed class DataAssetLoader : ILinkedAssetLoader
    {
        public Type AssetType => typeof(DataAsset);

        public object Prepare(Stream file, string name) => new LinkedFile<DataAssetFile>(file, name, DataAssetFile.Parse);

        public EngineObject? Finish(object prepared) => ((LinkedFile<DataAssetFile>)prepared).Content.Build();

        public void Link(object prepared, EngineObject asset, AssetFinder assets) =>
            ((LinkedFile<DataAssetFile>)prepared).With(assets).Fill((DataAsset)asset);
    }

    private sealed class TemplateLoader : ILinkedAssetLoader
    {
        public Type AssetType => typeof(SceneObject);

        public object Prepare(Stream file, string name) => new LinkedFile<ObjectFile>(file, name, ObjectFile.Parse);

        public EngineObject? Finish(object prepared)
        {
            var roots = ((LinkedFile<ObjectFile>)prepared).Content.Build();
            // With 0 or 2 roots this throws; BundledAsset.Finish catches it, logs a warning and
            // does not try the file again.
            return roots.Count == 1 ? roots[0] : throw new InvalidDataException($"A template has one root, not {roots.Count}.");
        }

        /// <summary>
        /// Fill gets no asset, because it works on the same ObjectFile whose Build made the
        /// objects.
        /// </summary>
        public void Link(object prepared, EngineObject asset, AssetFinder assets) => ((LinkedFile<ObjectFile>)prepared).With(assets).Fill();
    }

    /// <summary>A file that is parsed in the background, where assets may not be looked up yet. Its references are resolved later.</summary>
    private sealed class LinkedFile<T>
    {
        private AssetFinder? assets;

        public LinkedFile(Stream file, string name, Func<string, string, AssetFinder, T> parse)
        {
            using var reader = new StreamReader(file);
            // The lambda reads the field when it is called, not when it is created. The parser may
            // therefore keep it, but calling it before With fails on null.
            Content = parse(reader.ReadToEnd(), name, (wanted, type) => assets!(wanted, type));
        }

        public T Content { get; }

        /// <summary>
        /// Has to come before anything that looks up a reference.
        /// </summary>
        public T With(AssetFinder finder)
        {
            assets = finder;
            return Content;
        }
    }
}
