/*
 * Sets up a playground with a package folder, a cache and the file service, so that tests can
 * place files, request them and step frames until the answer arrives. Ship and Cache put content
 * where the service looks for it; Load and StepUntil drive the frames. Because some settings are
 * static, the constructor and Dispose reset them. A second instance can take over the folder of
 * the first, which stays the owner and deletes it.
 */
using System.Text;
using HttpNetwork;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Files;

/// <summary>A running game with its file service, and folders for package and cache that outlive it.</summary>
internal sealed class FileGame : IDisposable
{
    public readonly string folder;
    public readonly Reports reports = new();
    public readonly Playground playground;
    public readonly FilesManagerModel model;
    public readonly FilesManager files;

    private readonly bool ownsFolder_;

    /// <param name="folder">Of an earlier game, to go on with its cache.</param>
    public FileGame(string? folder = null, params string[] hosts)
    {
        // Only the game that made the folder deletes it, so the owner has to be disposed after
        // each game that borrowed it.
        ownsFolder_ = folder is null;
        this.folder = folder ?? Directory.CreateTempSubdirectory("quarn-files-").FullName;
        Directory.CreateDirectory(Package);
        IOUtils.ResetStatics();
        playground = new Playground(Package, Path.Combine(this.folder, "player"));
        // The hosts are in place before the file model and the manager are created below.
        playground.eternal.shared.Add<VersionModel>().contentUrls = hosts;
        // This setting is static and outlives a test, so a test that wants another mode sets it
        // after this constructor.
        FilesLoadingSettings.preferedMode = LoadingMode.Sync;
        model = playground.permanent.shared.Add<FilesManagerModel>();
        files = playground.permanent.GetSharedObject<FilesManager>();
    }

    public string Package => Path.Combine(folder, "package");

    public void Ship(string path, byte[] content, bool listed = true)
    {
        Write(Path.Combine(Package, path), content);
        // Without this entry the file lies in the package but an ordinary request does not look
        // there.
        if (listed)
            playground.permanent.GetSharedObject<AssetsModel>().assets[path] = new AssetFileData(path, 1) { s = true };
    }

    public void Cache(string path, byte[] content) => Write(model.GetCachedPath(path), content);

    /// <summary>Asks for a file and plays on until the answer is there.</summary>
    public FileHolder? Load(LoadFileArgs request, FilesManager? files = null)
    {
        FileHolder? answer = null;
        var answered = false;
        // Added to the request's own callback, which therefore runs first. The separate flag tells
        // an answer of null from no answer yet.
        request.callback += holder => (answer, answered) = (holder, true);
        (files ?? this.files).AddLoadTask(request);
        Assert.True(StepUntil(() => answered), $"Nobody answers the request for {request.DisplayUrl}");
        return answer;
    }

    /// <summary>Time flies only while all downloads wait for their next attempt: no server is too slow for this.</summary>
    public bool StepUntil(Func<bool> condition)
    {
        // A running download gets 0.0001 s a frame, at most 0.5 s in 5000 frames, so it does not
        // run into its time limit. All is true for an empty sequence, so frames also take 0.2 s
        // when there is no download at all.
        for (var frame = 0; frame < 5000 && !condition(); frame++)
            playground.host.StepUntil(condition, 1, Downloads.All(download => download.IsDelayed) ? 0.2f : 0.0001f);
        return condition();
    }

    /// <summary>Lets time pass until the download that gets no answer is given up.</summary>
    public void Stall(int attempt) =>
        Assert.True(playground.host.StepUntil(() => Downloads.All(download => download.attempt > attempt), 100, 0.2f));

    /// <summary>
    /// Looks at unfinished remote tasks of the shared model, so downloads begun by a level's
    /// manager count as well. One that a test starts without a holder is not seen here.
    /// </summary>
    private IEnumerable<HttpDownloadTask> Downloads =>
        model.allFiles_.Values.Select(holder => holder.FileTask).OfType<LoadFileRemoteTask>()
            .Where(task => !task.IsFinished).Select(task => task.Www).OfType<HttpDownloadTask>();

    /// <summary>Another context with its own files.</summary>
    public Context AddLevel(out FilesManager files)
    {
        // The level has its own manager and update events, but its holders are found in the same
        // model as those of the permanent context.
        var level = new Context("Level", playground.permanent);
        level.shared.Add<EngineUpdateEventController>();
        files = level.shared.Add<FilesManager>();
        return level;
    }

    public static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);

    public static byte[] Bundle(string name, string text)
    {
        var path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        // The writer has to be closed before the file is read back, or the bundle might be
        // incomplete.
        using (var writer = new AssetBundleWriter(path))
            writer.Add(name, Bytes(text));
        var bundle = File.ReadAllBytes(path);
        File.Delete(path);
        return bundle;
    }

    public void Dispose()
    {
        playground.Dispose();
        reports.Dispose();
        IOUtils.ResetStatics();
        if (ownsFolder_)
            Directory.Delete(folder, recursive: true);
    }

    private static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }
}
