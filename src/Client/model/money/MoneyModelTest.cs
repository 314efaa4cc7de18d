using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;
using SaveSystem;
using SharedModel;

namespace MoneySharedLogic;

/// <summary>
/// A manual test of the player's state without the game, run in the scene of the same name. Up and Down change a balance, and the log shows it;
/// S saves, L loads, R resets.
/// </summary>
public sealed class MoneyModelTest : Component
{
    private Context? context_;

    /// <summary>Null until the deploy is loaded.</summary>
    private SaveSystemController? saves_;
    private IDisposable? watch_;

    private ISharedModelManager Records => context_!.GetSharedObject<ISharedModelManager>();

    protected override void Start()
    {
        context_ = Context.root = new Context("Eternal", null, new Content(), new CachedAssemblyScanner());
        Log.InitTargets([LogTargetType.FullConsoleSync]);
        _ = LocalData.Initialize();
        Localisation.Init();
        context_.shared.Add<EngineUpdateEventController>();
        context_.shared.Add<EngineEventController>();
        context_.shared.Add<EngineTimerManager>();
        context_.events.Subscribe<DeployLoaded>(OnDeployLoaded);

        // They bring the state, the clock, the commands and the save.
        ExecutorAddon.Awake(context_);

        var queue = new TaskQueue { context = context_ };
        queue.Add(new AssetsModelStartTask());
        context_.shared.Add<ContentLoaderModel>().Load(queue);
    }

    protected override void Update()
    {
        // A load or a reset is under way, and would take the change with it.
        if (saves_ is null || !saves_.Validate(out _))
            return;
        if (Input.KeyWentDown(KeyCode.Up))
            Change(5);
        else if (Input.KeyWentDown(KeyCode.Down))
            Change(-1);
        else if (Input.KeyWentDown(KeyCode.S))
            _ = saves_.Save();
        else if (Input.KeyWentDown(KeyCode.L))
            _ = saves_.Load();
        else if (Input.KeyWentDown(KeyCode.R))
            _ = Reset();
    }

    protected override void OnDestroy()
    {
        context_?.Dispose();
        Log.Dispose();
    }

    private void OnDeployLoaded()
    {
        saves_ = context_!.GetSharedObject<SaveSystemController>();
        saves_.OnDataLoaded += LogBalance;
        WatchBalances();
        _ = saves_.Load();
    }

    private void WatchBalances()
    {
        watch_?.Dispose();
        watch_ = Records.GetMap<MoneySharedModel>().ManageNowAndNew((money, removed) =>
        {
            if (!removed)
                money.ValueChangedEvent.Subscribe(args => Log.Info("Money {0} changed: {1} => {2}", args.sender, args.oldValue, args.newValue));
        });
    }

    private async Task Reset()
    {
        await saves_!.Reset();
        if (saves_.Disposed)
            return;
        WatchBalances();
        LogBalance();
    }

    private void Change(int amount)
    {
        context_!.GetSharedObject<ISharedCommandsManager>().Add(new AddMoneyCommand(Money.TestMoney, amount, "test"));
        LogBalance();
    }

    private void LogBalance() => Log.Info("Balance of money {0}: {1}", Money.TestMoney, MoneyUtils.GetValue(Records, Money.TestMoney));
}
