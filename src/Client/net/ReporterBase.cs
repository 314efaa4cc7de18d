using System.IO.Compression;
using ObrelEngine;

namespace HttpNetwork;

/// <summary>Base of services that send reports to the game's server.</summary>
public class ReporterBase : SharedObjectWithDisposeFlagCheck
{
    protected const int DefaultRetries = -1;

    private const int ConnectionSeconds = 10;
    private static readonly int[] retryDelays_ = [3, 3, 2];

    /// <summary>How often a failed upload is retried, or <see cref="DefaultRetries"/>.</summary>
    protected int retryCount = DefaultRetries;

    /// <summary>Called when an upload ends, with success or without.</summary>
    protected Action? completeCallback_;

    private bool refused_;

    public static WebForm GetForm()
    {
        var form = ReporterUtils.GetForm();
        AddField(form, "udid", Device.UniqueId);
        return form;
    }

    public static void AddField(WebForm form, string key, string? value) => ReporterUtils.AddField(form, key, value);

    public static void AddField(WebForm form, string key, int value) => ReporterUtils.AddField(form, key, value);

    /// <summary>Attaches the first and the last part of a log.</summary>
    public static void AttachLog(WebForm form, string filePath, byte[]? data) =>
        ReporterUtils.AttachLog(form, filePath, data is null ? null : LogCutter.Cut(data));

    /// <summary>Attaches everything in a folder as one archive. What cannot be read is left out.</summary>
    /// <param name="ignoreCurrentLog">Leave out the current log, which is attached separately.</param>
    public static void AttachDirectory(WebForm form, string directory, string name, bool ignoreCurrentLog)
    {
        if (!Directory.Exists(directory))
            return;

        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var file in IOUtils.GetAllFiles(directory))
                if (!ignoreCurrentLog || file != Log.FileTarget?.FilePath)
                    Attach(archive, file, Path.GetRelativePath(directory, file).Replace('\\', '/'));
        form.AddFile(name, packed.ToArray(), name + ".zip");
    }

    /// <summary>Sends a signed form. Without a key for the signature, or to an unsafe address, nothing is sent.</summary>
    public void SendReport(string url, WebForm form)
    {
        if (!ReporterUtils.MaySendTo(url))
        {
            if (!refused_)
                Log.Info("Reports are not sent: this build has no key for them, or no safe server.");
            refused_ = true;
            completeCallback_.SafeInvoke();
            return;
        }

        var task = new HttpWWWFormTask(url, form, 0)
        {
            maxConnectionDurationOverride = ConnectionSeconds,
            silent = true,
            noUnstableReporting = true,
        };
        if (retryCount != DefaultRetries)
        {
            task.retryCount = retryCount;
            task.retryDelayTimings = retryDelays_;
        }

        // The next report brings a callback of its own.
        var completed = completeCallback_;
        task.Completed += _ =>
        {
            task.Dispose();
            completed.SafeInvoke();
        };
        task.Start();
    }

    private static void Attach(ZipArchive archive, string file, string name)
    {
        try
        {
            var content = File.ReadAllBytes(file);
            using var entry = archive.CreateEntry(name).Open();
            entry.Write(content);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error("ReporterBase.AttachDirectory error: {0}", failure.Message);
        }
    }
}
