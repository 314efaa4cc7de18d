namespace Quarn.ContentBuilder.Pipeline;

/// <summary>The folder that the game loads from, locked by one build at a time. The lock and record files lie beside it, since they are not shipped.</summary>
internal sealed class OutputFolder : IDisposable
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(5);
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    private readonly string folder;
    private readonly FileStream held;

    /// <summary>Locks the folder, and blocks while another build holds it. The system frees the lock of a killed build.</summary>
    public OutputFolder(string path)
    {
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path));
        Directory.CreateDirectory(folder);
        held = Lock(folder + ".lock");
    }

    public string RecordPath => folder + ".record.json";

    public IEnumerable<string> Paths =>
        Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'));

    /// <summary>The file's content, or null if it is missing or no longer has this hash.</summary>
    public byte[]? Find(string path, string hash)
    {
        string file = Path.Combine(folder, path);
        byte[]? content = File.Exists(file) ? File.ReadAllBytes(file) : null;
        return content != null && SourceFiles.HashOf(content) == hash ? content : null;
    }

    /// <summary>Leaves exactly these files in the folder, and returns those that had to be written.</summary>
    public List<string> Replace(IReadOnlyDictionary<string, byte[]> files)
    {
        List<string> changed = [.. files.Where(file => Find(file.Key, SourceFiles.HashOf(file.Value)) == null).Select(file => file.Key)];
        foreach (string path in changed)
            AtomicFile.Write(Path.Combine(folder, path), files[path]);
        foreach (string path in Paths.Where(path => !files.ContainsKey(path)))
            File.Delete(Path.Combine(folder, path));
        foreach (string below in Directory.GetDirectories(folder, "*", SearchOption.AllDirectories).OrderByDescending(below => below.Length))
        {
            if (!Directory.EnumerateFileSystemEntries(below).Any())
                Directory.Delete(below);
        }

        return changed;
    }

    public void Dispose() => held.Dispose();

    private static FileStream Lock(string path)
    {
        for (var waited = TimeSpan.Zero; ; waited += Pause)
        {
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (waited < LongestWait && File.Exists(path))
            {
                Thread.Sleep(Pause);
            }
        }
    }
}
