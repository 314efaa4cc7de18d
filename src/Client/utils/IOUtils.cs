using System.Text.RegularExpressions;

/// <summary>
/// Files and folders of the device. The guarded operations never throw; the first failure of the storage stops all of
/// them for the rest of the run, and the player learns of it once.
/// </summary>
public static class IOUtils
{
    private static readonly char[] separators_ = ['/', '\\'];
    private static bool blocked_;

    /// <summary>True once the storage has failed: nothing more is written.</summary>
    public static bool ioBlocked => Volatile.Read(ref blocked_);

    /// <summary>Runs an action that writes. False when it failed, or when the storage had failed before.</summary>
    public static bool TryOperation(Action action)
    {
        var done = TryOperation(action, out var failure);
        failure?.Report();
        return done;
    }

    public static void TryWriteToStream(Stream stream, byte[] bytes, byte[] separatorBytes) => TryOperation(() =>
    {
        stream.Write(bytes);
        stream.Write(separatorBytes);
        stream.Flush();
    });

    /// <summary>Writes a new file atomically; never replaces an existing one.</summary>
    public static void TrySaveFile(string key, byte[] bytes) => TryOperation(() =>
    {
        if (!File.Exists(key))
            AtomicFile.Write(key, bytes);
    });

    /// <summary>Writes a text file atomically, replacing an existing one.</summary>
    public static bool TrySaveText(string filePath, string text) => TryOperation(() => AtomicFile.WriteText(filePath, text));

    /// <summary>Joins the parts to a full path. A rooted part or ".." may lead anywhere: for names from outside, use <see cref="CombineInside"/>.</summary>
    public static string Combine(params string[] pathParts) => Path.GetFullPath(Path.Combine(pathParts));

    /// <summary>Joins an untrusted name, from content or a URL, to a root folder. Throws when the result would lie outside the folder.</summary>
    public static string CombineInside(string root, string relative)
    {
        var folder = Path.GetFullPath(root);
        if (!Path.EndsInDirectorySeparator(folder))
            folder += Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(folder, relative));
        return path.StartsWith(folder, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"\"{relative}\" leads out of the folder {folder}.", nameof(relative));
    }

    public static void DeleteFile(string file)
    {
        if (File.Exists(file))
            Delete(new FileInfo(file));
    }

    /// <summary>Deletes the folder with everything in it. Symbolic links are deleted, not followed.</summary>
    public static void DeleteDirectory(string targetDir)
    {
        if (!Directory.Exists(targetDir))
            return;

        if (!IsLink(targetDir))
        {
            foreach (var file in GetFiles(targetDir, ignoreErrors: true))
                Delete(new FileInfo(file));
            foreach (var directory in GetDirectories(targetDir, ignoreErrors: true))
                DeleteDirectory(directory);
        }

        Directory.Delete(targetDir);
    }

    public static string[] GetFiles(string directory, bool ignoreErrors) => List(Directory.GetFiles, directory, ignoreErrors);

    public static string[] GetDirectories(string directory, bool ignoreErrors) => List(Directory.GetDirectories, directory, ignoreErrors);

    /// <summary>Every file below the directory, as full paths. Links to folders are not followed; the directory itself may be one.</summary>
    /// <param name="exclude">A pattern found in the paths below the directory, which begin with a separator.</param>
    /// <param name="include">A pattern found in the full paths.</param>
    public static string[] GetAllFiles(string directory, string? exclude = null, string? include = null)
    {
        var top = Path.GetFullPath(directory);
        var excluded = exclude is null ? null : new Regex(exclude);
        var included = include is null ? null : new Regex(include);
        return Directory.Exists(top) ? [.. Scan(top)] : [];

        IEnumerable<string> Scan(string folder) =>
            GetFiles(folder, ignoreErrors: true).Where(IsWanted).Concat(GetDirectoriesWithoutLinks(folder).SelectMany(Scan));

        bool IsWanted(string path) => excluded?.IsMatch(path[top.Length..]) != true && included?.IsMatch(path) != false;
    }

    /// <summary>The file that was created last.</summary>
    public static string? GetLatestFile(string directory, string? exclude = null, string? include = null)
    {
        var files = GetAllFiles(directory, exclude, include);
        return files.Length == 0 ? null : files.MaxBy(File.GetCreationTimeUtc);
    }

    /// <summary>The first folder below the root whose path ends with the name.</summary>
    public static string? FindDirectory(string root, string name)
    {
        foreach (var directory in GetDirectories(root, ignoreErrors: true))
        {
            if (directory.EndsWith(name, StringComparison.Ordinal))
                return directory.Replace('\\', '/');
            if (FindDirectory(directory, name) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>What remains of a path from the named folder on, that folder included.</summary>
    public static string SplitPathByDirectory(string path, string name) =>
        string.Join('/', path.Split(separators_).SkipWhile(part => part != name));

    public static void DirectoryCopy(string sourceDirName, string destDirName, bool copySubDirs, bool overwrite)
    {
        if (!Directory.Exists(sourceDirName))
            throw new DirectoryNotFoundException("Source directory does not exist or could not be found: " + sourceDirName);

        Directory.CreateDirectory(destDirName);
        foreach (var file in Directory.GetFiles(sourceDirName))
        {
            var target = Path.Combine(destDirName, Path.GetFileName(file));
            if (overwrite || !File.Exists(target))
                File.Copy(file, target, overwrite);
        }

        if (!copySubDirs)
            return;
        foreach (var directory in Directory.GetDirectories(sourceDirName))
            DirectoryCopy(directory, Path.Combine(destDirName, Path.GetFileName(directory)), copySubDirs, overwrite);
    }

    internal static bool IsLink(string directory) => new DirectoryInfo(directory).LinkTarget is not null;

    /// <summary>
    /// Lists subfolders except symbolic links, for scans that must stay inside their tree. A folder that cannot be listed is logged and
    /// counts as empty.
    /// </summary>
    internal static IEnumerable<string> GetDirectoriesWithoutLinks(string directory) =>
        GetDirectories(directory, ignoreErrors: true).Where(inner => !IsLink(inner));

    /// <summary>Returns the failure instead of reporting it, for callers that hold a lock and report once they have released it.</summary>
    internal static bool TryOperation(Action action, out StorageFailure? failure)
    {
        failure = null;
        if (ioBlocked)
            return false;

        try
        {
            action();
            return true;
        }
        catch (Exception exception)
        {
            var stops = exception is IOException or UnauthorizedAccessException or ObjectDisposedException;
            var isFirst = stops && !Interlocked.Exchange(ref blocked_, true);
            failure = new StorageFailure(exception, isFirst && exception is not ObjectDisposedException);
            return false;
        }
    }

    [ResetsStatics]
    internal static void ResetStatics() => blocked_ = false;

    private static void Delete(FileInfo file)
    {
        // The attributes of a link are those of its target.
        if (file.LinkTarget is null)
            file.Attributes = FileAttributes.Normal;
        file.Delete();
    }

    private static string[] List(Func<string, string[]> list, string directory, bool ignoreErrors)
    {
        try
        {
            return list(directory);
        }
        catch (Exception exception) when (ignoreErrors && exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning("{0}", exception.Message);
            return [];
        }
    }
}

/// <summary>Why a guarded operation has failed.</summary>
/// <param name="TellsPlayer">The storage is full or cannot be used, and nobody has been told yet.</param>
internal sealed record StorageFailure(Exception Exception, bool TellsPlayer)
{
    public void Report()
    {
        if (TellsPlayer)
            Exc.Report(ExcMap.FREE_SPACE_ERROR);
        Exc.Report(ExcMap.IO_DETAILED_EXCEPTION, exc: Exception);
    }
}
