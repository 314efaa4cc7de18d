/*
 * Packs the files below the "resources" and "scenes" source folders into one bundle in the content
 * folder. Both folder paths are read from metadata entries in the assembly, so a run takes no
 * arguments. A missing kind folder counts as empty.
 */
using System.Reflection;

namespace Quarn.ContentBuilder;

/// <summary>Packs what the game cannot start without. Paths inside are those below the source folder of each kind.</summary>
internal static class Build
{
    public static string SourceFolder => Folder("ContentSourceFolder");

    public static int Run()
    {
        string sources = SourceFolder;
        string output = Folder("ContentFolder");
        Directory.CreateDirectory(output);

        using var resources = new AssetBundleWriter(Path.Combine(output, "resources" + AssetBundle.Extension));
        foreach (string kind in (string[])["resources", "scenes"])
        {
            string folder = Path.Combine(sources, kind);
            var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];
            // Ordinal order keeps the packing order independent of the file system and the
            // culture.
            foreach (string file in files.Order(StringComparer.Ordinal))
                resources.Add(Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file));
        }

        return 0;
    }

    /// <summary>
    /// Single throws if the entry is missing or occurs twice.
    /// </summary>
    private static string Folder(string name) =>
        Assembly.GetExecutingAssembly().GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == name).Value!;
}
