using ObrelEngine.Infrastructure;
using SharedCommand;

namespace SharedModel;

/// <summary>The only way to change the player's state.</summary>
public interface ISharedCommandsManager : IContextInstance
{
    /// <summary>
    /// Raised once for each run of a command, whatever its outcome, after all other events and handlers. A subscriber that throws does not
    /// affect the others.
    /// </summary>
    event Action<ISharedCommand>? CommandFinished;

    ISharedModelManager SharedModelManager { get; }

    ISharedModelMessagePool SharedModelMessagePool { get; }

    ITimeManager TimeManager { get; }

    SharedHolder SharedHolder { get; }

    /// <summary>Runs the command synchronously, or queues it while another command or a load is in progress.</summary>
    void Add(ISharedCommand command);

    /// <summary>Calls the action after each command of this class that did not throw, refused ones included.</summary>
    SharedCommandHandler AddCommandHandler<T>(Action<T> action) where T : class, IBaseSharedCommand;

    SharedCommandHandler AddCommandHandler<T>(string commandName, Action<T> action) where T : class, IBaseSharedCommand;

    void RemoveCommandHandler(SharedCommandHandler handler);

    void RemoveCommandHandler<T>(string commandName, Action<T> action) where T : class, IBaseSharedCommand;
}

/// <summary>A command with the timestamp and sequence number that a server would identify it by.</summary>
public readonly record struct CommandMoment(ISharedCommand command, int moment = 0, int seq = 0);
