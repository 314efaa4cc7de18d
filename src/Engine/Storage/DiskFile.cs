using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>The single steps of writing files that survive a crash.</summary>
internal static partial class DiskFile
{
    private const int Attempts = 10;
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    /// <summary>Writes a file and flushes it: the content is on the disk, not only in the system's cache, when it returns.</summary>
    public static void Create(string path, ReadOnlySpan<byte> content)
    {
        using var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        file.Write(content);
        file.Flush(flushToDisk: true);
    }

    /// <summary>Replaces the target.</summary>
    public static void Move(string from, string to) => WithRetries(() =>
    {
        File.Move(from, to, overwrite: true);
        return true;
    });

    public static byte[] Read(string path) => WithRetries(() => File.ReadAllBytes(path));

    public static string ReadText(string path) => WithRetries(() => File.ReadAllText(path));

    public static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warn($"Cannot delete '{path}': {failure.Message}");
        }
    }

    /// <summary>Flushes a folder's entries with fsync: Unix systems keep new names in memory for some seconds, Windows does not.</summary>
    public static void FlushFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;

        int handle = Open(folder, 0);
        if (handle < 0)
            return;
        _ = Flush(handle);
        _ = Close(handle);
    }

    // On Windows a virus scanner or a backup holds new files for a moment, and everybody else fails meanwhile.
    private static T WithRetries<T>(Func<T> step)
    {
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                return step();
            }
            catch (Exception failure) when (OperatingSystem.IsWindows() && attempt < Attempts
                && failure is UnauthorizedAccessException or IOException and not (FileNotFoundException or DirectoryNotFoundException))
            {
#pragma warning disable RS0030 // The caller was promised a file on disk, and nothing tells when the other program is done.
                Thread.Sleep(Pause);
#pragma warning restore RS0030
            }
        }
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int Flush(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
