/*
 * Tests how the debug menu collects, orders, draws and calls commands, using only the nested Bank
 * class and no loaded game. Bank's static commands write what they were called with to Calls, and
 * its argument provider forwards to a delegate that a test can replace before it opens or
 * refreshes the menu. Both are static because the marked methods are, so the constructor resets
 * them, and they rely on xUnit running the tests of one class one after another.
 */
using ObrelEngine.Utils;

namespace Quarn.Game.Tests.Devtools;

public sealed class RegistryTests : IDisposable
{
    private static readonly List<string> Calls = [];
    private static Action<DebugMethodArguments> provide = null!;

    private readonly SampleScanner scanner = new(typeof(Bank));
    private readonly Tester tester;

    public RegistryTests()
    {
        Calls.Clear();
        // Set before the menu exists. With three presets, Bank.Pay has four rows: the plain one
        // and one for each preset.
        provide = arguments => Offer(arguments, 3);
        tester = Tester.WithMethodsOf(scanner);
    }

    public void Dispose() => tester.Dispose();

    /// <summary>
    /// A single preset makes no row of its own but fills the plain one, hence the call "1 0".
    /// Several presets give a row each, and the plain row starts with the first value. After Skip
    /// the presets belong to amount, hence "0 1". A provider that throws loses what it had offered,
    /// and both arguments stay 0.
    /// </summary>
    [Theory]
    [InlineData("one", "", "Bank.Pay.moneyp1 Bank.Pay.amount", "1 0")]
    [InlineData("three", "bank.payp11 bank.payp22 bank.payp33", "Bank.Pay.moneyp1 Bank.Pay.moneyp2 Bank.Pay.moneyp3 Bank.Pay.amount", "1 0")]
    [InlineData("skip", "bank.payp11 bank.payp22", "Bank.Pay.money Bank.Pay.amountp1 Bank.Pay.amountp2", "0 1")]
    [InlineData("throws", "", "Bank.Pay.money Bank.Pay.amount", "0 0")]
    public void AProviderGivesTheSameRowsAndKeysAfterEachRefresh(string provider, string presetRows, string keys, string plainCall)
    {
        provide = arguments =>
        {
            // Passes over money, so the next argument added is amount.
            if (provider == "skip")
                arguments.Skip();
            // Offers before throwing, to show that presets already given are dropped as well.
            Offer(arguments, provider switch { "one" => 1, "skip" => 2, _ => 3 });
            if (provider == "throws")
                throw new InvalidOperationException();
        };
        tester.Open();
        // Two refreshes, because rows or keys that piled up would show in the joined strings
        // below.
        tester.Press("Refresh");
        tester.Press("Refresh");
        tester.Run("Bank.Pay");

        var pay = Tester.Menu!.Caller!.methods.Find(method => method.name == nameof(Bank.Pay))!;
        // A hash ends in the preset's name and value: p2 with value 2 gives bank.payp22.
        Assert.Equal(presetRows, string.Join(' ', Tester.Rows.Where(row => row.fixedValue is not null).Select(row => row.hash)));
        Assert.Equal(keys, string.Join(' ', pay.arguments!.SelectMany(editors => editors.list).Select(editor => editor.key)));
        Assert.Equal([plainCall], Calls);
        Assert.Empty(tester.Reports);
    }

    [Fact]
    public void EachRowKeepsItsOwnValues()
    {
        tester.Open();
        tester.Type("filter", "payp1");
        tester.Type("amount", "10");
        tester.Type("filter", "payp2");
        tester.Type("amount", "20");

        // All four rows are drawn now, and the plain one is the first.
        tester.Run("Bank.Pay", ("money", 3), ("amount", 30));
        // Nothing is typed in between, so a second "3 30" shows that the row has kept its input
        // after a call.
        tester.Press("Bank.Pay");
        foreach (var preset in (string[])["payp1", "payp2"])
        {
            tester.Type("filter", preset);
            tester.Press("Bank.Pay");
        }

        // The preset rows take money from the preset and amount from what was typed under their
        // own filter. The 30 of the plain row has not reached them.
        Assert.Equal(["3 30", "3 30", "1 10", "2 20"], Calls);
    }

    /// <summary>
    /// Throw comes first through its sort value. The others follow by method name, not by caption:
    /// "Open an account" stands between Odd and Pay because its method is OpenAccount.
    /// </summary>
    [Fact]
    public void MethodsAreOrderedBySortValueAndNameAndALabelIsCalledInEveryPass()
    {
        tester.Open();
        var methods = Tester.Menu!.Caller!.methods;
        Assert.Equal(["Bank.Throw", "Bank.Clock", "Bank.Odd", "Open an account", "Bank.Pay"], methods.Select(method => method.guiName));
        Assert.Equal(new Color(1, 0, 0, 1), methods[0].color);

        tester.Press("Common");
        tester.Game.Host.Step();
        // The label can hold the present frame's number only if Clock was called during the step
        // just made.
        Assert.Equal($"frame {Time.FrameCount}", methods[1].label);
    }

    /// <summary>
    /// Throw has to be reported with its own exception, not with the wrapper that reflection puts
    /// round it. Odd has a parameter without an editor, so the call fails on the number of
    /// arguments before its body runs.
    /// </summary>
    [Theory]
    [InlineData("Bank.Throw", typeof(NotSupportedException))]
    [InlineData("Bank.Odd", typeof(System.Reflection.TargetParameterCountException))]
    public void AFailingCommandGivesOneReportWithItsOwnException(string command, Type failure)
    {
        tester.Open();
        tester.Run(command);
        // A failure must not stop later commands. This is the only call that gets recorded.
        tester.Run("Bank.Pay");
        Assert.Equal((ExcMap.RUNTIME_ERROR, failure), (Assert.Single(tester.Reports).key, tester.Reports[0].exc!.GetType()));
        Assert.Single(Calls);
    }

    [Fact]
    public void AMissingServiceIsMadeInTheRootOnceTheGameHasLoaded()
    {
        tester.Open();
        tester.Run("Open an account");
        // The second press has to reach the same Bank as the first, or the count would stay at 1.
        tester.Press("Open an account");
        Assert.True(Context.root.shared.TryGet<Bank>(out var bank));
        Assert.Equal(2, bank.Accounts);
    }

    [Fact]
    public void OldRowsStayWhileARegistryLoadsOnAnotherThread()
    {
        tester.Open();
        var old = Tester.Menu!.Caller;
        var providerThreads = new HashSet<int>();
        // Replaced after opening, so only calls made for the new registry are recorded.
        provide = _ => providerThreads.Add(Environment.CurrentManagedThreadId);
        // From here the scanner queues its answers instead of giving them at once.
        scanner.Delayed = [];
        tester.Press("Refresh");
        tester.Run("Bank.Pay");
        Assert.Equal((old, 1, false), (Tester.Menu.Caller, Calls.Count, tester.Sees("Common")));

        // Join ends each thread before the next frame, so the outcome does not depend on timing.
        // The loop also serves scans that an earlier answer has led to.
        while (scanner.Delayed.TryDequeue(out var answer))
        {
            var thread = new Thread(() => answer());
            thread.Start();
            thread.Join();
            tester.Game.Host.Step();
        }

        Assert.True(tester.Sees("Common"));
        Assert.NotSame(old, Tester.Menu.Caller);
        // The scan answers came on other threads, yet the provider may run only on the thread that
        // steps the game.
        Assert.Equal([Environment.CurrentManagedThreadId], providerThreads);
    }

    /// <summary>
    /// The scale does not simply grow with the density: 20 gives the same 1 as 855, while 305 gives
    /// half.
    /// </summary>
    [Theory]
    [InlineData(20, 1)]
    [InlineData(305, 0.5f)]
    [InlineData(420, 0.75f)]
    [InlineData(855, 1)]
    public void TheFirstScaleFollowsTheScreensDensity(float dpi, float scale) => Assert.Equal(scale, DebugMethodCallerUi.DefaultScale(dpi));

    /// <summary>
    /// A count of 2 offers p1 with value 1 and p2 with value 2, for the next argument in line.
    /// </summary>
    private static void Offer(DebugMethodArguments arguments, int count)
    {
        var presets = arguments.AddArgument(ParameterValueType.Custom, "");
        for (var i = 1; i <= count; i++)
            presets.AddValue($"p{i}", i);
    }

    public sealed class Bank : SharedObject
    {
        public int Accounts { get; private set; }

        [DebugMethod]
        public static void Pay(int money, int amount) => Calls.Add($"{money} {amount}");

        /// <summary>
        /// The presets offered here turn up on Pay.
        /// </summary>
        [DebugMethodArguments]
        public static void PayArgs(DebugMethodArguments arguments) => provide(arguments);

        [DebugMethod(1, 1, 0, 0)]
        public static void Throw() => throw new NotSupportedException();

        [DebugMethod]
        public static string Clock() => $"frame {Time.FrameCount}";

        [DebugMethod]
        public static void Odd(DateTime withoutEditor) => Calls.Add("odd");

        [DebugMethod("Open an account")]
        public void OpenAccount() => Accounts++;
    }
}
