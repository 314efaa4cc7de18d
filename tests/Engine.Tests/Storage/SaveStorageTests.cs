/*
 * Tests SaveStorage on real files below the folder of StorageTest. Its calls return tasks that
 * complete while Background.Deliver runs, so tests wait through Delivered instead of awaiting
 * directly. Restart in the middle of a test drops the state in memory, which forces the next call
 * to work from the files. Damage, blocked folders and leftovers are made by writing to those files
 * behind the back of the storage.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Quarn.Engine.Tests.Storage;

public sealed class SaveStorageTests : StorageTest
{
    private const string Id = "SharedModel.dat";

    private string Current => Path.Combine(Folder, "saves", Id);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task OperationsOnOneSaveHappenInTheOrderOfTheirCalls(bool inDelivery)
    {
        Background.RunsInDelivery = inDelivery;
        // None of these calls is awaited, so their order alone decides the results: Exists sees no
        // save yet, the first Load sees the second text, saving "c" turns that text into the
        // previous copy, and after the last Delete nothing is found.
        var deletedInVain = SaveStorage.Delete(Id);
        var exists = SaveStorage.Exists(Id);
        var saves = new[] { SaveStorage.Save(Id, "a"), SaveStorage.Save(Id, "Ü\r\n") };
        var second = SaveStorage.Load(Id);
        var third = SaveStorage.Save(Id, "c");
        var previous = SaveStorage.LoadPrevious(Id);
        var deleted = SaveStorage.Delete(Id);
        var nothing = SaveStorage.Load(Id);
        var all = Task.WhenAll([deletedInVain, .. saves, exists, second, third, previous, deleted, nothing]);

        // Outside of delivery the writes progress on their own, so this waits until they are
        // through. The operations must still be incomplete then, since results are handed out in
        // Deliver alone.
        if (!inDelivery)
            Assert.True(SpinWait.SpinUntil(() => !SaveStorage.Unwritten.Any(), TimeSpan.FromSeconds(20)));
        Assert.False(exists.IsCompleted, "An operation ended outside of Delivery.");
        await Delivered(all);

        Assert.False(await exists);
        Assert.Equal("Ü\r\n", await second);
        Assert.Equal("Ü\r\n", await previous);
        Assert.Null(await nothing);
        Assert.Empty(Directory.GetFiles(Path.Combine(Folder, "saves")));
        Assert.Empty(SaveStorage.Unwritten);
    }

    [Fact]
    public async Task AWaitingTextGivesWayToANewerOne()
    {
        await Delivered(SaveStorage.Save(Id, "old"));
        // Not yet on disk when "new" arrives, so it is never written, though its task completes.
        // Had it been, the previous copy would be "skipped" instead of "old".
        var first = SaveStorage.Save(Id, "skipped");
        Assert.Equal([Id], SaveStorage.Unwritten);
        await Delivered(Task.WhenAll(first, SaveStorage.Save(Id, "new")));

        Assert.Equal("new", await Delivered(SaveStorage.Load(Id)));
        Assert.Equal("old", await Delivered(SaveStorage.LoadPrevious(Id)));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("no text")]
    [InlineData("only a byte order mark")]
    public async Task ThePreviousCopyAnswersForADamagedOneAndOutlivesIt(string damage)
    {
        await Delivered(SaveStorage.Save(Id, "previous"));
        await Delivered(SaveStorage.Save(Id, "current"));
        // Four ways to lose the current copy: no file, no bytes, bytes that are not valid UTF-8,
        // and a byte order mark with nothing after it.
        if (damage == "missing")
            File.Delete(Current);
        else
            File.WriteAllBytes(Current, damage switch { "empty" => [], "no text" => [(byte)'a', 0xff, 0xfe], _ => [0xef, 0xbb, 0xbf] });
        Restart();

        Assert.True(await Delivered(SaveStorage.Exists(Id)));
        Assert.Equal("previous", await Delivered(SaveStorage.Load(Id)));

        // Saving normally turns the current copy into the previous one. A damaged copy must not
        // push out the good one, so it is moved to ".aside1" instead; a missing one leaves nothing
        // to move.
        await Delivered(SaveStorage.Save(Id, "next"));
        Assert.Equal("next", await Delivered(SaveStorage.Load(Id)));
        Assert.Equal("previous", await Delivered(SaveStorage.LoadPrevious(Id)));
        Assert.Equal(damage != "missing", File.Exists(Current + ".aside1"));
    }

    [Fact]
    public async Task TheByteOrderMarkOfAnEditorIsNoPartOfTheText()
    {
        await Delivered(SaveStorage.Save(Id, "text"));
        // Encoding.UTF8 puts a byte order mark in front here, which the loaded text must not
        // contain.
        File.WriteAllText(Current, "edited", System.Text.Encoding.UTF8);
        Restart();
        Assert.Equal("edited", await Delivered(SaveStorage.Load(Id)));
    }

    [Fact]
    public async Task TheLastThreeSetAsideAreKept()
    {
        for (int i = 1; i <= 5; i++)
        {
            await Delivered(SaveStorage.Save(Id, $"text {i}"));
            await Delivered(SaveStorage.SetAside(Id));
        }

        // Sorted by name, the newest comes first: texts 1 and 2 have been dropped, and neither a
        // current nor a previous copy is left beside the three.
        var kept = Directory.GetFiles(Path.Combine(Folder, "saves")).Order(StringComparer.Ordinal).Select(File.ReadAllText);
        Assert.Equal(["text 5", "text 4", "text 3"], kept);
    }

    [Fact]
    public async Task AFailedWriteFailsItsTaskAndIsTold()
    {
        string blocked = Path.Combine(Folder, "saves");
        File.WriteAllText(blocked, "a file in place of the folder");
        // The folder can't be created where a file lies. The failure has to reach both the
        // caller's task and the console, and must not block later saves of the same identifier.
        await Assert.ThrowsAnyAsync<IOException>(() => Delivered(SaveStorage.Save(Id, "lost")));
        Assert.Contains(EngineConsole.RecentLines(), line => line.Kind == LogKind.Error && line.Text.Contains(Id));

        File.Delete(blocked);
        await Delivered(SaveStorage.Save(Id, "kept"));
        Assert.Equal("kept", await Delivered(SaveStorage.Load(Id)));
    }

    [LinuxFact("it takes rights away with setfsuid")]
    [SupportedOSPlatform("linux")]
    public async Task AFolderThatCannotBeListedCostsOnlyAWarning()
    {
        await Delivered(SaveStorage.Save(Id, "text"));
        Restart();
        string saves = Path.GetDirectoryName(Current)!;
        var rights = File.GetUnixFileMode(saves);
        // Others need the execute right on the outer folder to pass through it, or the user set
        // below would fail there already instead of at the saves folder.
        File.SetUnixFileMode(Folder, rights | UnixFileMode.OtherExecute);
        File.SetUnixFileMode(saves, UnixFileMode.UserExecute);

        // Rights would not stop an administrator, so this thread uses files as the user "nobody" meanwhile.
        Task<string?> loading;
        // Changes the calling thread only, so no await may come before the rights are restored:
        // the rest could continue on another thread.
        int user = SetFileUser(65534);
        try
        {
            loading = SaveStorage.Load(Id);
        }
        finally
        {
            _ = SetFileUser(user);
            File.SetUnixFileMode(saves, rights);
        }

        await Delivered(loading);
        Assert.Contains(EngineConsole.RecentLines(), line => line.Kind == LogKind.Warning && line.Text.Contains(saves));
    }

    [Fact]
    public async Task UnfinishedFilesOfDeadProcessesGoAtStart()
    {
        await Delivered(SaveStorage.Save(Id, "text"));

        // The lowest id is that of a process of the system, which outlives the test.
        int living = Process.GetProcesses().Where(process => process.Id > 0 && process.Id != Environment.ProcessId).Min(process => process.Id);
        // The number in the name is the process that was writing. No process has int.MaxValue, and
        // this one has no write under way at a start, so both files go; the file of a living
        // process may still be in use and stays.
        string[] unfinished = [$"{Current}.{int.MaxValue}.new", $"{Current}.{Environment.ProcessId}.new", $"{Current}.{living}.new"];
        foreach (string path in unfinished)
            File.WriteAllText(path, "half a te");

        Restart();
        Assert.Equal("text", await Delivered(SaveStorage.Load(Id)));
        Assert.Equal([false, false, true], unfinished.Select(File.Exists));
    }

    /// <summary>
    /// The lambda discards the task, so the exception has to come from the call itself. Besides
    /// paths, names that end like the storage's own files, such as "player.1.new", are refused.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData("../preferences.json")]
    [InlineData("a\\b")]
    [InlineData("C:save")]
    [InlineData("player.previous")]
    [InlineData("player.1.new")]
    public void IdentifiersArePlainFileNames(string identifier) =>
        Assert.Throws<ArgumentException>(() => { _ = SaveStorage.Save(identifier, "text"); });

    /// <summary>
    /// Returns the user that was set before, whether or not the change succeeded, which is what the
    /// caller needs to restore it.
    /// </summary>
    [DllImport("libc", EntryPoint = "setfsuid")]
    private static extern int SetFileUser(int user);
}
