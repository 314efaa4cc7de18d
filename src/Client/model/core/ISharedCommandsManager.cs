using ObrelEngine.Infrastructure;
using SharedCommand;

namespace SharedModel;

/// <summary>The only way to change the player's state.</summary>
public interface ISharedCommandsManager : IContextInstance
{
    /// <summary>
    /// Raised once for each run of a command, whatever its outcome, after everybody else has heard of it. One subscriber's
    /// failure does not concern the others.
    /// </summary>
    event Action<ISharedCommand>? CommandFinished;

    ISharedModelManager SharedModelManager { get; }

    ISharedModelMessagePool SharedModelMessagePool { get; }

    ITimeManager TimeManager { get; }

    SharedHolder SharedHolder { get; }

    /// <summary>Runs the command before it returns, or after the command or the load that is under way.</summary>
    void Add(ISharedCommand command);

    /// <summary>Calls the action after each command of this class, refused ones included.</summary>
    SharedCommandHandler AddCommandHandler<T>(Action<T> action) where T : class, IBaseSharedCommand;

    SharedCommandHandler AddCommandHandler<T>(string commandName, Action<T> action) where T : class, IBaseSharedCommand;

    void RemoveCommandHandler(SharedCommandHandler handler);

    void RemoveCommandHandler<T>(string commandName, Action<T> action) where T : class, IBaseSharedCommand;
}

/// <summary>A command with the moment and the number that a server would know it by.</summary>
public readonly record struct CommandMoment(ISharedCommand command, int moment = 0, int seq = 0);
