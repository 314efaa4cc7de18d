/*
 * Tests saving the current game as a starting character, listing such characters and loading one,
 * by way of the debug menu and a local administration server. Start brings a game to its open
 * menu, CreateWith stores a character and waits for the list, and ExpectOneReport checks and
 * clears the reports, so it can be used again within a test. The server outlives the games, which
 * lets one game load what another has stored. Its Trouble hook replaces the answers: a hook that
 * returns null leaves a request unanswered, and no hook means normal service.
 */
using Newtonsoft.Json.Linq;
using ObrelEngine.Utils;
using Quarn.Testing;
using QuarnGameBase;
using SaveSystem;
using StartingCharacters;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Devtools;

public sealed class StartingCharacterTests : IDisposable
{
    private const string Create = "StartingCharacters.Create";
    private const string Load = "StartingCharacters.Load";
    /// <summary>
    /// Start of the success message. The failure test counts its appearances to prove that no
    /// creation went through.
    /// </summary>
    private const string Created = "Starting character created";
    /// <summary>
    /// Sent with status 200: the request succeeds, but the body is not JSON.
    /// </summary>
    private const string LoginPage = "<html>Please log in</html>";

    private readonly AdminServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void ACharacterOfOneGameIsListedAndLoadedInAnother()
    {
        using (var first = Start(server.Connect))
        {
            CreateWith(first, coins: 120, "Boss fight", count: 1);
            CreateWith(first, coins: 30, "2026-01-01T12:00:00", count: 2);
            Assert.Empty(first.Reports);
        }

        // The first game has been disposed of by now. Only the server carries the characters over.
        using var second = Start(server.Connect);
        second.ListCharacters(2);
        second.Press("StartingCharacters");
        Assert.Equal(["Boss fight (1)", "2026-01-01T12:00:00 (2)"], PresetsOfLoad());
        // Matches the end of the second title together with its id, so only that character's row
        // is left to press.
        second.Type("filter", "00 (2)");
        second.Press(Load);
        second.AwaitRestart();

        // The second character was saved after both payments: 120 + 30.
        Assert.Equal(150, second.Game.Money(Coins));
        Assert.Empty(second.Reports);
        Assert.False(Tester.HasLogged("$type"));
        second.Game.Click("Play");
        second.Game.WaitUntil(() => second.Game.Quest != 0);
    }

    [Fact]
    public void EachFailureGivesOneReportAndTheNextTryWorks()
    {
        using var tester = Start(server.Connect);
        CreateWith(tester, coins: 120, "rich", count: 1);
        // Now 125 coins against 120 in the save, so a failed load that had still changed the
        // balance would be noticed.
        tester.Game.Service<QuarnMoneyManager>().AddMoneyWithId(Coins, 5);
        // The outer object is valid JSON, but the save inside it breaks off after 200 characters.
        var cutSave = new JObject { ["id"] = 1, ["json"] = server.FirstSave[..200] }.ToString();
        (string Command, ServerAnswer? Answer)[] failures =
        [
            (Create, new ServerAnswer(500)), (Create, null), (Load, new ServerAnswer(500)), (Load, null),
            (Load, new ServerAnswer(200, LoginPage)), (Load, new ServerAnswer(200, "{}")), (Load, new ServerAnswer(200, cutSave)),
        ];
        var messages = 0;
        // Subscribed after the first creation, so that one's success message is not counted.
        EngineConsole.Received += (text, _, _) => messages += text.Contains(Created) ? 1 : 0;

        foreach (var (command, answer) in failures)
        {
            server.Trouble = () => answer;
            var before = server.Commands.Count();
            tester.Run(command);
            tester.AwaitServer(() => server.Commands.Count() > before);
            // 31 * 4 frames of 0.25 seconds are 31 seconds of game time, enough for an unanswered
            // request to time out. AwaitServer's frames of a millisecond would hardly get there.
            if (answer is null)
                tester.Game.Host.Step(frames: 31 * 4, seconds: 0.25f);
            ExpectOneReport(tester);
            // Each try sends one command, logs no success, causes no restart and leaves the 125
            // coins alone.
            Assert.Equal((before + 1, 0, 1, 125), (server.Commands.Count(), messages, tester.Starts, tester.Game.Money(Coins)));
        }

        Assert.True(tester.Game.Service<SaveSystemController>().Validate(out _), "The game has to go on saving.");
        server.Trouble = null;
        CreateWith(tester, coins: 0, "richer", count: 2);
        // Two characters exist by now, so the id is typed to get the one with 120 coins.
        tester.Run(Load, ("id", 1));
        tester.AwaitRestart();
        Assert.Equal(120, tester.Game.Money(Coins));
    }

    [Theory]
    [InlineData(LoginPage)]
    [InlineData("""{"error": "no such table"}""")]
    public void AListThatCannotBeReadIsAskedForAgain(string answer)
    {
        // Set before the game starts, because the list is already asked for during the start.
        server.Trouble = () => new ServerAnswer(200, answer);
        using var tester = Start(server.Connect);
        ExpectOneReport(tester);

        // Three of the four entries count as characters, and only those with a numeric id become
        // presets. The id may be text, as in "7".
        server.Trouble = () => new ServerAnswer(200, """{"objects": [{"id": "7", "admin_title": "A"}, {"id": "x9"}, null, {"id": 8, "admin_title": "B"}]}""");
        tester.Press("Refresh");
        tester.ListCharacters(3);
        tester.Press("StartingCharacters");
        Assert.Equal(["A (7)", "B (8)"], PresetsOfLoad());
        // One request at the start and one for the first Refresh. The Refresh inside
        // ListCharacters finds a list and does not ask again.
        Assert.Equal(["object_list", "object_list"], server.Commands);
    }

    [Fact]
    public void ARefusedConnectionGivesOneReportForEachTry()
    {
        // Closed before the game starts, so its connections are refused. The class disposes of the
        // server once more at the end, which it has to bear.
        server.Dispose();
        using var tester = Start(server.Connect);
        ExpectOneReport(tester);
        foreach (var command in (string[])[Create, Create, Load])
        {
            tester.Run(command);
            ExpectOneReport(tester);
        }

        Assert.False(Tester.HasLogged(Created));
    }

    [Fact]
    public void ASecondCreationIsRefusedWhileTheFirstRuns()
    {
        // Without an answer the first creation is still running when the button is pressed again.
        server.Trouble = () => null;
        using var tester = Start(server.Connect);
        tester.Run(Create);
        tester.Press(Create);
        tester.AwaitServer(() => server.Commands.Contains("update_data"));
        Assert.True(Tester.HasLogged("Character creation in progress"));
        // Counts this command only; the request for the list may be there as well.
        Assert.Single(server.Commands, "update_data");
    }

    /// <summary>
    /// The first two cases have no usable address. In the third, null selects the real server, but
    /// the terms are not accepted, so the save has not loaded.
    /// </summary>
    [Theory]
    [InlineData("", true, "No administration server is configured.")]
    [InlineData("http://admin.invalid/", true, "No administration server is configured.")]
    [InlineData(null, false, "The game has not loaded yet.")]
    public void NoRequestStartsWithoutASafeAddressOrBeforeTheSaveHasLoaded(string? address, bool acceptsTerms, string message)
    {
        using var tester = new Tester(AdminServer.Options, () => ProjectConfigs.Get<ServerConfig>()!.GetData()!.adminURL = address ?? server.Address);
        if (acceptsTerms)
            tester.ReachStartWindow();
        else
            tester.Game.WaitFor("Accept");
        tester.Open();
        tester.Run(Create);
        tester.Run(Load);
        // The condition never holds. The 20 frames give a wrongly started request time to show up.
        tester.Game.Host.StepUntil(() => false, maxFrames: 20);

        Assert.Equal(2, GameRun.Lines().Count(line => line.Contains(message)));
        Assert.Equal(message, Scenes.FindFirst<DebugMethodCallerRuntimeWindow>()!.Messages.Text);
        Assert.Empty(server.Requests);
        // A refusal is a message to the user, not an error report.
        Assert.Empty(tester.Reports);
    }

    [Fact]
    public void InARetailBuildATaskReportsAndCompletesWithoutARequest()
    {
        using var tester = Start(atEachStart: null);
        var task = new LoadStartingCharactersListTask(server.Address);
        task.Init(tester.Game.Permanent);
        // Raised only now, after the menu has opened, and lowered in the finally block, since a
        // static flag would carry over into later tests.
        CompileConstants.RETAIL = true;
        try
        {
            task.Start();
        }
        finally
        {
            CompileConstants.RETAIL = false;
        }

        // The task completes without success, so whoever waits for its end is not left waiting.
        Assert.Equal((true, false), (task.IsCompleted, task.success));
        Assert.Equal("Trying to execute debug command in retail", Assert.Single(tester.Reports).title);
    }

    private static Tester Start(Action? atEachStart) => new Tester(AdminServer.Options, atEachStart).After(static tester =>
    {
        tester.ReachStartWindow();
        tester.Open();
    });

    private static IEnumerable<string?> PresetsOfLoad() =>
        Tester.Rows.Where(row => row.controller.guiName == Load && row.fixedValue is not null).Select(row => row.fixedValue!.valueName);

    /// <summary>
    /// With 0 coins the balance stays as it is. The count is the total the list has to reach, not
    /// the number created here.
    /// </summary>
    private static void CreateWith(Tester tester, int coins, string title, int count)
    {
        if (coins > 0)
            tester.Game.Service<QuarnMoneyManager>().AddMoneyWithId(Coins, coins);
        tester.Run(Create, ("title", title));
        tester.ListCharacters(count);
        Assert.True(Tester.HasLogged($"{Created}: {title}"));
    }

    private static void ExpectOneReport(Tester tester)
    {
        tester.AwaitServer(() => tester.Reports.Count > 0);
        // Ten more frames after the first report, so that a second one for the same failure would
        // be caught.
        tester.Game.Host.StepUntil(() => false, maxFrames: 10);
        Assert.Equal(ExcMap.RUNTIME_ERROR, Assert.Single(tester.Reports).key);
        tester.Reports.Clear();
    }
}
