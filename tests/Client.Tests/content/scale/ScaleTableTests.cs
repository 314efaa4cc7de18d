/*
 * Checks how a scale table file turns into rows of values that are looked up by level. Both tests
 * go through Load, which registers the content rows, ships the text as speeds.csv, steps the game
 * until the load task ends and hands back the model of table 1. The tests then look at the rows
 * found and at the error reports that the game gathered.
 */
using Quarn.Client.Tests.Files;
using ScaleTablesModule;
using StatsContentModule;

namespace Quarn.Client.Tests.Content.Scale;

public sealed class ScaleTableTests : IDisposable
{
    private readonly FileGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void LinesGiveAValueForEveryLevelAndFindTheirRows()
    {
        // The later speed line replaces the earlier one, so 9 is gone. Levels count from 1 and are
        // clamped: 0 and 1 give 1, 2 gives 1.5 and 10 gives 2.25.
        var table = Load("speeds.csv", "speed,9\n\n\"a, b\",4\nspeed,1,1.5,2.25\nbare\n");

        var speed = Assert.Single(table.GetMap<GameStatsEntry>());
        Assert.Equal(7, speed.Key);
        Assert.Equal([1, 1, 1.5f, 2.25f], ((int[])[0, 1, 2, 10]).Select(speed.Value.GetClamped));
        Assert.True(table.TryGetEntry("a, b", out _));
        Assert.True(table.TryGetEntry("bare", out var bare));
        Assert.Equal(0, bare.GetClamped(1));
        Assert.Empty(game.reports.All);
    }

    /// <summary>
    /// Reading stops at the first bad line: speed is kept, size fails on "big", and range after it
    /// is lost. A web page in place of a table gives no rows, even behind a byte order mark and
    /// blanks.
    /// </summary>
    [Theory]
    [InlineData("speeds.csv", true)]
    [InlineData("speeds.csv", false, "<html>Please log in</html>")]
    [InlineData("speeds.csv", false, "\uFEFF\n  <html>Please log in</html>")]
    [InlineData("missing.csv", false)]
    [InlineData("../../../../package/content/scale_table/file/speeds.csv", false)]
    public void AFileThatCannotBeReadGivesWhatCameBeforeTheDamage(string file, bool hasFirstLine, string text = "speed,1\nsize,big\nrange,3\n")
    {
        var table = Load(file, text);
        Assert.Equal((hasFirstLine, false), (table.TryGetEntry("speed", out _), table.TryGetEntry("range", out _)));
        Assert.Single(game.reports.All, report => report.title?.StartsWith("Unable to read scale table") == true);
        var files = game.playground.permanent.GetSharedObject<ObrelEngine.Infrastructure.FileSystem.FilesManagerModel>();
        Assert.False(File.Exists(files.GetCachedPath(ScaleTableEntry.FILE_PATH + file)));
    }

    private ScaleTableModel Load(string file, string speeds)
    {
        var context = game.playground.permanent;
        context.LoadTables($$"""{"scale_table": [{"id": 1, "file": "{{file}}"}, {"id": 2}], "game_stats": [{"id": 7, "tech_title": "speed"}]}""");
        // The shipped name is fixed, so a case that asks for another file finds nothing.
        game.Ship(ScaleTableEntry.FILE_PATH + "speeds.csv", FileGame.Bytes(speeds));
        var task = new ScaleTablesLoadTask();
        task.Init(context);
        task.Start();
        Assert.True(game.StepUntil(() => task.IsCompleted));
        Assert.True(context.GetSharedObject<ScaleTablesManager>().TryGetModel(1, out var model));
        return model;
    }
}
