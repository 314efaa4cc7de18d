/*
 * Checks the border of the cache folder: which path a file name is turned into, which names are
 * refused, and which writes are given up quietly. GetCachedPath answers a refused name with an
 * empty path, and both loading and saving have to cope with that. The tests share no state beyond
 * the FileGame that each case gets for itself.
 */
using ObrelEngine.Infrastructure.FileSystem;

namespace Quarn.Client.Tests.Files;

public sealed class CacheTests : IDisposable
{
    private readonly FileGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("content/a.txt", "content/a.txt")]
    [InlineData("https://host:8080/a/b.txt?size=1&x=\"<>|*\u0007", "https_host_8080/a/b.txt_size=1&x=______")]
    [InlineData(@"C:\folder\a.txt", "C_/folder/a.txt")]
    [InlineData("a/../b", "b")]
    [InlineData("../a.txt", null)]
    [InlineData("../cache2/a.txt", null)]
    [InlineData(@"a\..\..\a.txt", null)]
    [InlineData("/etc/hosts", null)]
    [InlineData("a/..", null)]
    public void NamesStayInTheCacheFolder(string fileUrl, string? expected)
    {
        // Separators and forbidden characters are replaced, and dots are resolved before the
        // border is checked: "a/../b" ends as "b", but "a/.." is the cache folder itself and is
        // refused like a path outside it.
        var path = game.model.GetCachedPath(fileUrl);
        Assert.Equal(expected is null ? "" : IOUtils.Combine(game.model.CacheFolder, expected), path);
        Assert.False(game.files.ExistLocally(fileUrl));
    }

    [Fact]
    public void ARefusedNameIsReportedOnceAndServesNothing()
    {
        // Seen from the package folder, "../secret.txt" leads to this existing file, so an
        // unchecked name would really find content.
        File.WriteAllText(Path.Combine(game.folder, "secret.txt"), "secret");
        for (var i = 0; i < 2; i++)
            Assert.False(game.Load(new LoadFileArgs("../secret.txt", FileType.Text) { silent = true })!.HasContent);
        // Two silent requests still leave one report: silence does not cover a refused name, and
        // repeating it adds nothing.
        Assert.Single(game.reports.All);
    }

    /// <summary>One write that the system refuses would end all saving for the rest of the run.</summary>
    [Fact]
    public void WhatCannotBeWrittenIsNotTried()
    {
        var cache = game.playground.permanent.GetSharedObject<CacheManager>();
        var calledBack = 0;
        Save("file", "one");
        Save("file", "two");
        Save("file/below", "x");
        Save("folder/a", "x");
        Save("folder", "x");
        Save(new string('ä', 101), "x");
        Save(string.Join('/', Enumerable.Repeat("folder", 200)), "x");
        Save("empty", "");
        // Callers wait for the callback, so it has to run for refused writes too, here eight times
        // and without a single frame step.
        Assert.Equal(8, calledBack);

        Assert.False(IOUtils.ioBlocked);
        Assert.Empty(game.reports.All);
        var files = Directory.GetFiles(game.model.CacheFolder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal);
        Assert.Equal(["file", Path.Combine("folder", "a")], files.Select(file => Path.GetRelativePath(game.model.CacheFolder, file)));
        // The second save under the same name leaves the existing file as it was.
        Assert.Equal("one", File.ReadAllText(game.model.GetCachedPath("file")));

        void Save(string name, string text) =>
            cache.SaveFileToCache(FileGame.Bytes(text), game.model.GetCachedPath(name), callback: () => calledBack++);
    }
}
