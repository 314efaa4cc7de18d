using ObrelEngine.Infrastructure;
using SharedCommand;

namespace SharedModel;

/// <summary>The result of a command's latest run.</summary>
public enum CommandOutcome
{
    /// <summary>It was never added.</summary>
    None = 0,

    /// <summary>It is running or queued.</summary>
    Waiting = 1,

    Done = 2,

    /// <summary>Validation failed; nothing has changed.</summary>
    Refused = 3,

    /// <summary>It threw an exception. Changes made before that are kept.</summary>
    Failed = 4,
}

/// <summary>One change of the player's state, with its parameters.</summary>
public interface ISharedCommand : IBaseSharedCommand
{
    ISharedCommandController Controller { get; }

    /// <summary>
    /// The result of the latest run. It is set before <see cref="SharedCommandsManager.CommandExecuted"/> is raised, which also happens for
    /// refused commands.
    /// </summary>
    CommandOutcome Outcome { get; internal set; }
}

/// <summary>Validates and executes its command.</summary>
public interface ISharedCommandController : ICommandController
{
    ISharedModelManager? Manager { get; }

    ISharedModelMessagePool Pool { get; }

    ITimeManager TimeManager { get; }

    SharedHolder SharedHolder { get; }

    ISharedCommand Command { get; set; }

    void Init(SharedHolder sharedHolder);

    void Execute();

    /// <param name="exception">Tells why the command is refused.</param>
    bool Validate(out ExceptionArgs exception);
}
