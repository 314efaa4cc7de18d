/*
 * Measures money commands, durable saves and loads on one shared model. The constructor sets up
 * the context and loads the state once, and Run then calls the measurements in a fixed order that
 * matters: records pile up, so saving is measured with 100 before 2000, and loading works on what
 * the last save left. Finish steps the host until a task is done, and all waiting goes through it.
 */
using System.Diagnostics;
using MoneySharedLogic;
using ObrelEngine.Utils;
using SaveSystem;
using SharedModel;
using SharedModelBase;

namespace Quarn.Benchmarks.Model;

/// <summary>What commands, saving and loading cost.</summary>
internal sealed class StateMeasurement : IDisposable
{
    private const int Commands = 1_000_000;
    private const int Repetitions = 200;

    /// <summary>
    /// Field initialisers run in the order of their text, so the host exists before the context is
    /// created. Dispose takes them down the other way round.
    /// </summary>
    private readonly HeadlessHost host = new(new HostOptions { GameAssemblies = [typeof(Context).Assembly] });
    private readonly Context context = Context.root = new Context("Eternal", null, null, new CachedAssemblyScanner());
    private readonly SharedCommandsManager commands;
    private readonly SaveSystemController saves;

    private StateMeasurement()
    {
        Background.RunsInDelivery = false;
        // The add-on runs first, because the command manager is fetched from the shared objects
        // right after it.
        new ShardLogicAddon().Execute(context);
        commands = context.shared.Get<SharedCommandsManager>();
        saves = context.shared.Add<SaveSystemController>();
        Finish(saves.Load());
    }

    public static int Run(string[] arguments)
    {
        using var state = new StateMeasurement();
        state.MeasureCommands();
        state.MeasureSaving(100);
        state.MeasureSaving(2000);
        state.MeasureLoading();
        return 0;
    }

    public void Dispose()
    {
        context.Dispose();
        host.Dispose();
    }

    private void MeasureCommands()
    {
        long heard = 0;
        Earn(1);
        // Three listeners raise the same counter: on the value, on the global event and on the
        // executed command. It is not reset between rounds, so the printed number keeps growing.
        MoneySharedHelper.GetOrAddMoneyModel(commands.SharedModelManager, 1).ValueChangedEvent.Subscribe(_ => heard++);
        context.events.Subscribe<MoneyChangedGlobalEvent>(() => heard++);
        commands.CommandExecuted += _ => heard++;

        for (int round = 1; round <= 3; round++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            var clock = Stopwatch.StartNew();
            for (int i = 0; i < Commands; i++)
                Earn(1);
            // Speed and bytes are fixed before the line is printed, since that forces a full
            // collection. Memory in use after each round shows whether a million commands leave
            // something behind.
            double perSecond = Commands / clock.Elapsed.TotalSeconds;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            Console.WriteLine($"money commands, million {round}: {perSecond:N0} a second, {bytes / Commands} bytes each, "
                + $"{GC.GetTotalMemory(forceFullCollection: true) / 1024:N0} KB in use afterwards, {heard:N0} events heard");
        }
    }

    private void MeasureSaving(int records)
    {
        // Number 1 is in use already, so new ones start at 2. Commands go on until the model holds
        // enough records; on the second call the loop first passes over the numbers of the first.
        for (int money = 2; Records() < records; money++)
            Earn(money);

        List<double> taken = [], flushed = [];
        long bytes = 0;
        // The index runs from -200 to 199: the 200 saves below zero warm up and are not recorded.
        for (int i = -Repetitions; i < Repetitions; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            var clock = Stopwatch.StartNew();
            var saving = saves.SaveDurably();
            // Read when the call returns its task, this is the time the caller is held up. The
            // same clock is read again after Finish, so the second figure includes the first.
            double onMainThread = clock.Elapsed.TotalMilliseconds;
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            Finish(saving);
            if (i < 0)
                continue;
            taken.Add(onMainThread);
            flushed.Add(clock.Elapsed.TotalMilliseconds);
        }

        Timings.Print($"save of {records} records ({saves.GetSerializedData().Length / 1024} KB, {bytes / 1024} KB of garbage), main thread", taken);
        Timings.Print($"save of {records} records, until flushed", flushed);
    }

    /// <summary>
    /// The label is made before the measuring starts, so its count is that of the full model.
    /// Clearing before each load makes the load build all records anew.
    /// </summary>
    private void MeasureLoading() => Timings.Measure($"load of {Records()} records", Repetitions, () =>
    {
        commands.SharedModelManager.Clear();
        Finish(saves.Load());
    });

    private int Records() => commands.SharedModelManager.Data.Sum(node => node.GetObjects().Count());

    private void Earn(int money) => commands.Add(new QuarnSharedModule.AddMoneyCommand(money, 1, "benchmark", 0, 0));

    private void Finish(Task task)
    {
        while (!task.IsCompleted)
            host.Step();
    }
}
