/// <summary>Copies the engine's own lines into the log file, for runs whose console sink doesn't show them there.</summary>
public sealed class EngineLogObserver : IDisposable
{
    public EngineLogObserver() => EngineConsole.Received += Take;

    public void Dispose() => EngineConsole.Received -= Take;

    private static void Take(string text, string stack, LogKind kind)
    {
        // The log's own lines are in the file already.
        if (Log.Processing || Log.FileTarget is not { } file)
            return;

        var record = Log.Cache();
        record.MessageReceived = null;
        record.Use(1);
        switch (kind)
        {
            case LogKind.Log:
                record.LogFormat(LogCategory.Info, "{0}", text);
                break;
            case LogKind.Warning:
                record.LogFormat(LogCategory.Warning, "{0}", text);
                break;
            default:
                record.LogFormat(LogCategory.Error, "{0}\n{1}", text, stack);
                break;
        }

        record.Render();
        file.AddMessage(record);
    }
}
