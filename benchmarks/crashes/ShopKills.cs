using MoneySharedLogic;
using Quarn.Game;
using Quarn.Game.Scripting;
using SaveSystem;
using SharedModel;
using Shop;

namespace Quarn.Benchmarks.Crashes;

/// <summary>
/// Kills the whole game while it buys purses in the test store, and while a start delivers what a kill has left. Once nothing is
/// pending, the coins must be exactly what the payments in the store's books have bought.
/// </summary>
internal sealed class ShopKills : IDisposable
{
    /// <summary>The cell whose button is "PayPurse".</summary>
    private const int PurseCell = 6;

    // Long frames, so that most of the time goes into purchases and little into the animations between them.
    private const float FrameSeconds = 0.2f;

    private static readonly TimeSpan OpenPurchaseFrame = TimeSpan.FromMilliseconds(8);

    private readonly string folder;
    private readonly HeadlessHost host;
    private readonly ScriptedPlayer player;

    private ShopKills(string folder)
    {
        this.folder = folder;
        CompileConstants.RETAIL = false;

        // In a wide window the shop shows the purse without scrolling.
        host = new HeadlessHost(GameSetup.Options with { DataFolder = folder, Width = GameSetup.WideSize.Width, Height = GameSetup.WideSize.Height });
        player = new ScriptedPlayer(host.Input);
    }

    public static int Run(string[] arguments)
    {
        int beforeSave = 0, beforeConfirmation = 0, duringStart = 0;
        int result = KillLoop.Run("shop-kills", arguments, BuyUntilKilled, (folder, wasStarting) =>
        {
            if (ReadBooks(folder).Find(entry => !entry.IsConfirmed) is { } open)
            {
                bool isSaved = ReadSave(folder, SaveSystemController.IDENTIFIER)?.Contains(open.Transaction) == true;
                Interlocked.Increment(ref isSaved ? ref beforeConfirmation : ref beforeSave);
            }

            if (wasStarting)
                Interlocked.Increment(ref duringStart);
        });

        Console.WriteLine($"kills between payment and save: {beforeSave}, between save and confirmation: {beforeConfirmation}, "
            + $"while a start delivered: {duringStart}");

        // A run that never met both gaps has shown nothing.
        return beforeSave > 0 && beforeConfirmation > 0 ? result : 1;
    }

    public void Dispose() => host.Dispose();

    private static void BuyUntilKilled(string folder)
    {
        using var game = new ShopKills(folder);
        game.Buy();
    }

    /// <summary>A kill between two renames leaves only the previous copy.</summary>
    private static string? ReadSave(string folder, string identifier)
    {
        string current = Path.Combine(folder, "saves", identifier);
        return Array.Find([current, current + ".previous"], File.Exists) is { } path ? File.ReadAllText(path) : null;
    }

    private static List<TestStoreBooks.Entry> ReadBooks(string folder) =>
        ReadSave(folder, TestStoreBooks.Identifier) is { } text ? JsonRecords.Read<Books>(text).Payments : [];

    private void Buy()
    {
        var payments = ReadBooks(folder);
        bool isPending = payments.Exists(entry => !entry.IsConfirmed);
        TestStore.AnswerInAdvance = TestStoreAnswer.Pay;
        Preferences.SetInt("Tutorial", 1);
        Do(ScriptedPlayer.WaitUntil(() => LocalData.CheckInitialization(silent: true), "the local data"), 1 / 60f);
        LocalData.SetValue("GDPRAccepted", true);
        SaveSystemController? saves = null;
        Do(ScriptedPlayer.WaitUntil(() => Context.root.TryFindServiceDebug(out saves) && saves.WhenLoaded.IsCompleted, "the save"), 1 / 60f);

        // As in a window: the disk works while the next frames run.
        Background.RunsInDelivery = false;
        if (isPending)
            KillLoop.TellRecovering();
        while (isPending && !IsSettled())
            host.Step();

        var purse = saves!.context.content!.GetMap<ShopInnerItemsEntry>().Values.First(item => item.Index == PurseCell).ShopItem.Entry!;
        int coinsInPurse = purse.Bonuses.Item(0).Bonus.Entry!.Elements.Item(0).Value;
        int Coins() => MoneyUtils.GetValue(saves.GetSharedObject<ISharedModelManager>(), QuarnGameContentMoney.Coins);
        KillLoop.Tell(Coins() == coinsInPurse * payments.Count ? payments.Count : KillLoop.Damaged);

        Click("Shop");
        Click("PayPurse");
        while (true)
        {
            // Frames take their time while a purchase is open, as in a window. The disk may need any number of them.
            foreach (var _ in ScriptedPlayer.WaitFor("Thanks", float.PositiveInfinity))
            {
                Thread.Sleep(OpenPurchaseFrame);
                host.Step(1, FrameSeconds);
            }

            int thanked = Coins() / coinsInPurse;
            Click("Thanks");
            Click("PayPurse");

            // The kill follows this line within a few frames, and so meets the next purchase.
            KillLoop.Tell(thanked);
        }
    }

    /// <summary>The books on disk hold no unconfirmed payment.</summary>
    private bool IsSettled()
    {
        var books = new TestStoreBooks();
        var loading = books.Load(damage => throw new InvalidDataException(damage));
        while (!loading.IsCompleted)
            host.Step();
        loading.GetAwaiter().GetResult();
        return books.Entries.All(entry => entry.IsConfirmed);
    }

    /// <summary>Waits without a limit in game time: the frames race ahead of whatever loads in the background.</summary>
    private void Click(string element) => Do(ScriptedPlayer.WaitFor(element, float.PositiveInfinity).Concat(player.Click(element)));

    private void Do(IEnumerable<Frame> step, float frameSeconds = FrameSeconds)
    {
        foreach (var _ in step)
            host.Step(1, frameSeconds);
    }

    private sealed class Books
    {
        public List<TestStoreBooks.Entry> Payments = [];
    }
}
