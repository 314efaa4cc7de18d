/*
 * Checks downloads against a local server: how often a host is asked, when the next one takes
 * over, and what may enter the cache. Each server answers from a lambda that the test steers
 * through captured variables, and the list of received requests shows which host was tried and
 * when. FileGame steps the frames, so waiting between attempts costs game time and hardly any real
 * time.
 */
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Testing;

namespace Quarn.Client.Tests.Files;

public sealed class DownloadTests
{
    private static readonly string Bundle = "content/a" + AssetBundle.Extension;

    /// <param name="first">What the first host answers, one word for each request; the last word goes on.</param>
    [Theory]
    [InlineData("good", "good", null, 1, true)]
    [InlineData("404 cut good", "good", null, 3, true)]
    [InlineData("503", "good", null, 7, true)]
    [InlineData("page", "good", null, 2, true)]
    [InlineData("503", "503", null, 11, false)]
    [InlineData("503", "good", 0, 1, false)]
    [InlineData("503", "503", 1, 3, false)]
    public void AHostIsAskedSomeTimesAndThenTheNextOne(string first, string second, int? restarts, int attempts, bool isLoaded)
    {
        // The hosts differ by the first part of the path: "/1/a.txt" takes its words from index 0,
        // "/2/a.txt" from index 1.
        var answers = new[] { first, second }.Select(words => new Queue<string>(words.Split(' '))).ToArray();
        using var server = new LoopbackServer(request =>
        {
            var words = answers[request.Path[1] - '1'];
            // The last word is only peeked at and so repeats for ever; "503" alone answers however
            // many requests come.
            return (words.Count > 1 ? words.Dequeue() : words.Peek()) switch
            {
                "good" => new ServerAnswer(200, "text"),
                "cut" => new ServerAnswer(200, new byte[1000], CutAfter: 10),
                "page" => new ServerAnswer(200, "\n<html>This address is for sale</html>"),
                var status => new ServerAnswer(int.Parse(status), "never shown to anybody"),
            };
        });
        // The empty address and the file address must be passed over without an attempt, or the
        // counts in the rows would not fit.
        using var game = new FileGame(null, "", "file:///etc/", server.Address + "/1/", server.Address + "/2/");
        var holder = game.Load(new LoadFileArgs("a.txt", FileType.Text) { restartCounter = restarts });

        // With n restarts the first host gets n + 1 requests and the second one n. One restart
        // gives 2 + 1 = 3; null behaves like five, so 6 + 5 = 11, or 6 + 1 = 7 when the second
        // host is good. With zero restarts the second host is not reached. A page is not retried:
        // the next host follows at once, which makes 2.
        Assert.Equal((attempts, isLoaded ? "text" : null), (server.Requests.Count, holder!.loadedText));
        // A failed load must leave nothing behind in the cache, where a later request would find
        // it.
        Assert.Equal(isLoaded, File.Exists(game.model.GetCachedPath("a.txt")));
        // However many attempts fail, there is a single report at the end, and it names the
        // address that was tried last.
        if (isLoaded)
            Assert.Empty(game.reports.All);
        else
            Assert.Equal($"{server.Address}/{(restarts == 0 ? 1 : 2)}/a.txt", Assert.Single(game.reports.All).data);
    }

    [Fact]
    public void TheHostThatHasHelpedOutIsAskedFirstFromThenOn()
    {
        using var server = new LoopbackServer(request => new ServerAnswer(request.Path.StartsWith("/2/") ? 200 : 503, "text"));
        using var game = new FileGame(null, server.Address + "/1/", server.Address + "/2/");

        // The second request waits for the first one, and the third is made later.
        var waiting = game.files.AddLoadTask(new LoadFileArgs("a.txt", FileType.Text) { restartCounter = 1 })!;
        // This load is answered after a.txt has moved on to the second host, so b.txt starts there
        // although it was not the one that failed.
        game.Load(new LoadFileArgs("b.txt", FileType.Text));
        game.Load(new LoadFileArgs("c.txt", FileType.Text));
        // One restart gives the first host two requests for a.txt. The success on the second host
        // then changes the order for b.txt and c.txt.
        Assert.Equal(["/1/a.txt", "/1/a.txt", "/2/a.txt", "/2/b.txt", "/2/c.txt"], server.Requests.Select(request => request.Path));
        Assert.True(waiting.HasContent);
    }

    [Fact]
    public void AHostIsNotPreferredForAPage()
    {
        // The server's lambda reads this variable on each request, so the assignment below changes
        // the answers of both hosts.
        var answer = "<html>Please sign in to use this network</html>";
        using var server = new LoopbackServer(_ => new ServerAnswer(200, answer));
        using var game = new FileGame(null, server.Address + "/1/", server.Address + "/2/");
        game.Load(new LoadFileArgs("a.txt", FileType.Text));
        answer = "text";
        game.Load(new LoadFileArgs("b.txt", FileType.Text));
        // Status 200 alone does not count as help. If the page from the second host had made it
        // the preferred one, b.txt would be asked for under "/2/".
        Assert.Equal(["/1/a.txt", "/2/a.txt", "/1/b.txt"], server.Requests.Select(request => request.Path));
    }

    [Fact]
    public void ASilentHostIsGivenUpAfterFiveSecondsButNotWhileItWaitsToBeAsked()
    {
        var calls = 0;
        // A null answer leaves the request open, so the first two calls time out and the third
        // succeeds.
        using var server = new LoopbackServer(_ => Interlocked.Increment(ref calls) < 3 ? null : new ServerAnswer(200, "text"));
        using var game = new FileGame(null, server.Address + "/");
        string? text = null;
        game.files.AddLoadTask(new LoadFileArgs("a.txt", FileType.Text) { callback = holder => text = holder!.loadedText });
        for (var attempt = 0; attempt < 2; attempt++)
        {
            // The request has to be at the server before the clock is pushed on; otherwise Stall
            // would spend its time on the pause before the attempt instead of on the silence after
            // it.
            Assert.True(game.StepUntil(() => server.Requests.Count == attempt + 1));
            game.Stall(attempt);
        }

        Assert.True(game.StepUntil(() => text is not null));
        Assert.Equal(("text", 3), (text, server.Requests.Count));
    }

    [Fact]
    public void WhatIsNoBundleNeverReachesTheCacheAndADamagedOneLeavesIt()
    {
        // The cut bundle lacks just its last byte, so its beginning still looks right and the
        // damage shows up only when it is read.
        byte[] sound = FileGame.Bundle("a.txt", "a"), cut = sound[..^1];
        byte[] answer = FileGame.Bytes("<html>Please sign in to use this network</html>");
        using var server = new LoopbackServer(_ => new ServerAnswer(200, answer));
        using var game = new FileGame(null, server.Address + "/");
        var cached = game.model.GetCachedPath(Bundle);

        Assert.False(game.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle))!.HasContent);
        // The extension decides here, not the requested type: a page under a bundle's name is
        // refused even as plain bytes.
        Assert.False(game.Load(new LoadFileArgs(Bundle, FileType.Bytes))!.HasContent);
        Assert.False(File.Exists(cached));

        // An old page, which does not even look like a bundle, is passed over.
        game.Cache(Bundle, answer);
        answer = sound;
        var holder = game.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle))!;
        // Remote proves that the page in the cache was not used, and the next check that the
        // download has replaced it.
        Assert.Equal(LoadType.Remote, holder.loadType);
        Assert.Equal(sound, File.ReadAllBytes(cached));

        // A damaged one costs a single request.
        game.files.Unload(holder);
        game.Cache(Bundle, cut);
        // The damaged file is taken from the cache and fails, but it is removed on the way. The
        // same request then finds no cached file and gets the sound one from the server.
        Assert.False(game.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle))!.HasContent);
        Assert.True(game.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle))!.HasContent);
    }

    [Fact]
    public void ACachedFileNeedsNoServerAfterwardsUnlessItsReaderFindsItDamaged()
    {
        var server = new LoopbackServer(_ => new ServerAnswer(200, FileGame.Bundle("a.txt", "a")));
        using var game = new FileGame(null, server.Address + "/");
        var folder = game.folder;
        game.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle));
        server.Dispose();
        // Just the playground ends here. Disposing the whole game would delete the folder that the
        // later game goes on with.
        game.playground.Dispose();

        using var later = new FileGame(folder);
        var holder = later.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle))!;
        Assert.Equal(("a", LoadType.Cache), (holder.loadedAssetBundle!.Load<TextAsset>("a")!.Text, holder.loadType));

        // Discard also removes the cached file. With no host to ask, the next request can then
        // only fail.
        later.files.Discard(holder);
        Assert.False(later.Load(new LoadFileArgs(Bundle, FileType.UncompressedBundle) { silent = true })!.HasContent);
        Assert.Empty(later.reports.All);
    }

    [Fact]
    public void AFileThatExistsNowhereEndsSoonWithOneReport()
    {
        using var game = new FileGame();
        var answers = 0;
        game.files.AddLoadTask(new LoadFileArgs("content/missing.txt", FileType.Text) { callback = _ => answers++ });
        // With no host there is no attempt to wait for, so three frames have to be enough.
        game.playground.host.Step(3);
        Assert.Equal(1, answers);
        Assert.Equal("content/missing.txt", Assert.Single(game.reports.All).data);
    }
}
