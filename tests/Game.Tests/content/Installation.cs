using System.Collections.Concurrent;
using System.Text;
using System.Text.RegularExpressions;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.ContentBuilder;
using Quarn.Game.Tests.Builder;
using Quarn.Testing;

namespace Quarn.Game.Tests.Content;

/// <summary>The game on one device, with a package that a test may damage, data that outlive a start, and perhaps a server.</summary>
internal sealed class Installation : IDisposable
{
    public static readonly string Packaged =
        JsonRecords.Read<AssetFileListData>(File.ReadAllText(Path.Combine(GameSetup.ContentFolder, AssetsModel.GetFileName()))).deployVersion!;

    public static readonly string Newer = VersionUtil.UpMinor(Packaged);

    private const int LongestWait = 1500;

    private readonly string folder = Directory.CreateTempSubdirectory("quarn-installation-").FullName;
    private LoopbackServer? server;
    private StatisticsServer? statistics;

    public Installation()
    {
        IOUtils.DirectoryCopy(GameSetup.ContentFolder, Package, copySubDirs: true, overwrite: true);

        // The next release may have a date that is still to come.
        DatePackage(unixSeconds: 0);
    }

    /// <summary>Raised whenever the game starts, after its statics were reset and before its first frame.</summary>
    public event Action? Starting;

    /// <summary>The device's clock at the next start; else the same moment at each.</summary>
    public DateTime? StartTime { get; set; }

    public HeadlessHost Host { get; private set; } = null!;

    /// <summary>Those of the current start.</summary>
    public List<ExceptionArgs> Reports { get; } = [];

    /// <summary>What the server has, by path.</summary>
    public ConcurrentDictionary<string, byte[]> Served { get; } = [];

    /// <summary>Until this has ended, files with <see cref="SlowEnding"/> come over a slow line.</summary>
    public Task SlowUntil { get; set; } = Task.CompletedTask;

    public string SlowEnding { get; set; } = AssetBundle.Extension;

    /// <summary>Added to the built-in texts of the next start.</summary>
    public Dictionary<string, string> BuiltInTexts { get; } = [];

    public IEnumerable<ReceivedRequest> Received => server?.Requests ?? [];

    public IEnumerable<string> Requests => Received.Select(request => request.Path.Split('?')[0][1..]);

    public string Package => Path.Combine(folder, "package");

    public string Data => Path.Combine(folder, "player");

    public static Context Permanent => Context.root.TryFindContext("Permanent", out var context) ? context : throw new InvalidOperationException();

    public static string? Played => Service<VersionModel>().deployVersion;

    public static bool IsCurrent => Service<OnlineModel>().hasActualDeploy;

    public static bool IsDeployLoaded => Context.root is not null && Permanent.shared.TryGet<ContentLoaderObserver>(out _);

    public static List<string> ShownTexts()
    {
        var labels = new List<Label>();
        Scenes.FindAll(labels);
        return labels.ConvertAll(label => label.Text);
    }

    public static T Service<T>() where T : class, IContextInstance => Permanent.GetSharedObject<T>();

    public static string Tables(string version) => VersionUtil.GetSettingsUrl(version, "");

    public static string Texts(string version, string language = "en") => VersionUtil.GetSettingsUrl(version, language, "");

    /// <summary>The package's texts in one language, whatever the game plays.</summary>
    public static Dictionary<string, string> TextsIn(string language) => new Sources(new ContentCopy().Files).Texts.In(language);

    /// <summary>A product's name in the stores.</summary>
    public static string ProductId(string key) => new Sources(new ContentCopy().Files).Tables.Find("inapps", key)!["appstore_id"];

    /// <summary>The file of a bundle, whose name ends in a stamp of its content.</summary>
    public static string Bundle(string package, string table, string name) =>
        Directory.GetFiles(Path.Combine(package, "content", table, "bundle"), name + "_????????_??????" + AssetBundle.Extension).Single();

    /// <summary>Ends the running game, if there is one, and starts the next. No frame has run when it returns.</summary>
    public void Start(string? localPatch = null)
    {
        Host?.Dispose();
        Host = new HeadlessHost(GameSetup.Options with
        {
            Seed = 7,
            StreamingAssetsFolder = Package,
            DataFolder = Data,
            StartTime = StartTime,
            Texts = PinnedRows.With(localPatch is null ? BuiltInTexts : new Dictionary<string, string>(BuiltInTexts) { ["LocalPatch"] = localPatch }),
        });
        Reports.Clear();
        Scenes.Loaded += Connect;
    }

    /// <summary>The next start finds the note that a check has found a newer deploy.</summary>
    public void MarkOutdated()
    {
        Start();
        Preferences.SetInt(OnlineChecker.DEPLOY_VERSION_KEY, 0);
        Preferences.SetString(OnlineChecker.CLIENT_VERSION_KEY, Resources.LoadText("version")!);
    }

    public void Load(string? localPatch = null)
    {
        Start(localPatch);
        StepUntil(() => IsDeployLoaded);
    }

    public void Play()
    {
        Start();
        Host.StepUntilPlaying();
    }

    public void StepUntil(Func<bool> condition) => Assert.True(Host.StepUntil(condition, LongestWait), string.Join('\n', GameRun.Lines()));

    public void AwaitCheck() => StepUntil(() => !Service<OnlineChecker>().IsChecking);

    /// <summary>From the next start on the game has a server's address. It answers 404 for what it lacks.</summary>
    public void Serve(string? versionInfo)
    {
        server ??= new LoopbackServer(Answer);
        Served.TryRemove(LoadVersionTask.COMMON_VERSION_INFO_FILE_NAME, out _);
        if (versionInfo is not null)
            Served[LoadVersionTask.COMMON_VERSION_INFO_FILE_NAME] = Encoding.UTF8.GetBytes(versionInfo);
    }

    /// <summary>From the next start on the game has a collector, and version information that names a country service.</summary>
    public StatisticsServer ServeStatistics()
    {
        Serve(null);
        Serve(Naming(Packaged, $$""", "api_url": "{{server!.Address}}/{{StatisticsServer.ApiPath}}" """));
        BuiltInTexts["signing_key"] = StatisticsServer.SigningKey;
        return statistics ??= new StatisticsServer();
    }

    /// <summary>Its English texts are the package's Russian ones, so that they can be told apart.</summary>
    public void ServeDeploy(string version)
    {
        Serve(Naming(version));
        Served[Tables(version)] = File.ReadAllBytes(Path.Combine(GameSetup.ContentFolder, Tables(Packaged)));
        Served[Texts(version)] = File.ReadAllBytes(Path.Combine(GameSetup.ContentFolder, Texts(Packaged, "ru")));
    }

    public static string Naming(string version, string more = "") => $$"""{"deploy": "{{version}}", "deploy_min": "{{version}}" {{more}} }""";

    public void StopServer() => server!.Dispose();

    /// <summary>A package deletes older files from the cache while it is played.</summary>
    public void DatePackage(long unixSeconds)
    {
        var list = Path.Combine(Package, AssetsModel.GetFileName());
        File.WriteAllText(list, Regex.Replace(File.ReadAllText(list), @"(?<=""creationDateUtc"": )\d+", $"{unixSeconds}"));
    }

    public void RemovePackage() => File.Delete(Path.Combine(Package, AssetsModel.GetFileName()));

    public void Dispose()
    {
        Host?.Dispose();
        server?.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private ServerAnswer? Answer(ReceivedRequest request) => request.Path.Split('?')[0][1..] switch
    {
        StatisticsServer.CollectorPath when statistics is not null => statistics.Collect(request),
        StatisticsServer.ApiPath when statistics is not null => statistics.TellCountry(request),
        var path when Served.TryGetValue(path, out var file) =>
            new ServerAnswer(200, file) { SlowUntil = path.EndsWith(SlowEnding) ? SlowUntil : Task.CompletedTask },
        _ => new ServerAnswer(404),
    };

    // Not earlier: loading the first scene resets the game's statics.
    private void Connect(Scene scene, SceneLoadMode mode)
    {
        if (scene.Name != GameSetup.Options.FirstScene)
            return;
        Exc.ExceptionReceived += Reports.Add;
        if (server is not null)
        {
            var addresses = ProjectConfigs.Get<ServerConfig>()!.GetData()!;
            addresses.versionURL = addresses.contentURL = server.Address + "/";
            addresses.statisticsURL = statistics is null ? "" : $"{server.Address}/{StatisticsServer.CollectorPath}";
        }

        Starting?.Invoke();
    }
}
