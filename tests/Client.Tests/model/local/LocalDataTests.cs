/*
 * Exercises the LocalData key-value store across game restarts, damaged files and a change of root
 * context. Start ends the running Playground and opens another on the same temporary folder, so
 * what the next game reads must have come from disk. It also begins a new Reports list, which
 * makes report counts apply to the latest start only. Tasks finish only while the host is stepped,
 * so the tests wait through Await.
 */
using ObrelEngine.Infrastructure;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Model.Local;

public sealed class LocalDataTests : IDisposable
{
    private const string Store = LocalData.KEY_VALUE_DATA_KEY;

    private readonly string folder = Directory.CreateTempSubdirectory("quarn-local-").FullName;
    private Playground game = null!;
    private Reports reports = null!;

    public void Dispose()
    {
        // The game goes first because its end still saves into the folder.
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ValuesComeBackAfterARestartEachUnderItsType()
    {
        Start();
        // Five values share one key and differ only in type, so none may replace another. The text
        // looks like a date with an offset and must come back letter for letter.
        LocalData.SetValue("key", true);
        LocalData.SetValue("key", 20000001);
        LocalData.SetValue("key", 0.3f);
        LocalData.SetValue("key", "2026-01-02T03:04:05+02:00");
        LocalData.SetValue("key", new Measured { frames = 7, mean = 59.5f });

        Start();
        Assert.True(LocalData.GetValueSafe("key", false));
        Assert.Equal(20000001, LocalData.GetValueSafe("key", 0));
        Assert.Equal(0.3f, LocalData.GetValueSafe("key", 0f));
        Assert.Equal("2026-01-02T03:04:05+02:00", LocalData.GetValueSafe("key", ""));
        Assert.Equal(new Measured { frames = 7, mean = 59.5f }, LocalData.GetValueSafe<Measured>("key", default));
        // No long was stored, so the default returns; the int under the same key is not converted.
        Assert.Equal(5L, LocalData.GetValueSafe("key", 5L));
        Assert.Empty(reports.All);
    }

    [Fact]
    public void BeforeItHasLoadedItWarnsAndKeepsNothing()
    {
        Start(load: false);
        LocalData.SetValue("key", 1);
        Assert.Equal(2, LocalData.GetValueSafe("key", 2, silent: true));
        // One report comes from the write and one from the read, even though the read is silent.
        Assert.Equal(2, reports.All.Count(report => report.title == "LocalData has not been initialized"));
    }

    [Theory]
    [InlineData("""{"data": {"Int32": {"key": 1}}}""", """{"data": {"Int32": {"ke""", 1)]
    [InlineData("""{"data": {"Int32": {"key": 1}}}""", """{"data": {"Int32": {"key": "many"}}}""", -1)]
    [InlineData("""{"data": {"Int32": {"key": 1}}}""", """{"data": {"Int32": {"key": null}}}""", -1)]
    [InlineData("""{"data": {"Int32": {"key": 1}}}""", "{\"data\":{\0\0\0\0}}", 1)]
    [InlineData("[]", """{"data": {"Int32": 4}}""", -1)]
    public void DamageIsReportedOnceAndTheStoreGoesOnWorking(string previous, string current, int expected)
    {
        Start(load: false);
        // Two saves in a row turn the first text into the previous copy and the second into the
        // current one.
        Await(SaveStorage.Save(Store, previous));
        Await(SaveStorage.Save(Store, current));

        Start();
        Assert.Equal(expected, LocalData.GetValueSafe("key", -1));
        Assert.Single(reports.All);
        LocalData.SetValue("key", 3);

        Start();
        Assert.Equal(3, LocalData.GetValueSafe("key", -1));
    }

    [Fact]
    public void ThePreviousCopyAnswersAlsoWhenTheDamagedFileCannotBeSetAside()
    {
        Start(load: false);
        Await(SaveStorage.Save(Store, """{"data": {"Int32": {"key": 1}}}"""));
        Await(SaveStorage.Save(Store, "damaged"));
        // A folder under this name blocks the move of the damaged file.
        Directory.CreateDirectory(Path.Combine(folder, "saves", Store + ".aside1"));

        Await(LocalData.Initialize());
        Assert.Equal(1, LocalData.GetValueSafe("key", -1));
    }

    [Fact]
    public async Task ANewRootContextSavesAtQuitToo()
    {
        Start();
        LocalData.SetValue("key", 1);
        using (Context.root = new Context("Eternal again", null))
        {
            Await(LocalData.Initialize());
            // Clearing makes the new root's data differ from what was set under the first, so a
            // file without "key" points to the save made at this root's quit.
            LocalData.ClearLocalDataDebug();
            Context.root.events.Invoke<ApplicationQuit>();
        }

        // Read before the game ends, which saves through the first root.
        var saved = SaveStorage.Load(Store);
        Await(saved);
        Assert.DoesNotContain("key", await saved);
    }

    private void Start(bool load = true)
    {
        game?.Dispose();
        game = new Playground(data: folder);
        reports = new Reports();
        if (load)
            Await(LocalData.Initialize());
    }

    /// <summary>
    /// Steps the host until the task succeeds. A failed or cancelled task never counts as completed
    /// successfully, so it ends in a failed assertion once the limit of 20 is reached.
    /// </summary>
    private void Await(Task task) => Assert.True(game.host.StepUntil(() => task.IsCompletedSuccessfully, 20));

    private struct Measured
    {
        public int frames;
        public float mean;
    }
}
