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

    /// <summary>Deletes the folder and those in it as far as they hold no files. Links stay.</summary>
    public static void DeleteEmptyFolders(string directory)
    {
        if (!Directory.Exists(directory))
            return;

        foreach (var inner in IOUtils.GetDirectoriesWithoutLinks(directory))
            DeleteEmptyFolders(inner);

        try
        {
            if (!IOUtils.IsLink(directory) && !Directory.EnumerateFileSystemEntries(directory).Any())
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
    public static string[] GetDirectories(string dataPath, string pattern)
    {
        if (!Directory.Exists(dataPath))
            return [];

        var found = new List<string>();
        foreach (var directory in IOUtils.GetDirectoriesWithoutLinks(dataPath))
        {
            if (Path.GetFileName(directory).Equals(pattern, StringComparison.OrdinalIgnoreCase))
                found.Add(directory);
            found.AddRange(GetDirectories(directory, pattern));
        }

        return [.. found];
    }

    public static string GetRelativePath(string path) =>
        Path.GetFullPath(path).Replace(Path.GetFullPath(Application.DataPath), "Assets", StringComparison.Ordinal);
}
