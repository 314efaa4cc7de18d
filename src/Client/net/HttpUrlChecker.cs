using ObrelEngine;

namespace HttpNetwork;

/// <summary>Finds the first of several servers that answers.</summary>
public sealed class HttpUrlChecker(Context context, bool silent) : IDisposable
{
    private readonly List<HttpCommandTask> tasks_ = [];
    private int checksCounter_;
    private int missedChecksCounter_;

    /// <summary>Raised with the URL that has responded first.</summary>
    public event Action<string>? UrlReceived;

    /// <summary>Raised when no server has responded.</summary>
    public event Action? CheckFailed;

    /// <summary>Sends a request to all URLs at once. Empty ones are skipped; if no other is left, no event is raised.</summary>
    public void CheckUrls(IEnumerable<string?> urls)
    {
        ClearTasks();
        var asked = urls.Where(url => !string.IsNullOrEmpty(url)).ToArray();
        checksCounter_ = asked.Length;
        missedChecksCounter_ = 0;
        foreach (var url in asked)
            SendPing(url!);
    }

    public void Dispose() => ClearTasks();

    private void SendPing(string url)
    {
        Log.Info("HttpUrlChecker Ping url:{0}", url);
        var task = new HttpCommandTask(url, null, 0) { silent = true, noUnstableReporting = true, ignoreResponceErrors = true };
        task.Init(context);
        task.Completed += _ => HandleTaskCompleted(task, url);
        tasks_.Add(task);
        task.Start();
    }

    private void HandleTaskCompleted(HttpCommandTask task, string url)
    {
        if (task.response is { Length: > 0 })
        {
            ClearTasks();
            UrlReceived.SafeInvoke(url);
            return;
        }

        Log.Info("HttpUrlChecker no responce for url:{0}", url);
        TaskFailed();
    }

    private void TaskFailed()
    {
        missedChecksCounter_++;
        if (missedChecksCounter_ < checksCounter_)
            return;
        if (silent)
            Log.Info("HttpUrlChecker: No url reached");
        else
            Exc.Report("HTTP_UNABLE_TO_CONNECT", "HttpUrlChecker: No url reached");
        ClearTasks();
        CheckFailed.SafeInvoke();
    }

    private void ClearTasks()
    {
        foreach (var task in tasks_)
            task.Dispose();
        tasks_.Clear();
    }
}
