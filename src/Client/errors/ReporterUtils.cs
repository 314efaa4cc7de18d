using HttpNetwork;

/// <summary>What all reports to the game's server have in common.</summary>
public static class ReporterUtils
{
    private const string ReportPath = "crash_report.php";

    /// <summary>The URL for reports. Null when the deployment names no server or no key, or when the connection would not be encrypted.</summary>
    public static string? GetAddress()
    {
        var server = ProjectConfigs.Get<ServerConfig>()?.GetData()?.contentURL;
        return MaySendTo(server) ? server!.TrimEnd('/') + "/" + ReportPath : null;
    }

    /// <summary>True when there is a signing key and the URL is safe to send reports to.</summary>
    public static bool MaySendTo(string? url) => ContentStandard.key.Length > 0 && HttpRequestUtils.IsSafeAddress(url);

    /// <summary>Posts the form once, if <see cref="MaySendTo"/> allows it, and ignores the outcome.</summary>
    public static void SendReport(string url, WebForm form)
    {
        if (!MaySendTo(url))
            return;
        var task = new HttpWWWFormTask(url, form, 0) { retryCount = 0 };
        task.Completed += _ => task.Dispose();
        task.Start();
    }

    /// <summary>Creates a signed form that describes this run, this build and this device.</summary>
    public static WebForm GetForm()
    {
        var form = ContentStandard.GetForm(CompileConstants.PLATFORM);
        foreach (var (key, value) in LogReporterModel.GetValues())
            AddField(form, key, value);
        AddField(form, "pf", CompileConstants.PLATFORM);
        AddField(form, "os", Device.OperatingSystem);
        AddField(form, "device", Device.Model);
        return form;
    }

    /// <summary>Adds a field unless its value is empty.</summary>
    public static void AddField(WebForm form, string key, string? value)
    {
        if (!string.IsNullOrEmpty(key) && !string.IsNullOrEmpty(value))
            form.Add(key, value);
    }

    public static void AddField(WebForm form, string key, int value)
    {
        if (!string.IsNullOrEmpty(key))
            form.Add(key, value);
    }

    /// <summary>Attaches a log, compressed. Its name and its content have the same field name.</summary>
    public static void AttachLog(WebForm form, string filePath, byte[]? data)
    {
        const string field = LogTargetFile.LOG_FILE_ARGUMENT;
        if (data is null)
            return;

        var name = Path.GetFileName(filePath);
        form.Add(field, name);
        form.AddFile(field, GzipStringWriter.Zip(data), name.Replace(".txt", ".gz"));
    }
}
