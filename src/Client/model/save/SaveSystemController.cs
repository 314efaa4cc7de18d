using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedCommand;
using SharedModel;

namespace SaveSystem;

/// <summary>Saves the player's state to the device and loads it.</summary>
public sealed class SaveSystemController : SharedObjectWithDisposeFlagCheck
{
    public const string IDENTIFIER = "SharedModel.dat";

    /// <summary>In seconds. A virus scanner or a backup may refuse a save for a moment, and players need not hear of that.</summary>
    private const double LongestRefusal = 5;

    /// <summary>Selects <see cref="LegacySaveSerializer"/>. Read when the service starts.</summary>
    public static bool useLegacySerializer;

    private readonly TaskCompletionSource loaded_ = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly List<SharedModelMessage> cachedData_ = [];
    private ISharedModelManager manager_ = null!;
    private ISharedModelMessagePool pool_ = null!;
    private SharedCommandsManager commandsManager_ = null!;
    private ISerializer serializer_ = null!;

    /// <summary>True while the saved state is being read or replaced. Saving is refused meanwhile.</summary>
    private bool lockFlag_;

    /// <summary>True when the save file could neither be read in full nor be moved aside. Saving would destroy it.</summary>
    private bool protectsFile_;

    private bool collectingFails_;

    /// <summary>Since when every save has failed, in real seconds; null while saving works.</summary>
    private double? failsSince_;

    /// <summary>True from the message that saving fails until the next save that succeeds.</summary>
    private bool toldOfFailure_;

    /// <summary>Raised when a load has ended, whether or not there was something to load.</summary>
    public event Action? OnDataLoaded;

    /// <summary>A task that completes in a later frame than <see cref="OnDataLoaded"/>, when all of that event's handlers have run.</summary>
    public Task WhenLoaded => loaded_.Task;

    /// <summary>Enables automatic saving. Off until the first load: the fresh state must not replace the saved one.</summary>
    public bool EnableAutoSave { get; set; }

    /// <summary>True when the state has changed since it was last saved.</summary>
    public bool DirtyFlag { get; set; }

    public bool Validate(out string? errorMessage)
    {
        errorMessage = lockFlag_ ? "Another process is running" : null;
        return errorMessage is null;
    }

    /// <summary>Saves the state if it has changed. The task completes when it is on disk, or when writing has failed and will be retried.</summary>
    public Task Save()
    {
        if (!DirtyFlag)
            return Task.CompletedTask;
        if (Validate(out var error))
            return SaveNow();

        // Not through the log: its file is written on such occasions, too.
        EngineConsole.Warn("Failed to save player data: " + error);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Saves the current state. Returns true once it would survive a crash; false before the load, while another operation holds the file, and
    /// when writing fails. Await the task; never block on it.
    /// </summary>
    public Task<bool> SaveDurably() => EnableAutoSave && Validate(out _) ? SaveNow() : Task.FromResult(false);

    /// <summary>Loads the saved records into the state. Records that the file lacks stay as they are. Commands are queued meanwhile.</summary>
    public async Task Load()
    {
        if (!Validate(out var error))
        {
            EngineConsole.Warn("Failed to load player data: " + error);
            return;
        }

        EnableAutoSave = lockFlag_ = true;
        commandsManager_.Suspend();
        try
        {
            var saved = await Read();
            if (Disposed)
                return;
            var problem = Apply(saved.data ?? []) ?? saved.problem;
            if (problem is not null)
                await KeepUnreadFile(problem, saved.previousHasProblem);

            // The first text of a process takes a tenth of a second. Behind the loading screen nobody notices.
            GetSerializedData();
            if (saved.data is not null)
                Log.Info("Player data loaded.");
        }
        catch (Exception exception)
        {
            Log.Error("Error during loading process");
            Log.Exception(exception);
        }
        finally
        {
            if (!Disposed)
                EndLoading();
        }
    }

    /// <summary>Deletes the saved state and starts a fresh one. Services may still hold records of the old one.</summary>
    public async Task Reset()
    {
        if (!Validate(out var error))
            throw new InvalidOperationException(error);
        lockFlag_ = true;
        try
        {
            await SaveStorage.Delete(IDENTIFIER);
            if (!Disposed)
                manager_.Clear();
        }
        finally
        {
            lockFlag_ = false;
        }
    }

    /// <summary>Deletes the save and restarts the game as a new player.</summary>
    [DebugMethod]
    public async Task ResetDebug()
    {
        await Reset();
        Scenes.Load("Awake", SceneLoadMode.Single);
    }

    /// <summary>
    /// Replaces the save with another player's state; the old one becomes the previous copy. Returns true when the text was accepted: from then
    /// on this run saves nothing more, and the first scene has to be loaded again.
    /// </summary>
    public async Task<bool> Overwrite(string payload)
    {
        if (!Validate(out var error))
        {
            EngineConsole.Warn("Failed to save player data: " + error);
            return false;
        }

        lockFlag_ = true;
        try
        {
            await serializer_.Overwrite(payload);
            return true;
        }
        catch (Exception exception)
        {
            lockFlag_ = false;
            Exc.Report(ExcMap.RUNTIME_ERROR, "The saved state cannot be replaced", this, exc: exception);
            return false;
        }
    }

    /// <summary>One full message for each record of the state.</summary>
    public List<SharedModelMessage> CollectData()
    {
        cachedData_.Clear();
        foreach (var node in manager_.Data)
            foreach (var model in node.GetObjects())
                cachedData_.Add(GetMessage(model));
        return cachedData_;
    }

    public SharedModelMessage GetMessage(AbstractSharedModel model)
    {
        var message = pool_.Get(SharedLogicTypesMap.GetMessageType(model.TypeId), (model as IIdentifiable)?.Id);
        message.Read(model);
        return message;
    }

    /// <summary>The text that a save would store now.</summary>
    public string GetSerializedData()
    {
        try
        {
            return serializer_.Serialize(CollectData());
        }
        finally
        {
            ReleaseData();
        }
    }

    protected override void Initialize()
    {
        serializer_ = useLegacySerializer ? new LegacySaveSerializer() : new JsonSaveSerializer();
        serializer_.SetPath(IDENTIFIER);
        manager_ = GetSharedObject<ISharedModelManager>();
        pool_ = GetSharedObject<SharedModelMessagePoolHolder>().Get;
        commandsManager_ = GetSharedObject<SharedCommandsManager>();
        Subscribe(
            () => commandsManager_.CommandExecuted += CommandExecutedHandler,
            () => commandsManager_.CommandExecuted -= CommandExecutedHandler);
    }

    protected override void OnDispose() => loaded_.TrySetCanceled();

    [ResetsStatics]
    private static void ResetStatics() => useLegacySerializer = false;

    private void CommandExecutedHandler(IBaseSharedCommand command) => DirtyFlag = true;

    private async Task<bool> SaveNow()
    {
        if (protectsFile_)
        {
            TellLastingFailure();
            return false;
        }

        try
        {
            await StartSaving();
            (failsSince_, toldOfFailure_) = (null, false);
            if (SaveSystemDeveloperSettings.log)
                Log.Info("Player data saved.");
            return true;
        }
        catch
        {
            // It is in the log already. The next save tries again.
            DirtyFlag = true;
            TellLastingFailure();
            return false;
        }
    }

    /// <summary>Tells the player that nothing is saved, once the disk has refused for some time: it is full or read-only, or belongs to somebody else.</summary>
    private void TellLastingFailure()
    {
        failsSince_ ??= Time.RealSinceStart;
        if (toldOfFailure_ || Time.RealSinceStart - failsSince_ < LongestRefusal)
            return;
        toldOfFailure_ = true;
        Exc.Report(ExcMap.FREE_SPACE_ERROR);
    }

    /// <summary>Serializes the state synchronously. Changes made while the file is written go into the next save.</summary>
    private Task StartSaving()
    {
        DirtyFlag = false;
        try
        {
            var saving = serializer_.Save(CollectData());
            collectingFails_ = false;
            return saving;
        }
        catch (Exception exception) when (!collectingFails_)
        {
            collectingFails_ = true;
            Log.Error("Error during saving process");
            Log.Exception(exception);
            throw;
        }
        finally
        {
            ReleaseData();
        }
    }

    private void ReleaseData()
    {
        foreach (var message in cachedData_)
            message.Reset();
        cachedData_.Clear();
    }

    /// <summary>Reads the save. Never completes synchronously: the game starts the state's listeners after it has requested the load.</summary>
    private async Task<SavedData<List<SharedModelMessage>>> Read()
    {
        try
        {
            return await serializer_.Load<List<SharedModelMessage>>();
        }
        catch (Exception exception)
        {
            await Task.Yield();
            return new(null, exception.ToString());
        }
    }

    /// <summary>Writes the messages into the state. One that fails does not keep the others from their records.</summary>
    /// <returns>The first failure.</returns>
    private string? Apply(List<SharedModelMessage> messages)
    {
        string? problem = null;
        AbstractSharedModel.allWritable = true;
        try
        {
            foreach (var message in messages)
            {
                if (message is null)
                    continue;
                try
                {
                    message.manager = manager_;
                    message.Write();
                }
                catch (Exception exception)
                {
                    problem ??= $"{message.GetType().Name} {message.Id}: {exception.Message}";
                }
            }
        }
        finally
        {
            AbstractSharedModel.allWritable = false;
        }

        return problem;
    }

    /// <summary>
    /// Renames the file, so that what this version does not understand is not lost, and saves what it does. The file must
    /// not become the previous copy: that one is good.
    /// </summary>
    /// <param name="withPrevious">The previous copy was needed and has a problem too, so it is kept as well.</param>
    private async Task KeepUnreadFile(string problem, bool withPrevious)
    {
        Exc.Report(ExcMap.RUNTIME_ERROR, "Error during loading process", IDENTIFIER, problem);
        try
        {
            if (withPrevious)
                await SaveStorage.SetPreviousAside(IDENTIFIER);
            await SaveStorage.SetAside(IDENTIFIER);
            if (!Disposed)
                _ = SaveNow();
        }
        catch (Exception exception)
        {
            protectsFile_ = true;
            EngineConsole.Error($"The player's state is not saved in this run, to protect a file that cannot be moved: {exception.Message}");
        }
    }

    private void EndLoading()
    {
        if (!CompileConstants.RELEASE)
            GetSharedObject<ITimeManager>().SetTimeOffset(manager_.GetNode<TimeSharedModel>().TimeOffset);
        lockFlag_ = false;
        commandsManager_.Resume();
        OnDataLoaded.SafeInvoke();
        loaded_.TrySetResult();
    }
}
