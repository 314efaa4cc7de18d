using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using ObrelEngine.Infrastructure;

/// <summary>
/// A sink that keeps the log in memory, for error reports, and in a file. The file is written either with every line, or only when the run
/// ends, however it ends.
/// </summary>
public sealed partial class LogTargetFile : LogTarget
{
    public const string HELLO = "Log file";
    public const string HELLO_EDITOR = "Log file from Engine Editor";
    public const string SEPARATOR = "\r\n####\r\n\r\n";
    public const string NEWLINE = "\r\n";
    public const string LOG_FILE_ARGUMENT = "log_file";

    private const string FolderName = "Logs";
    private const int KeptFiles = 3;
    private const int KeptLoopFiles = 10;
    private const int BytesPerMegabyte = 1 << 20;
    private const int ReleaseMegabytes = 5;
    private const int DebugMegabytes = 30;

    private static readonly byte[] separatorBytes_ = Encoding.UTF8.GetBytes(SEPARATOR);

    /// <summary>The files of this process, which no cleanup may touch.</summary>
    private static readonly HashSet<string> ownPaths_ = [];

    /// <summary>The sink whose failure this thread is reporting. The report's own line would only fail again.</summary>
    [ThreadStatic]
    private static LogTargetFile? reporting_;

    private readonly Lock locker_ = new();
    private readonly Action cachedWrite_;
    private readonly Action cachedFlush_;
    private readonly string directory_;
    private readonly string name_;
    private readonly bool flushOnWrite_;
    private readonly bool loop_;
    private readonly bool cutOnMaxSize_;
    private readonly byte[] helloBytes_ = Encoding.UTF8.GetBytes((CompileConstants.EDITOR ? HELLO_EDITOR : HELLO) + NEWLINE);

    private DateTime startMoment_ = Time.LocalNow;
    private string? filePath_;
    private IMessageContainer? currentMessage_;
    private Stream? stream_;
    private MemoryStream? memoryStream_;
    private int lastFlushedPosition_;
    private bool createFileOnFlush_;
    private bool maxSizeReported_;
    private bool endsWithSeparator_;
    private bool isClosed_;

    /// <param name="name">The beginning of the file's name.</param>
    /// <param name="flushOnWrite">Writes every line to the file at once.</param>
    /// <param name="loop">Overwrites the oldest lines once the maximum size is reached.</param>
    /// <param name="maxSize">In megabytes. Without one the build decides.</param>
    /// <param name="cutOnMaxSize">Cuts out the middle once the maximum size is reached. Only for a log in memory.</param>
    public LogTargetFile(string name, bool flushOnWrite, bool loop, int? maxSize = null, bool cutOnMaxSize = false)
    {
        flushOnWrite_ = flushOnWrite;
        loop_ = loop;
        cutOnMaxSize_ = cutOnMaxSize && !flushOnWrite;
        MaxBytes = (maxSize ?? (CompileConstants.RELEASE ? ReleaseMegabytes : DebugMegabytes)) * BytesPerMegabyte;
        cachedWrite_ = WriteCurrent;
        cachedFlush_ = FlushFile;
        directory_ = FindFolder();
        name_ = name;

        AppDomain.CurrentDomain.UnhandledException += OnEnd;
        AppDomain.CurrentDomain.ProcessExit += OnEnd;
    }

    /// <summary>The log file's path, fixed at its first use.</summary>
    public string FilePath
    {
        get
        {
            lock (ownPaths_)
                return filePath_ ??= ClaimPath();
        }
    }

    internal int MaxBytes { get; init; }

    /// <summary>Moves the time in the file's name, as long as <see cref="FilePath"/> has not been used.</summary>
    public void SetTimeOffset(long ticks)
    {
        lock (ownPaths_)
            startMoment_ = startMoment_.AddTicks(ticks);
    }

    public override void AddMessage(IMessageContainer record)
    {
        if (IOUtils.ioBlocked || reporting_ == this)
        {
            record.Release();
            return;
        }

        StorageFailure? failure;
        var isFirst = false;
        lock (locker_)
        {
            isFirst = stream_ is null;
            record.moment = Time.UtcNow.Ticks;
            record.TimeFormat = MessageTimeFormat.FullDate;
            currentMessage_ = record;
            IOUtils.TryOperation(cachedWrite_, out failure);
            currentMessage_ = null;
        }

        record.Release();
        if (isFirst && failure is null)
            EngineConsole.Write($"{nameof(LogTargetFile)} created at {FilePath}");
        Report(failure);
    }

    /// <summary>A copy of the log so far. Null before the first line.</summary>
    public byte[]? GetBytes()
    {
        lock (locker_)
            return memoryStream_?.ToArray();
    }

    public void Flush()
    {
        StorageFailure? failure;
        lock (locker_)
            IOUtils.TryOperation(cachedFlush_, out failure);
        Report(failure);
    }

    /// <summary>Subscribes to flush the log to its file whenever the player leaves the application.</summary>
    public void SetContext(EventsManager eventsManager)
    {
        eventsManager.Subscribe<HasFocusChanged>(Flush);
        eventsManager.Subscribe<IsPlayingChanged>(Flush);
    }

    public override void Dispose()
    {
        AppDomain.CurrentDomain.UnhandledException -= OnEnd;
        AppDomain.CurrentDomain.ProcessExit -= OnEnd;
        Flush();
        lock (locker_)
        {
            isClosed_ = true;
            try
            {
                stream_?.Dispose();
            }
            catch (IOException)
            {
                // Closing writes what is left. That has failed before, and has been reported then.
            }
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        lock (ownPaths_)
            ownPaths_.Clear();
    }

    [GeneratedRegex(@"^\w+_\d{15,}\.txt$")]
    private static partial Regex OwnName();

    private static string FindFolder()
    {
        var persistent = Path.Combine(Application.PersistentDataPath, FolderName);
        var usual = CompileConstants.PLATFORM == CompileConstants.PLATFORM_LINUX
            ? Path.Combine(Application.DataPath, FolderName)
            : persistent;
        return !CanWriteTo(usual) && CanWriteTo(persistent) ? persistent : usual;
    }

    private static bool CanWriteTo(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var probe = Path.Combine(folder, Path.GetRandomFileName());
            new FileStream(probe, FileMode.CreateNew, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose).Dispose();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warn($"No log can be written to {folder}: {failure.Message}");
            return false;
        }
    }

    private string ClaimPath()
    {
        var stem = string.Create(CultureInfo.InvariantCulture, $"{name_}_{startMoment_:yyyyMMddHHmmss}");
        for (var i = 0; ; i++)
        {
            var path = Path.Combine(directory_, string.Create(CultureInfo.InvariantCulture, $"{stem}{i}.txt"));
            if (!File.Exists(path) && ownPaths_.Add(path))
                return path;
        }
    }

    private void OnEnd(object? sender, EventArgs end) => Flush();

    private void Report(StorageFailure? failure)
    {
        if (failure is null)
            return;

        var outer = reporting_;
        reporting_ = this;
        try
        {
            failure.Report();
        }
        finally
        {
            reporting_ = outer;
        }
    }

    private void WriteCurrent()
    {
        // Another thread may have had the line in hand when the log ended.
        if (isClosed_)
            return;

        var stream = stream_ ??= Open();
        if (loop_)
            Rewind(stream);
        else if (stream.Position >= MaxBytes)
        {
            if (!cutOnMaxSize_)
            {
                WriteLimit(stream);
                return;
            }

            Cut();
        }

        currentMessage_!.Write(stream);
        if (loop_)
        {
            stream.Write(separatorBytes_);
            endsWithSeparator_ = true;
        }

        if (flushOnWrite_)
            stream.Flush();
    }

    private Stream Open()
    {
        DeleteOldFiles();
        Stream stream;
        if (flushOnWrite_)
        {
            var both = new FileMemoryStream(FilePath, FileMode.OpenOrCreate);
            memoryStream_ = both.MemoryStream;
            stream = both;
        }
        else
        {
            stream = memoryStream_ = new MemoryStream();
        }

        stream.Write(helloBytes_);
        return stream;
    }

    private void DeleteOldFiles()
    {
        // Without a folder, a log in memory still does its work.
        if (!Directory.Exists(directory_))
            return;

        // By the time of writing: the names of headless runs all hold the same moment.
        var old = Directory.GetFiles(directory_).Where(IsOld).OrderBy(File.GetLastWriteTimeUtc).ThenBy(path => path, StringComparer.Ordinal).ToArray();
        foreach (var path in old.SkipLast(loop_ ? KeptLoopFiles : KeptFiles))
        {
            try
            {
                using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
                {
                }

                File.Delete(path);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // It is protected, or another run of the game is writing it: it stays.
            }
        }
    }

    private bool IsOld(string path)
    {
        lock (ownPaths_)
            return OwnName().IsMatch(Path.GetFileName(path)) && !ownPaths_.Contains(path);
    }

    /// <summary>The newest line takes the place of the separator behind the one before it, or that of the oldest line.</summary>
    private void Rewind(Stream stream)
    {
        if (stream.Position >= MaxBytes)
            stream.Position = helloBytes_.Length;
        else if (endsWithSeparator_)
            stream.Position -= separatorBytes_.Length;
        endsWithSeparator_ = false;
    }

    private void WriteLimit(Stream stream)
    {
        if (maxSizeReported_)
            return;
        maxSizeReported_ = true;
        stream.Write("Log max limit size reached. No more messages will be added."u8);
        stream.Flush();
    }

    private void Cut()
    {
        var memory = memoryStream_!;
        memory.Write("Log max limit size reached\r\n\r\n"u8);

        // In place: a new array for every cut would be the only garbage that logging makes.
        memory.SetLength(LogCutter.Cut(memory.GetBuffer().AsSpan(0, (int)memory.Length)));
        memory.Position = memory.Length;
        lastFlushedPosition_ = 0;
        createFileOnFlush_ = true;
    }

    private void FlushFile()
    {
        if (flushOnWrite_)
        {
            stream_?.Flush();
            return;
        }

        if (memoryStream_ is not { } memory)
            return;

        Directory.CreateDirectory(directory_);
        using (var file = new FileStream(FilePath, createFileOnFlush_ ? FileMode.Create : FileMode.Append, FileAccess.Write, FileShare.Read))
            file.Write(memory.GetBuffer().AsSpan(lastFlushedPosition_, (int)memory.Length - lastFlushedPosition_));
        createFileOnFlush_ = false;
        lastFlushedPosition_ = (int)memory.Length;
    }
}
