using System.Text;

namespace Quarn.Engine;

/// <summary>Writes files that are either old or new after a crash, never half of each.</summary>
public static class AtomicFile
{
    /// <summary>Replaces a file atomically, and creates its folder if that is missing.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        string target = Path.GetFullPath(path);
        string folder = Path.GetDirectoryName(target) ?? throw new ArgumentException($"'{path}' names no file.", nameof(path));
        Directory.CreateDirectory(folder);

        // A name of its own: the target's may already have the greatest length, and two threads may write it at once.
        string fresh = Path.Combine(folder, Path.GetRandomFileName() + ".new");
        try
        {
            DiskFile.Create(fresh, content);
            DiskFile.Move(fresh, target);
            DiskFile.FlushFolder(folder);
        }
        catch
        {
            DiskFile.TryDelete(fresh);
            throw;
        }
    }

    public static void WriteText(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));
}
