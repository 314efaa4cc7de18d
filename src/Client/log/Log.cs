using ObrelEngine.Utils;

/// <summary>
/// The client's log. A line may come from any thread; it is rendered and handed on before the call returns.
/// </summary>
public static class Log
{
    private static readonly ThreadObjectPool<MessageContainer> containerPool_ = new();
    private static readonly Action<MessageContainer> message_ = Message;

    public static void Info(
        string? message, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        Cache().LogFormat(LogCategory.Info, message, param0, param1, param2, param3);

    public static void Warning(
        string? message, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        Cache().LogFormat(LogCategory.Warning, message, param0, param1, param2, param3);

    public static void Error(
        string? message, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        Cache().LogFormat(LogCategory.Error, message, param0, param1, param2, param3);

    public static void Purchases(
        string? message, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        Cache().LogFormat(LogCategory.Purchases, message, param0, param1, param2, param3);

    public static void Temp(params object?[] values) =>
        Cache().LogFormat(LogCategory.Temp, "{0}", ArrayUtils.ArrayToString(values, ", "));

    /// <summary>One line for the inner exception, if there is one, and one for the exception.</summary>
    public static void Exception(Exception exc)
    {
        // The text goes in as an argument: a "{0}" inside a message is not a mark of ours.
        if (exc.InnerException is { } inner)
            Cache().LogFormat(LogCategory.Error, "{0}", inner.Message + "\n" + inner.StackTrace);
        Cache().LogFormat(LogCategory.Error, "{0}", exc.Message + "\n" + exc.StackTrace);
    }

    /// <summary>Builds the sinks that take all further lines.</summary>
    [Placeholder("log targets")]
    public static void InitTargets(params LogTargetType[] types)
    {
    }

    /// <summary>Closes the sinks. Later lines go to the engine's console.</summary>
    [Placeholder("log targets")]
    public static void Dispose()
    {
    }

    public static MessageContainer Cache()
    {
        var container = containerPool_.Get();
        container.MessageReceived = message_;
        return container;
    }

    public static void Release(MessageContainer container) => containerPool_.Release(container);

    public static void Message(MessageContainer container)
    {
        container.Render();
        EngineConsole.Write(container.ToString());
        Release(container);
    }
}
