/*
 * Sets up a player whose saves land in a temporary folder, and drives the save service by stepping
 * the host. The constructor creates the folder and starts a state. Restart replaces State and
 * Saves but keeps the folder, so the new state finds what the old one left there. A State, Saves
 * or Host fetched before a restart is therefore stale afterwards.
 */
using SaveSystem;

namespace Quarn.Client.Tests.Model.Save;

/// <summary>A player's state with its save services, and a folder that outlives a restart.</summary>
internal sealed class SavedGame : IDisposable
{
    private const int LongestWait = 20;

    private readonly string data = Directory.CreateTempSubdirectory("quarn-save-").FullName;

    public SavedGame()
    {
        Directory.CreateDirectory(Folder);
        Start();
    }

    public PlayerState State { get; private set; } = null!;

    public SaveSystemController Saves { get; private set; } = null!;

    public HeadlessHost Host => State.Playground.host;

    public string Folder => Path.Combine(data, "saves");

    public string Current => Path.Combine(Folder, SaveSystemController.IDENTIFIER);

    public string Previous => Current + ".previous";

    public string Aside => Current + ".aside1";

    /// <summary>Also checks what every load promises: one event, never inside the call.</summary>
    public SavedGame Load()
    {
        var told = 0;
        void Count() => told++;
        Saves.OnDataLoaded += Count;
        var loading = Saves.Load();
        Assert.Equal(0, told);
        Await(loading);
        Saves.OnDataLoaded -= Count;
        Assert.Equal(1, told);
        Host.Step(2);
        return this;
    }

    /// <summary>Quits in the normal way, starts and loads.</summary>
    public void Restart()
    {
        Host.Quit();
        State.Dispose();
        Start();
        Load();
    }

    public void Earn(int amount) => State.Run(new QuarnSharedModule.AddMoneyCommand(1, amount, "test", 0, 0));

    /// <summary>
    /// A task that ends by failure or cancellation also fails the assertion, since only
    /// IsCompletedSuccessfully is accepted.
    /// </summary>
    public void Await(Task task) => Assert.True(Host.StepUntil(() => task.IsCompleted, LongestWait) && task.IsCompletedSuccessfully);

    public bool Await(Task<bool> task)
    {
        // The cast selects the Task overload; without it this method would call itself without
        // end.
        Await((Task)task);
        return task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        State.Dispose();
        Directory.Delete(data, recursive: true);
    }

    private void Start()
    {
        State = new PlayerState(data);
        new SaveSystemModuleController().Execute(State.Context);
        Saves = State.Context.shared.Get<SaveSystemController>();
    }
}
