/*
 * Checks the log from the message to the file: formatting, choice of sinks, size limits, clean-up
 * of old files, and behaviour under threads and failures. Log is static, so tests set it up
 * through InitTargets, Init or AddTarget and read results from the sink's bytes, the files on disk
 * or the console lines collected here. A sink that writes late keeps its lines in memory until
 * Log.Dispose, which is why files are read after that call.
 */
using System.Text;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Logging;

public sealed class LogTests : IDisposable
{
    private readonly Playground playground = new();
    private readonly List<string> console = [];

    /// <summary>
    /// The event is static, so Dispose has to unsubscribe, or this instance would go on collecting
    /// lines of later tests.
    /// </summary>
    public LogTests() => EngineConsole.Received += Receive;

    /// <summary>
    /// On Linux the logs lie beside the program's data, elsewhere beside the saves.
    /// </summary>
    private static string Folder => Path.Combine(OperatingSystem.IsLinux() ? Application.DataPath : Application.PersistentDataPath, "Logs");

    public void Dispose()
    {
        EngineConsole.Received -= Receive;
        playground.Dispose();
    }

    [Fact]
    public void ARunLeavesOneFileWithDatedLines()
    {
        Log.InitTargets(LogTargetType.WriteOnFocusFile, LogTargetType.FullConsoleSync);
        // A second setup is refused with a message on the console, and the first one stays in
        // force.
        Log.InitTargets(LogTargetType.File);
        // An argument that looks like a placeholder must come out as it is and not be formatted a
        // second time.
        Log.Warning("careful with {0}", "{1}");
        Log.Exception(new InvalidOperationException("message {0}"));
        // The lines are still in memory; the file is created when Dispose writes them.
        Assert.Empty(Directory.GetFiles(Folder));
        Log.Dispose();
        // After Dispose the line still reaches the console, but no longer the file sink.
        Log.Info("later");

        var lines = File.ReadAllLines(Assert.Single(Directory.GetFiles(Folder)));
        Assert.Equal("Log file", lines[0]);
        Assert.Matches(@"^2026-01-01T12:00:00\.\d{3}\[Warning\]: careful with \{1\}$", lines[1]);
        Assert.EndsWith("[Error]: message {0}", lines[2]);
        Assert.Contains("Unable to init new Log system", console);
        Assert.Contains("[Info]: later", console);
        Assert.DoesNotContain("later", Encoding.UTF8.GetString(Log.FileTarget!.GetBytes()!));
    }

    [Fact]
    public void TheDefaultSinksCopyTheEnginesLinesIntoTheFileAndEachLineIsThereOnce()
    {
        Log.Init(includeEngineConsole: true);
        Log.Info("ours");
        EngineConsole.Warn("theirs {0}");
        Log.Dispose();

        var lines = File.ReadAllLines(Assert.Single(Directory.GetFiles(Folder)));
        // Our lines also go to the engine's console, whose lines are copied into the file. Without
        // a guard "ours" would come back and stand there twice.
        Assert.Single(lines, line => line.EndsWith("ours"));
        Assert.Single(lines, line => line.EndsWith("[Warning]: theirs {0}"));
    }

    [Fact]
    public void TheDeveloperSwitchesChooseTheSinks()
    {
        // Has to be set before Init, which chooses the sinks by it.
        LogTargets.errorsOnlyConsole = true;
        Log.Init(includeEngineConsole: true);
        // Drops whatever the setup itself has printed.
        console.Clear();
        Log.Warning("dropped");
        Log.Error("shown");
        Assert.Equal(["[Error]: shown"], console);
    }

    [Fact]
    public void ALineIntoMemoryAllocatesNothing()
    {
        Log.InitTargets(LogTargetType.WriteOnFocusFile);

        // The sink's memory doubles when it is full; these lines leave room for the next.
        for (var i = 0; i < 14; i++)
            Log.Info("{0} and {1}", "one", "another");
        // Of fifteen lines just the last is measured. Other texts or another count could let it
        // fall on the moment when the memory grows, and the test would fail for that reason.
        Assert.Equal(0, Garbage.Of(() => Log.Info("{0} and {1}", "one", "another")));
    }

    [Fact]
    public void LinesFromManyThreadsStayWhole()
    {
        const int threads = 4;
        const int lines = 5000;
        // Two sinks get the same records, so a record that is reused before both have written it
        // would show up as a broken line.
        var first = new LogTargetFile("log", flushOnWrite: false, loop: false);
        var second = new LogTargetFile("log", flushOnWrite: false, loop: false);
        Log.AddTarget(first);
        Log.AddTarget(second);

        Parallel.For(0, threads, thread =>
        {
            for (var i = 0; i < lines; i++)
                Log.Info("<{0}:{1}>", thread.ToString(), new string((char)('a' + thread), i % 50));
        });

        // An empty argument is printed as "null". This happens whenever i % 50 is 0, so 100 times
        // per thread.
        var expected = Enumerable.Range(0, threads)
            .SelectMany(thread => Enumerable.Range(0, lines).Select(i => $"<{thread}:{(i % 50 == 0 ? "null" : new string((char)('a' + thread), i % 50))}>"))
            .Order(StringComparer.Ordinal);
        foreach (var target in new[] { first, second })
        {
            var written = Encoding.UTF8.GetString(target.GetBytes()!).Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
            // The heading is skipped and the part before "<" cut off, as times vary. Both sides
            // are sorted because the threads mix their lines in any order; what counts is that
            // each line is there, whole and once.
            Assert.Equal(expected, written.Skip(1).Select(line => line[line.IndexOf('<')..]).Order(StringComparer.Ordinal));
        }
    }

    [Fact]
    public void AtItsLimitALogStopsOrLoopsOrIsCut()
    {
        string Fill(LogTargetFile target, int lines)
        {
            Log.AddTarget(target);
            for (var i = 0; i < lines; i++)
                Log.Info("line {0}", i.ToString("0000"));
            // Taken before Dispose and compared with the file afterwards: memory and disk must
            // agree for each kind of limit.
            var text = Encoding.UTF8.GetString(target.GetBytes()!);
            Log.Dispose();
            Assert.Equal(text, File.ReadAllText(target.FilePath));
            return text;
        }

        var end = Environment.NewLine;
        var stopped = Fill(new LogTargetFile("log", flushOnWrite: true, loop: false) { MaxBytes = 100 }, 10);
        Assert.EndsWith($"line 0002{end}Log max limit size reached. No more messages will be added.", stopped);

        var looped = Fill(new LogTargetFile("logLoop", flushOnWrite: true, loop: true) { MaxBytes = 100 }, 4);
        Assert.StartsWith("Log file\r\n2026", looped);
        Assert.Contains($"line 0003{end}\r\n####\r\n\r\n", looped);
        Assert.DoesNotContain("line 0000", looped);
        Assert.Contains($"line 0002{end}2026", looped);

        // 13,000 lines of at least 41 bytes make more than 533,000 bytes, so the limit is surely
        // passed. The middle is taken out then, while the heading and the newest lines remain.
        var cut = Fill(new LogTargetFile("logLoop", flushOnWrite: false, loop: false, cutOnMaxSize: true) { MaxBytes = 500_000 }, 13_000);
        Assert.StartsWith("Log file\r\n2026", cut, StringComparison.Ordinal);
        Assert.Contains("\n\n...\n\n", cut, StringComparison.Ordinal);
        Assert.Contains("Log max limit size reached\r\n\r\n2026", cut, StringComparison.Ordinal);
        Assert.EndsWith($"line 12999{end}", cut, StringComparison.Ordinal);
        Assert.InRange(cut.Length, LogCutter.MaxBytesToSend, 500_000);
    }

    [Fact]
    public void OldLogsAreDeletedButNothingElse()
    {
        Directory.CreateDirectory(Folder);
        // Five earlier logs, of which the first two have to go: three are kept beside those of the
        // new run. The other two files do not have the form of a log's name and are not touched.
        for (var i = 0; i < 5; i++)
            File.CreateText(Path.Combine(Folder, $"log_2025010112000{i}0.txt")).Dispose();
        File.CreateText(Path.Combine(Folder, "another.txt")).Dispose();
        File.CreateText(Path.Combine(Folder, "log_old.txt")).Dispose();

        Log.InitTargets(LogTargetType.File, LogTargetType.LoopFile);
        Log.Info("first");

        // Names have the local time.
        var now = $"{Time.LocalNow:yyyyMMddHHmmss}0";
        // In ordinal order "L" comes before "_", which puts logLoop ahead of the log files.
        Assert.Equal(
            ["another.txt", $"logLoop_{now}.txt", "log_202501011200020.txt", "log_202501011200030.txt", "log_202501011200040.txt", $"log_{now}.txt", "log_old.txt"],
            Directory.GetFiles(Folder).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void TheLogsThatWereWrittenFirstAreDeletedWhateverTheirNames()
    {
        Directory.CreateDirectory(Folder);
        // The names contradict the ages on purpose: the file with the highest time in its name but
        // one was written first and has to go, so sorting by name would delete the wrong one.
        // Looping logs count along with the others.
        foreach (var (age, name) in ((int, string)[])[(4, "log_202601011200003"), (3, "log_2026010112000010"), (2, "logLoop_202601011200001"), (1, "log_202601011200000")])
        {
            var path = Path.Combine(Folder, name + ".txt");
            File.CreateText(path).Dispose();
            File.SetLastWriteTimeUtc(path, new DateTime(2026, 1, 1).AddHours(-age));
        }

        Log.InitTargets(LogTargetType.File);
        Log.Info("line");
        Assert.False(File.Exists(Path.Combine(Folder, "log_202601011200003.txt")));
        // Three earlier logs and the new one.
        Assert.Equal(4, Directory.GetFiles(Folder).Length);
    }

    [LinuxFact("elsewhere the log always lies there")]
    public void WithoutItsFolderTheLogLiesBesideTheSaves()
    {
        // A file in place of the folder makes it impossible to create the directory, so the log
        // has to move to the saves.
        File.CreateText(Folder).Dispose();
        Log.InitTargets(LogTargetType.File);
        Log.Info("line");
        Assert.Equal(Path.Combine(Application.PersistentDataPath, "Logs"), Path.GetDirectoryName(Log.FileTarget!.FilePath));
        // The failed attempt must not switch off file access for the rest of the run.
        Assert.False(IOUtils.ioBlocked);
    }

    [Fact]
    public void AFailingSinkEndsInAFewLines()
    {
        Log.InitTargets(LogTargetType.WriteOnFocusFile, LogTargetType.FullConsoleSync);
        Log.AddTarget(new BrokenTarget());
        // Goes straight to the file sink, past the other sinks, and fails while it is being
        // written.
        Log.FileTarget!.AddMessage(new BrokenRecord());
        Log.Info("one");
        Log.Info("two");

        Assert.Equal(2, console.Count(line => line.Contains("the record is broken") || line.Contains("No subscribers")));
        // Two lines are logged after the sink was added, but its failure is mentioned once;
        // repeating it for each line would flood the console.
        Assert.Single(console, line => line.Contains("BrokenTarget has failed"));
        // The broken record does not stop the file sink from taking later lines.
        Assert.EndsWith("two" + Environment.NewLine, Encoding.UTF8.GetString(Log.FileTarget.GetBytes()!));
        Assert.False(Log.Processing);
    }

    [Fact]
    public void AnOffsetMovesTheFilesNameUntilItIsFirstUsed()
    {
        using var log = new LogTargetFile("log", flushOnWrite: false, loop: false);
        log.SetTimeOffset(TimeSpan.TicksPerHour);
        // Reading the path fixes the name. The offset before it counts, the one after it does not,
        // so the name is one hour ahead and not two.
        var path = log.FilePath;
        log.SetTimeOffset(TimeSpan.TicksPerHour);
        Assert.Equal(path, log.FilePath);
        Assert.Equal($"log_{Time.LocalNow.AddHours(1):yyyyMMddHHmmss}0.txt", Path.GetFileName(path));
    }

    [Theory]
    [InlineData("2024-02-29T23:59:59.999")]
    [InlineData("1900-03-01T00:00:00.000")]
    public void DatesHaveTheirDigits(string date)
    {
        var bytes = new byte[BsdTimeUtils.DateLength];
        BsdTimeUtils.WriteDate(DateTime.Parse(date).Ticks, bytes);
        Assert.Equal(date, Encoding.ASCII.GetString(bytes));
    }

    private void Receive(string text, string stack, LogKind kind) => console.Add(text);

    private sealed class BrokenTarget : LogTarget
    {
        public override void AddMessage(IMessageContainer record) => throw new InvalidOperationException("the sink is broken");
    }

    /// <summary>
    /// Rendering and releasing do nothing, so the failure comes at the last moment, when the sink
    /// writes the record to its stream.
    /// </summary>
    private sealed class BrokenRecord : IMessageContainer
    {
        public int category => LogCategory.Info;
        public string? stack { get; set; }
        public MessageTimeFormat TimeFormat { get; set; }
        public long? moment { get; set; }

        public void Release()
        {
        }

        public void Render()
        {
        }

        public void Write(Stream stream) => throw new InvalidOperationException("the record is broken");
    }
}
