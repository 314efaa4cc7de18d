/// <summary>Bulk operations on folders, for authoring tools.</summary>
public static class IOUtilsEditor
{
    public static void DeleteAllFilesAndFolders(string directory, string? exclude = null, string? include = null)
    {
        DeleteAllFiles(directory, exclude, include);
        DeleteEmptyFolders(directory);
    }

    public static void DeleteAllFiles(string directory, string? exclude = null, string? include = null)
    {
        foreach (var file in IOUtils.GetAllFiles(directory, exclude, include))
            IOUtils.DeleteFile(file);
    }

    /// <summary>Deletes the folder and those in it as far as they hold no files.</summary>
    public static void DeleteEmptyFolders(string directory)
    {
        if (!Directory.Exists(directory))
            return;

        foreach (var inner in IOUtils.GetDirectories(directory, ignoreErrors: true))
            DeleteEmptyFolders(inner);

        try
        {
            if (!Directory.EnumerateFileSystemEntries(directory).Any())
                Directory.Delete(directory);
        }
        catch (IOException exception)
        {
            Log.Warning("{0}", exception.Message);
        }
    }

    public static void WriteAllBytes(string path, byte[] bytes) => AtomicFile.Write(path, bytes);

    public static byte[] ReadAllBytes(string path) => File.ReadAllBytes(path);

    /// <summary>Every folder below the path that has the name, in any case.</summary>
    public static string[] GetDirectories(string dataPath, string pattern) =>
        !Directory.Exists(dataPath) ? [] :
        [
            .. IOUtils.GetDirectories(dataPath, ignoreErrors: true).SelectMany(directory =>
                GetDirectories(directory, pattern).Prepend(directory).Where(found =>
                    found != directory || Path.GetFileName(found).Equals(pattern, StringComparison.OrdinalIgnoreCase))),
        ];

    public static string GetRelativePath(string path) =>
        Path.GetFullPath(path).Replace(Path.GetFullPath(Application.DataPath), "Assets", StringComparison.Ordinal);
}
