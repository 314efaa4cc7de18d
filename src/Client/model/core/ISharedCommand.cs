using ObrelEngine.Infrastructure;
using SharedCommand;

namespace SharedModel;

/// <summary>How the latest run of a command went.</summary>
public enum CommandOutcome
{
    /// <summary>It was never added.</summary>
    None = 0,

    /// <summary>It runs, or waits for its turn.</summary>
    Waiting = 1,

    Done = 2,

    /// <summary>Its validation said no: nothing has changed.</summary>
    Refused = 3,

    /// <summary>It threw. What it had changed by then stays.</summary>
    Failed = 4,
}

/// <summary>One change of the player's state, with its parameters.</summary>
public interface ISharedCommand : IBaseSharedCommand
{
    ISharedCommandController Controller { get; }

    /// <summary>Known before <see cref="SharedCommandsManager.CommandExecuted"/> is raised, which refused commands do, too.</summary>
    CommandOutcome Outcome { get; internal set; }
}

/// <summary>Checks and performs its command.</summary>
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
