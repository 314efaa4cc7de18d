using ObrelEngine.Utils;

/// <summary>
/// The client's log. A line may come from any thread; it is rendered and handed on before the call returns.
/// </summary>
public static class Log
{
    private static readonly ThreadObjectPool<MessageContainer> containerPool_ = new();
    private static readonly Action<MessageContainer> message_ = Message;

    private static LogTarget[]? targets_;
    private static EngineLogObserver? extraTarget_;

    /// <summary>Supplies the sink for <see cref="LogTargetType.CrashlyticsLog"/>. Without it that kind is skipped.</summary>
    public static Func<LogTarget?>? GetCrashlyticsLogTarget { get; set; }

    /// <summary>A condition on a line's text, for debugging. The log itself does not evaluate it.</summary>
    public static Predicate<string>? DebugCondition { get; set; }

    public static bool Inited => targets_ is not null;

    /// <summary>The file whose lines go out with error reports. Its copy in memory outlives <see cref="Dispose"/>.</summary>
    public static LogTargetFile? FileTarget { get; private set; }

    public static bool hasConsoleTarget { get; private set; }

    /// <summary>True while this thread is writing a line. What reaches the engine's console meanwhile comes from the log itself.</summary>
    [field: ThreadStatic]
    public static bool Processing { get; set; }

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

    /// <summary>Logs one line for the inner exception, if there is one, and one for the exception.</summary>
    public static void Exception(Exception exc)
    {
        // The text goes in as an argument: a "{0}" inside a message is not a mark of ours.
        if (exc.InnerException is { } inner)
            Cache().LogFormat(LogCategory.Error, "{0}", inner.Message + "\n" + inner.StackTrace);
        Cache().LogFormat(LogCategory.Error, "{0}", exc.Message + "\n" + exc.StackTrace);
    }

    /// <summary>Creates the sinks that receive all further lines. Only the first call has an effect.</summary>
    public static void InitTargets(params LogTargetType[] types)
    {
        if (Inited)
        {
            EngineConsole.Warn("Unable to init new Log system");
            return;
        }

        EngineConsole.Write("Init new Log system with targets: " + string.Join(", ", types));
        LogCategory.Init();
        targets_ = [];
        FileTarget = null;
        foreach (var type in types)
        {
            if (Create(type) is { } target)
                AddTarget(target);
            else
                EngineConsole.Warn($"Unable to get {type} target");
        }
    }

    /// <summary>Builds the sinks that the developer switches name, or else the usual ones.</summary>
    public static void Init(bool includeEngineConsole)
    {
        if (LogTargets.HasSettings())
        {
            InitTargets([.. ChosenTypes()]);
            return;
        }

        InitTargets([.. UsualTypes(includeEngineConsole)]);
        if (FileTarget is not null)
            extraTarget_ ??= new EngineLogObserver();
    }

    public static void AddTarget(LogTarget target)
    {
        FileTarget ??= target as LogTargetFile;
        hasConsoleTarget |= target.engineNative;
        targets_ = [.. targets_ ?? [], target];
    }

    /// <summary>Closes the sinks. Later lines go to the engine's console.</summary>
    public static void Dispose()
    {
        foreach (var target in targets_ ?? [])
            target.Dispose();
        targets_ = null;
        hasConsoleTarget = false;
        extraTarget_?.Dispose();
        extraTarget_ = null;
    }

    /// <summary>Takes an empty record from the pool. Filling it writes the line.</summary>
    public static MessageContainer Cache()
    {
        var container = containerPool_.Get();
        container.Reset(message_);
        return container;
    }

    public static void Release(MessageContainer container) => containerPool_.Release(container);

    public static void Message(MessageContainer container)
    {
        container.Render();
        var isNested = Processing;
        Processing = true;
        try
        {
            if (targets_ is { Length: > 0 } targets)
            {
                // Before the first sink sees it: a fast one must not return the record to the pool while others wait.
                container.Use(targets.Length);
                foreach (var target in targets)
                    Write(target, container);
                return;
            }

            if (targets_ is null)
                EngineConsole.Write(container.ToString());
            Release(container);
        }
        finally
        {
            Processing = isNested;
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        Dispose();
        FileTarget = null;
        GetCrashlyticsLogTarget = null;
        DebugCondition = null;
    }

    private static void Write(LogTarget target, MessageContainer container)
    {
        try
        {
            target.AddMessage(container);
        }
        catch (Exception failure)
        {
            // It would fail with every line. Whether it has released this one is unknown, so the record is given up.
            targets_ = targets_?.Except([target]).ToArray();
            EngineConsole.Exception(failure);
            EngineConsole.Error($"{target.GetType().Name} has failed and gets no more lines.");
        }
    }

    private static LogTarget? Create(LogTargetType type) => type switch
    {
        LogTargetType.File => new LogTargetFile("log", flushOnWrite: true, loop: false),
        LogTargetType.LoopFile => new LogTargetFile("logLoop", flushOnWrite: true, loop: true),
        LogTargetType.WriteOnFocusFile => new LogTargetFile("logLoop", flushOnWrite: false, loop: false, maxSize: 3, cutOnMaxSize: true),
        LogTargetType.FullConsoleSync => new LogTargetConsole(),
        LogTargetType.ErrorOnlyConsole => new LogTargetErrorOnlyConsole(),
        LogTargetType.CrashlyticsLog => GetCrashlyticsLogTarget?.Invoke(),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such sink."),
    };

    private static IEnumerable<LogTargetType> ChosenTypes()
    {
        if (LogTargets.errorsOnlyConsole)
            yield return LogTargetType.ErrorOnlyConsole;
        if (LogTargets.file)
            yield return LogTargetType.File;
        if (LogTargets.fullConsoleSync)
            yield return LogTargetType.FullConsoleSync;
        if (LogTargets.loopFile)
            yield return LogTargetType.LoopFile;
        if (LogTargets.writeOnFocusFile)
            yield return LogTargetType.WriteOnFocusFile;
    }

    private static IEnumerable<LogTargetType> UsualTypes(bool includeEngineConsole)
    {
        if (includeEngineConsole)
            yield return LogTargetType.FullConsoleSync;
        else if (CompileConstants.EDITOR)
            yield return LogTargetType.ErrorOnlyConsole;
        if (Application.IsPlaying)
            yield return CompileConstants.EDITOR ? LogTargetType.File : LogTargetType.LoopFile;
    }
}
