using HttpNetwork;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SaveSystem;
using SystemUI;

namespace StartingCharacters;

/// <summary>Lets testers store the player's state on the administration server, and load such a state in place of their own.</summary>
public sealed class StartingCharactersController : SharedObjectWithDisposeFlagCheck
{
    private readonly List<WebRequestTask> running_ = [];
    private TaskQueue? createCharacterQueue_;
    private string adminUrl_ = "";
    private List<StartingCharacterData>? characters_;
    private LoadStartingCharactersListTask? listTask_;

    /// <summary>The list that was received last. While there is none, reading this requests it.</summary>
    public List<StartingCharacterData>? Characters
    {
        get
        {
            if (characters_ is null && listTask_ is null)
                GetAllCharacters();
            return characters_;
        }
    }

    /// <summary>The reason why no request can start now, or null if one can.</summary>
    private string? Obstacle =>
        !HttpRequestUtils.IsSafeAddress(adminUrl_) ? "No administration server is configured."
        : !GetSharedObject<SaveSystemController>().WhenLoaded.IsCompletedSuccessfully ? "The game has not loaded yet."
        : null;

    public void Create(string title)
    {
        if (ShowObstacle())
            return;
        if (createCharacterQueue_ is not null)
        {
            Log.Info("Character creation in progress");
            return;
        }

        var task = new CreateStartingCharacterTask(adminUrl_, title);
        var queue = createCharacterQueue_ = new TaskQueue("Create starting character") { context = context };
        queue.Completed += _ => OnCreationComplete(task.success);
        queue.Add(task);
        queue.Start();
    }

    /// <summary>Replaces the save by that of a starting character, and restarts the game.</summary>
    public void Load(int id)
    {
        if (ShowObstacle())
            return;
        var task = new LoadStartingCharacterTask(adminUrl_, id);
        Run(task, () => Apply(task.data));
    }

    /// <summary>Requests the list, cancelling an earlier request whose response could be out of date.</summary>
    public void GetAllCharacters()
    {
        if (Obstacle is not null)
            return;
        if (listTask_ is not null)
        {
            running_.Remove(listTask_);
            listTask_.Dispose();
        }

        Run(listTask_ = new LoadStartingCharactersListTask(adminUrl_), OnListComplete);
    }

    protected override void Initialize() => adminUrl_ = ProjectConfigs.Get<ServerConfig>()?.adminURL ?? "";

    protected override void OnDispose()
    {
        createCharacterQueue_?.Dispose();
        running_.ForEach(task => task.Dispose());
    }

    private bool ShowObstacle()
    {
        if (Obstacle is not { } message)
            return false;
        MessageBroadcaster.ReportInfo(message);
        return true;
    }

    private void Run(WebRequestTask task, Action onComplete)
    {
        running_.Add(task);
        task.Completed += _ =>
        {
            running_.Remove(task);
            onComplete();
        };
        task.Init(context);
        task.Start();
    }

    private void OnCreationComplete(bool success)
    {
        createCharacterQueue_!.Dispose();
        createCharacterQueue_ = null;
        if (!success)
            return;
        MessageBroadcaster.ReportInfo("Starting character created!");
        GetAllCharacters();
    }

    private void OnListComplete()
    {
        (characters_, listTask_) = (listTask_!.data, null);
        context.InvokeEvent<DebugMethodRefreshGlobalEvent>(bubbleUp: true, fallDown: true);
    }

    /// <summary>Overwrites the save and restarts the game. The save system validates the text, and reports it if it is invalid.</summary>
    private async void Apply(StartingCharacterData? character)
    {
        if (character?.json is { } save && await GetSharedObject<SaveSystemController>().Overwrite(save) && !Disposed)
            Scenes.Load(Scenes.All[0].Name, SceneLoadMode.Single);
    }
}
