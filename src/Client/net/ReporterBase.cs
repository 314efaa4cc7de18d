using ObrelEngine;
using ObrelEngine.Infrastructure;

namespace HttpNetwork;

/// <summary>Base of services that send reports to the game's server.</summary>
public class ReporterBase : SharedObjectWithDisposeFlagCheck
{
    protected const int DefaultRetries = -1;

    /// <summary>How often a failed upload is tried again, or <see cref="DefaultRetries"/>.</summary>
    protected int retryCount = DefaultRetries;

    /// <summary>Called when an upload ends, with success or without.</summary>
    protected Action? completeCallback_;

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

    [Placeholder("report upload")]
    public void SendReport(string url, WebForm form)
    {
        var request = WebRequest.Post(url, form);
        var completed = completeCallback_;
        IDisposable? updates = null;
        updates = context.events.Subscribe<EngineUpdateEvent>(() =>
        {
            if (!request.IsDone)
                return;
            updates!.Dispose();
            if (request.Error.Length > 0)
                Log.Info("The report has not arrived: {0}", request.Error);
            request.Dispose();
            completed.SafeInvoke();
        });
        request.Send();
    }
}
