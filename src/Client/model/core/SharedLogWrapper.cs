/*
 * Formats and logs the lines for commands, leaving out silent ones, and logs diffs only while the
 * developer setting asks for them.
 */
using SharedCommand;

namespace SharedModel;

/// <summary>Writes the log lines of commands.</summary>
public static class SharedLogWrapper
{
    /// <summary>
    /// Shared by all calls, so a line has to be rendered and logged before the next call formats
    /// its own.
    /// </summary>
    private static readonly MessageContainer container_ = new();

    public static void LogCommand(
        IBaseSharedCommand command, int seq, string message, object? param0 = null, object? param1 = null,
        object? param2 = null, object? param3 = null)
    {
        if (command.Silent)
            return;
        container_.Format(message, param0, param1, param2, param3);
        container_.Render();
        if (CompileConstants.RETAIL)
            Log.Info("{${0}} {%{1}} {2}", command.Name, seq, container_);
        else
            Log.Info("{${0}} {%{1}} {2}\n{3}", command.Name, seq, container_, command);
    }

    public static void LogDiff(IBaseSharedCommand command, SharedModelMessage? message)
    {
        if (message is not null && SharedLogicDeveloperSettings.logDiffs)
            Log.Info("{0}", message);
    }
}
