/*
 * Runs commands one at a time and tells others how they ended. Add runs a command at once or,
 * while another runs or a load has suspended the manager, puts it in a first-in, first-out queue.
 * A run opens the models for writing, validates and executes through the controller, closes the
 * models, and lets the executor store the diff and raise the change events. CommandExecuted, the
 * handlers registered under the command's name and CommandFinished follow in that order. The
 * executing flag in the shared queue object and suspended_ decide whether a new command may start.
 */
using ObrelEngine;
using ObrelEngine.Infrastructure;
using SharedCommand;

namespace SharedModel;

/// <inheritdoc cref="ISharedCommandsManager"/>
public sealed class SharedCommandsManager : SharedObjectWithDisposeFlagCheck, ISharedCommandsManager
{
    private readonly Dictionary<string, SharedCommandHandler[]> handlers_ = [];
    private readonly Queue<CommandMoment> pendingCommands_ = new();
    private SharedCommandsExecutor executor_ = null!;
    private SharedModelMessagePool pool_ = null!;
    private SharedHolder sharedHolder_ = null!;
    private ISharedModelManager sharedModelManager_ = null!;
    private ITimeManager timeManager_ = null!;
    private SharedLogicCommandsQueue queue_ = null!;
    private bool suspended_;

    /// <summary>
    /// Raised after each command that did not throw; check the outcome for refused ones. A subscriber that throws keeps later subscribers from
    /// being called for this command.
    /// </summary>
    public event Action<IBaseSharedCommand>? CommandExecuted;

    public event Action<ISharedCommand>? CommandFinished;

    public SharedHolder SharedHolder => sharedHolder_;

    public ISharedModelManager SharedModelManager => sharedModelManager_;

    public ISharedModelMessagePool SharedModelMessagePool => pool_;

    public ITimeManager TimeManager => timeManager_;

    /// <summary>True while a command or a load is changing the state, so that reads may be inconsistent.</summary>
    public bool StateIsChanging => suspended_ || queue_.ExecutionInProgress;

    /// <summary>
    /// The flag behind this is static, so it opens or closes all models at once, not just those of
    /// this manager.
    /// </summary>
    private static bool AllowModelModification
    {
        set => AbstractSharedModel.allWritable = value;
    }

    public void Add(ISharedCommand command) => Add(new CommandMoment(command));

    public SharedCommandHandler AddCommandHandler<T>(Action<T> action) where T : class, IBaseSharedCommand =>
        AddCommandHandler(typeof(T).Name, action);

    public SharedCommandHandler AddCommandHandler<T>(string commandName, Action<T> action) where T : class, IBaseSharedCommand
    {
        var handler = new SharedCommandHandler<T> { action = action, commandName = commandName };
        handlers_[commandName] = [.. handlers_.GetValueOrDefault(commandName, []), handler];
        return handler;
    }

    public void RemoveCommandHandler(SharedCommandHandler handler)
    {
        // Disposing comes first: a dispatch that is still walking the old array then skips this
        // handler, although it is no longer registered.
        handler.Dispose();
        DropDisposed(handler.commandName);
    }

    public void RemoveCommandHandler<T>(Action<T> action) where T : class, IBaseSharedCommand =>
        RemoveCommandHandler(typeof(T).Name, action);

    public void RemoveCommandHandler<T>(string commandName, Action<T> action) where T : class, IBaseSharedCommand
    {
        // An unknown name is reported, but a known name without a matching action passes silently.
        // If the same action was added twice, one call removes only the first.
        if (!handlers_.TryGetValue(commandName, out var registered))
            Exc.Report(ExcMap.RUNTIME_ERROR, $"unable to remove handler {commandName} {action}");
        else if (Array.Find(registered, handler => handler is SharedCommandHandler<T> other && other.action == action) is { } found)
            RemoveCommandHandler(found);
    }

    /// <summary>Raises <see cref="CommandExecuted"/> and passes the log to the command's handlers, without calling their actions.</summary>
    public void ProcessCommand(IBaseSharedCommand command, string commandLog) => TryHandleResponse(command, false, commandLog);

    public void InitiateResponse(ISharedCommand command) => TryHandleResponse(command, true, null);

    public void HandleWaitingForResponseChanged()
    {
        if (AllowExecuting())
            RunPending();
    }

    /// <summary>
    /// Tests executing, not ExecutionInProgress, because only executing is still set while the
    /// change events are raised; commands added by their subscribers have to wait.
    /// </summary>
    public bool AllowExecuting() => !queue_.executing && !suspended_;

    /// <summary>
    /// Queues added commands until <see cref="Resume"/>. Used during a load, which would overwrite what an earlier command wrote, and would
    /// lose its write permission to a command that ran in the middle of it.
    /// </summary>
    internal void Suspend() => suspended_ = true;

    /// <summary>Ends the suspension and runs the queued commands.</summary>
    internal void Resume()
    {
        suspended_ = false;
        HandleWaitingForResponseChanged();
    }

    protected override void Initialize()
    {
        AllowModelModification = false;
        sharedModelManager_ = GetSharedObject<ISharedModelManager>();
        timeManager_ = GetSharedObject<ITimeManager>();
        queue_ = GetSharedObject<SharedLogicCommandsQueue>(false) ?? new SharedLogicCommandsQueue();
        pool_ = GetSharedObject<SharedModelMessagePoolHolder>().Get;
        sharedHolder_ = new SharedHolder(pool_, timeManager_, sharedModelManager_, context);
        executor_ = new SharedCommandsExecutor(pool_);
    }

    protected override void DisposeIfInitialized() => AllowModelModification = true;

    private void Add(CommandMoment added)
    {
        added.command.Outcome = CommandOutcome.Waiting;
        if (!AllowExecuting())
        {
            pendingCommands_.Enqueue(added);
            SharedLogWrapper.LogCommand(added.command, added.seq, "Pending timestamp:{0})", added.moment);
            return;
        }

        Run(added);
        // Runs what the command's change events have added. If A's events add B and then C, then
        // A, B and C run in that order before this call returns.
        RunPending();
    }

    private void RunPending()
    {
        // Suspension is tested before each command, since the one before may have started a load;
        // the rest then stay queued until Resume.
        while (!suspended_ && pendingCommands_.TryDequeue(out var next))
            Run(next);
    }

    private void Run(CommandMoment next)
    {
        var command = next.command;
        if (TryExecuteController(command, command.Controller, next.seq))
            TryHandleResponse(command, true, null);
        // Reached after a failure too, unlike the handlers above. The executing flag is already
        // false, so a command that a subscriber adds runs at once, inside this loop.
        foreach (var subscriber in Delegate.EnumerateInvocationList(CommandFinished))
            subscriber.SafeInvoke(command);
    }

    private bool TryExecuteController(ISharedCommand command, ISharedCommandController controller, int seq)
    {
        queue_.ExecutionInProgress = queue_.executing = true;
        var recorder = sharedModelManager_.GetRecorder();
        try
        {
            recorder.activated = false;
            executor_.InitRecorder(recorder);
            AllowModelModification = true;
            // A command object keeps its controller, so a null Manager means a first run; adding
            // the same object again skips this step.
            if (controller.Manager is null)
                controller.Init(sharedHolder_);
            recorder.saveReaction = recorder.activated = true;
            SharedLogWrapper.LogCommand(command, seq, "Execute: {0}", command);

            var valid = controller.Validate(out var refusal);
            if (valid)
                controller.Execute();
            else
                Report(refusal);

            // Closed before RecordStop, so that subscribers to the change events see a finished
            // state and have no write permission. The executing flag stays true until the finally
            // block, so commands they add are queued.
            AllowModelModification = false;
            queue_.ExecutionInProgress = false;
            executor_.RecordStop(recorder, command);
            // Set after the change events, which still see Waiting. A refused command also gets
            // here and returns true, so its handlers are called.
            command.Outcome = valid ? CommandOutcome.Done : CommandOutcome.Refused;
            return true;
        }
        catch (Exception exception)
        {
            // A throw from Validate or Execute skips RecordStop, so no diff is stored and no
            // change events are raised for the command.
            AllowModelModification = recorder.activated = false;
            command.Outcome = CommandOutcome.Failed;
            Exc.Report(ExcMap.SHARED_OBJECT_ERROR, data: ExcMap.RUNTIME_ERROR, exc: exception);
            return false;
        }
        finally
        {
            queue_.ExecutionInProgress = queue_.executing = false;
        }
    }

    private static void Report(ExceptionArgs refusal)
    {
        if (string.IsNullOrEmpty(refusal.key))
            refusal.key = ExcMap.SHARED_OBJECT_ERROR;
        Exc.Report(refusal);
    }

    private void TryHandleResponse(IBaseSharedCommand command, bool invoke, string? commandLog)
    {
        CommandExecuted.SafeInvoke(command);

        // The list is replaced, never changed: handlers may come and go while it is walked.
        if (!handlers_.TryGetValue(command.Name, out var registered))
            return;
        var anyDisposed = false;
        foreach (var handler in registered)
        {
            if (handler.Disposed)
            {
                anyDisposed = true;
                continue;
            }

            // Set before the action runs, so that the action can read it. A null log clears the
            // previous one without raising LogReceived.
            handler.SetCommandLog(commandLog);
            if (invoke)
                handler.Invoke(command);
        }

        if (anyDisposed)
            DropDisposed(command.Name);
    }

    private void DropDisposed(string commandName)
    {
        if (handlers_.TryGetValue(commandName, out var registered))
            handlers_[commandName] = Array.FindAll(registered, handler => !handler.Disposed);
    }
}
