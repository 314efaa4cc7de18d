/// <summary>Writes every line to the engine's console.</summary>
public sealed class LogTargetConsole : LogTarget
{
    public override bool engineNative => true;

    public override void AddMessage(IMessageContainer record)
    {
        // A null stack adds nothing. The text is built before Release, after which the record may
        // be refilled with another line.
        var text = record + record.stack;
        switch (record.category)
        {
            case LogCategory.Warning:
                EngineConsole.Warn(text);
                break;
            case LogCategory.Error:
                EngineConsole.Error(text);
                break;
            default:
                EngineConsole.Write(text);
                break;
        }

        record.Release();
    }
}

/// <summary>Writes errors to the engine's console and drops all else.</summary>
public sealed class LogTargetErrorOnlyConsole : LogTarget
{
    public override void AddMessage(IMessageContainer record)
    {
        if (record.category == LogCategory.Error)
            EngineConsole.Error(record.ToString()!);
        // Dropped lines are released too: Log.Message has counted this sink among the record's
        // users, and without its call the record would not return to the pool.
        record.Release();
    }
}
