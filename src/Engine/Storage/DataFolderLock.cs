namespace Quarn.Engine;

/// <summary>Keeps a second process from writing the same saves. The system releases the lock of a process that was killed.</summary>
public sealed class DataFolderLock : IDisposable
{
    private const string FileName = "running.lock";

    // What opening a locked file fails with: a sharing violation on Windows, EWOULDBLOCK elsewhere.
    private static readonly int LockedError = OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsLinux() ? 11 : 35;

    private readonly FileStream? file;

    private DataFolderLock(FileStream? file) => this.file = file;

    /// <summary>Takes the lock; null while another process holds it. A folder that takes no lock file, being read-only or full, counts as free.</summary>
    public static DataFolderLock? TryTake(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            string path = Path.Combine(folder, FileName);
            try
            {
                // Only a file that is open for writing can be locked on NFS. .NET ignores the refusal, and two games would write one save.
                return new(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (UnauthorizedAccessException)
            {
                // Another user's file, as after a start with sudo. Other file systems lock it for readers, too.
                return new(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None));
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return failure.HResult == LockedError ? null : new(null);
        }
    }

    public void Dispose() => file?.Dispose();
}
