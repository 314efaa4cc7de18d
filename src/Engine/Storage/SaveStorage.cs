using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;

namespace Quarn.Engine;

/// <summary>Crash-safe storage of texts, one file for each identifier. All operations are asynchronous: none completes inside its call.</summary>
public static class SaveStorage
{
    private static readonly ConcurrentDictionary<string, SaveQueue> Queues = new();
    private static readonly Lock Opening = new();
    private static string? folder;

    /// <summary>Identifiers whose latest text is not on disk yet. The process must not end before there are none.</summary>
    internal static IEnumerable<string> Unwritten => Queues.Where(queue => queue.Value.IsWriting).Select(queue => queue.Key);

    internal static bool HasFailed => Queues.Values.Any(queue => queue.HasFailed);

    public static Task<bool> Exists(string identifier) => QueueOf(identifier).Add(file => file.Exists());

    /// <summary>Saves a text. The task completes when it is on disk, and fails otherwise. An empty text throws: it would look like a lost one.</summary>
    public static Task Save(string identifier, string text)
    {
        ArgumentException.ThrowIfNullOrEmpty(text);
        return QueueOf(identifier).Write(text);
    }

    /// <summary>Loads a text. Falls back to the previous copy when the current file is missing or unreadable.</summary>
    public static Task<string?> Load(string identifier) => QueueOf(identifier).Add(file => file.Read());

    /// <summary>
    /// Loads the current file, never the previous copy; null if it is missing. Fails with an <see cref="IOException"/> when it cannot be read.
    /// </summary>
    public static Task<string?> LoadCurrent(string identifier) => QueueOf(identifier).Add(file => file.ReadCurrent());

    /// <summary>As <see cref="LoadCurrent"/>, for the previous copy.</summary>
    public static Task<string?> LoadPrevious(string identifier) => QueueOf(identifier).Add(file => file.ReadPrevious());

    /// <summary>Moves the current file to a backup name; the last three such backups are kept.</summary>
    public static Task SetAside(string identifier) => QueueOf(identifier).Add(file =>
    {
        file.SetAside();
        return true;
    });

    /// <summary>As <see cref="SetAside"/>, for the previous copy.</summary>
    public static Task SetPreviousAside(string identifier) => QueueOf(identifier).Add(file =>
    {
        file.SetPreviousAside();
        return true;
    });

    /// <summary>Deletes the current file and the previous copy.</summary>
    public static Task Delete(string identifier) => QueueOf(identifier).Add(file =>
    {
        file.Delete();
        return true;
    });

    [ResetsStatics]
    internal static void ResetStatics()
    {
        Queues.Clear();
        folder = null;
    }

    private static SaveQueue QueueOf(string identifier)
    {
        if (Queues.TryGetValue(identifier, out var queue))
            return queue;

        SaveFile.CheckIdentifier(identifier);
        lock (Opening)
            folder ??= Open(Path.Combine(DataFolder.Path, "saves"));
        return Queues.GetOrAdd(identifier, new SaveQueue(new SaveFile(folder, identifier), identifier));
    }

    // Deletes the texts that a killed process did not finish.
    private static string Open(string folder)
    {
        if (!Directory.Exists(folder))
            return folder;

        try
        {
            foreach (string path in Directory.GetFiles(folder, "*" + SaveFile.FreshEnding))
                if (!IsBeingWritten(path))
                    DiskFile.TryDelete(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warn($"Cannot list '{folder}': {failure.Message}");
        }
        return folder;
    }

    private static bool IsBeingWritten(string path)
    {
        string owner = Path.GetExtension(Path.GetFileNameWithoutExtension(path)).TrimStart('.');
        if (!int.TryParse(owner, NumberStyles.None, CultureInfo.InvariantCulture, out int process) || process == Environment.ProcessId)
            return false;
        try
        {
            using var writer = Process.GetProcessById(process);
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }
}
