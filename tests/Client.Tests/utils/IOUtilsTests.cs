/*
 * Runs IOUtils against real files in a temporary folder that belongs to one test case: guarded
 * saving, keeping names inside a folder, searching, deleting and copying. IOUtils remembers in a
 * static flag that the storage has failed, so the constructor and Dispose reset it to keep cases
 * apart. Write lays out the files a test needs and returns their full paths, which are then
 * compared with what the calls under test return or leave behind.
 */
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Utils;

public sealed class IOUtilsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-files-").FullName;
    private readonly Reports reports = new();

    public IOUtilsTests() => IOUtils.ResetStatics();

    public void Dispose()
    {
        IOUtils.ResetStatics();
        reports.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void TheFirstFailureOfTheStorageStopsAllGuardedWriting()
    {
        // An exception that has nothing to do with the storage makes the call fail but must not
        // block later writing.
        Assert.False(IOUtils.TryOperation(() => throw new InvalidOperationException("not the storage")));
        Assert.False(IOUtils.ioBlocked);

        var file = Write("file");
        // A file stands where a folder would be needed, which makes the storage fail without a
        // full disk or missing rights.
        Assert.False(IOUtils.TrySaveText(Path.Combine(file, "below a file"), "text"));
        Assert.True(IOUtils.ioBlocked);
        // The path is fine this time; the write is refused because of the earlier failure, and
        // nothing may be created.
        Assert.False(IOUtils.TrySaveText(Path.Combine(folder, "good"), "text"));
        Assert.False(File.Exists(Path.Combine(folder, "good")));
        Assert.Equal([ExcMap.IO_DETAILED_EXCEPTION, ExcMap.FREE_SPACE_ERROR, ExcMap.IO_DETAILED_EXCEPTION], reports.Keys);
    }

    [Fact]
    public void SavedFilesStayAndSavedTextsAreReplaced()
    {
        var file = Path.Combine(folder, "new", "file");
        // The folder "new" does not exist yet, so the save has to create it. The second save finds
        // the file and leaves it as it is.
        IOUtils.TrySaveFile(file, "one"u8.ToArray());
        IOUtils.TrySaveFile(file, "two"u8.ToArray());
        Assert.Equal("one", File.ReadAllText(file));

        Assert.True(IOUtils.TrySaveText(file, "three"));
        Assert.Equal("three", File.ReadAllText(file));
        // One entry means that replacing the text left no temporary file beside it.
        Assert.Single(Directory.GetFileSystemEntries(Path.GetDirectoryName(file)!));
    }

    [Theory]
    [InlineData("sound/a.ogg", true)]
    [InlineData("sound/../a.ogg", true)]
    [InlineData("../a.ogg", false)]
    [InlineData("sound/../../a.ogg", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("../cache2/a.ogg", false)]
    public void NamesFromOutsideStayInTheirFolder(string relative, bool isInside)
    {
        // The root has no separator at its end, so "../cache2/a.ogg" leads to a path that starts
        // with the same text and yet lies outside. A name may step up as long as it ends inside,
        // as "sound/../a.ogg" does.
        var root = Path.Combine(folder, "cache");
        if (isInside)
            Assert.StartsWith(root, IOUtils.CombineInside(root, relative));
        else
            Assert.Throws<ArgumentException>(() => IOUtils.CombineInside(root, relative));
    }

    [Fact]
    public void FilesAreFoundInAllFolders()
    {
        var settings = Write("a/Settings.cfg");
        var other = Write("a/b/other.txt");
        Write("cache/Settings.cfg");

        // The pattern is matched against the path below the searched folder, with its leading
        // separator, so ^ ties "cache" to the top level.
        Assert.Equal([settings, other], IOUtils.GetAllFiles(folder, exclude: @"^[/\\]cache"));
        Assert.Equal([settings], IOUtils.GetAllFiles(folder, @"^[/\\]cache", "Settings.cfg"));
        Assert.Empty(IOUtils.GetAllFiles(Path.Combine(folder, "missing")));
        Assert.Null(IOUtils.GetLatestFile(Path.Combine(folder, "missing")));
        Assert.Equal(Path.Combine(folder, "a", "b").Replace('\\', '/'), IOUtils.FindDirectory(folder, "b"));
        // Works on the text alone: what stands before the named folder is cut off and backslashes
        // become slashes, on Linux as well.
        Assert.Equal("Logs/a/b.txt", IOUtils.SplitPathByDirectory(@"C:\data\Logs\a\b.txt", "Logs"));
    }

    [Fact]
    public async Task ADeepTreeOfFoldersDoesNotStallTheScan()
    {
        // Makes 4 top folders with 4 folders in each and 4 in each of those, with one file in each
        // of the 64 lowest.
        for (var i = 0; i < 64; i++)
            Write($"{i / 16}/{i / 4}/{i}/file");
        // LongRunning gives the scan a thread of its own, so the time limit ends the test with an
        // exception if the scan gets stuck.
        var scan = Task.Factory.StartNew(() => IOUtils.GetAllFiles(folder), TaskCreationOptions.LongRunning);
        Assert.Equal(64, (await scan.WaitAsync(TimeSpan.FromSeconds(10))).Length);
    }

    [LinuxFact("on Windows an ordinary user may not make symbolic links")]
    public void ScansFollowNoLinkButTheTopFolder()
    {
        var precious = Write("precious/file");
        // An empty folder behind the link, because clearing empty folders through the link would
        // remove it even if the files were spared.
        var empty = Directory.CreateDirectory(Path.Combine(folder, "precious", "empty")).FullName;
        var stale = Write("cache/a/file");
        Directory.CreateSymbolicLink(Path.Combine(folder, "cache", "link"), Path.GetDirectoryName(precious)!);
        var top = Directory.CreateSymbolicLink(Path.Combine(folder, "top"), Path.Combine(folder, "cache")).FullName;

        // The starting folder is itself a link and must be followed, while the link inside it must
        // not.
        IOUtilsEditor.DeleteAllFilesAndFolders(top);

        Assert.Equal((true, true, false), (File.Exists(precious), Directory.Exists(empty), Directory.Exists(Path.GetDirectoryName(stale))));
    }

    [LinuxFact("on Windows an ordinary user may not make symbolic links")]
    public void DeletingAFolderSparesWhatItsLinksLeadTo()
    {
        var precious = Write("precious/file");
        Write("doomed/a/file");
        // A read-only file must not stop the deletion of its folder.
        File.SetAttributes(Write("doomed/locked"), FileAttributes.ReadOnly);
        Directory.CreateSymbolicLink(Path.Combine(folder, "doomed", "link"), Path.GetDirectoryName(precious)!);
        File.CreateSymbolicLink(Path.Combine(folder, "doomed", "file link"), precious);

        IOUtils.DeleteDirectory(Path.Combine(folder, "doomed"));

        // The one file left is the target of both links, so the links went without what they lead
        // to.
        Assert.Equal([precious], IOUtils.GetAllFiles(folder));
    }

    [Fact]
    public void CopyingWithoutOverwritingKeepsFilesInAllFolders()
    {
        Write("from/a/file");
        Write("from/b");
        // Already exists in a subfolder. It must keep its text and must not stop "b" from being
        // copied.
        var old = Write("to/a/file", "old");

        IOUtils.DirectoryCopy(Path.Combine(folder, "from"), Path.Combine(folder, "to"), copySubDirs: true, overwrite: false);

        Assert.Equal("old", File.ReadAllText(old));
        Assert.True(File.Exists(Path.Combine(folder, "to", "b")));
    }

    private string Write(string name, string text = "text")
    {
        // Also turns the slashes of the name into the system's own, so the result can be compared
        // with paths from a scan.
        var path = Path.GetFullPath(name, folder);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Disposed on return, so the text is on disk and the file closed before the caller uses
        // it.
        using var writer = File.CreateText(path);
        writer.Write(text);
        return path;
    }
}
