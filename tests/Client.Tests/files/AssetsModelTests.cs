/*
 * Checks how the list of shipped assets is read and written, and when a request may settle for a
 * file with another time stamp. A list reaches the model either from a shipped file through
 * AssetsModelStartTask or as text through Parse. xUnit makes a new instance for each case, so
 * every case has its own FileGame.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace Quarn.Client.Tests.Files;

public sealed class AssetsModelTests : IDisposable
{
    private readonly FileGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>The start goes on whatever the list holds.</summary>
    [Theory]
    [InlineData(null, "")]
    [InlineData("", "")]
    [InlineData("""{"assets":[{"k":1,"p":"a"}""", "")]
    [InlineData("""{"assets":[{"k":1,"s":true,"kb":5,"p":"a"},{"k":2,"p":"b"},null,{"k":3,"p":"a"}],"more":{}}""", "a3 b2")]
    public void TheListIsReadIfItCanBe(string? list, string expected)
    {
        // With null no list file exists at all. Not listing the file keeps Ship from adding an
        // entry to the very model that is checked below.
        if (list is not null)
            game.Ship(AssetsModel.GetFileName(), FileGame.Bytes(list), listed: false);
        var done = false;
        var queue = new TaskQueue { context = game.playground.permanent };
        queue.Add(new AssetsModelStartTask());
        queue.Add(() => done = true);
        Assert.True(game.StepUntil(() => done));

        var model = game.playground.permanent.GetSharedObject<AssetsModel>();
        // In the last row the null entry is skipped and the second "a" replaces the first, so pack
        // 3 wins over pack 1: "a3 b2".
        Assert.Equal(expected, string.Join(' ', model.assets.Values.Select(asset => asset.Path + asset.Pack)));
        Assert.Empty(game.reports.All);
    }

    [Fact]
    public void TheWrittenListIsTheOneThatIsRead()
    {
        var model = new AssetsModel();
        model.assets["a"] = new AssetFileData("a", 2) { s = true, kb = 7, cached = true };
        var text = model.Render("1.0.0");
        Assert.Contains("\"k\": 2,\n      \"s\": true,\n      \"kb\": 7,\n      \"p\": \"a\"\n", text);

        var read = new AssetsModel();
        read.Parse(text);
        Assert.Equal("1.0.0", read.deployVersion);
        var asset = read.assets["a"];
        // The cached flag was true before rendering but is not part of the text, so it comes back
        // false.
        Assert.Equal((2, true, 7, false), (asset.Pack, asset.Streaming, asset.KiloByteSize, asset.cached));
        Assert.Throws<ArgumentOutOfRangeException>("pack", () => asset.Pack = 0);
    }

    [Fact]
    public void AFileWithAnotherTimeStampWillDoIfTheRequestSaysSo()
    {
        game.Ship("content/Icons_20260101_120000.txt", FileGame.Bytes("old"));
        var wanted = new LoadFileArgs("content/icons_20260202_120000.txt", FileType.Text) { silent = true };
        // The names differ in letter case as well as in time stamp; without the flag the shipped
        // file is no match.
        Assert.Null(game.Load(wanted)!.loadedText);
        Assert.Equal("old", game.Load(wanted with { preferStreamingAssets = true })!.loadedText);
    }
}
