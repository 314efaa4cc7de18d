using HttpNetwork;

namespace ObrelEngine.Infrastructure.FileSystem;

public static class FileWwwUtils
{
    /// <summary>Decodes a finished download into the holder and, if it is usable, passes its bytes to <paramref name="saveAction"/>.</summary>
    public static void SaveLoadedToFile(FileHolder holder, HttpDownloadTask download, string url, Action<byte[]>? saveAction)
    {
        try
        {
            if (download.ReceivedData is { } bytes && holder.Fill(bytes))
                saveAction?.Invoke(bytes);
        }
        catch (NotSupportedException failure)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, context: url, data: failure.Message);
        }
    }
}
