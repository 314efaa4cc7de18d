using HttpNetwork;
using ObrelEngine;
using ObrelEngine.Utils;
using SharedModel;

namespace Statistics;

/// <summary>Asks the game's server for the player's country, until the player's state holds one.</summary>
public sealed class GeoController : SharedObjectWithDisposeFlagCheck
{
    public const int CODE_LENGTH = 2;
    public const string ERROR = "error";

    private const string ApiPath = "public/api.php";
    private const int TimeoutSeconds = 10;
    private const float RetrySeconds = 30;

    private VersionModel versionModel_ = null!;
    private EngineTimerManager timerManager_ = null!;
    private string geoUrl_ = "";
    private EngineTimer? resendTimer_;
    private HttpWWWFormTask? request_;

    /// <summary>
    /// The last unsafe address in the version information, kept so that it is logged once: the information arrives again at each change of
    /// focus.
    /// </summary>
    private string? ignoredUrl_;

    /// <summary>Raised once, after the first answer or failure. Not raised in a run that begins with a country.</summary>
    public event Action? OnFirstGeoRequested;

    public bool FirstGeoRequested { get; private set; }

    public bool IsGeoSet =>
        GetSharedObject<ISharedModelManager>().GetNode<UserSharedModel>().Geo is { Length: CODE_LENGTH } geo && !string.IsNullOrWhiteSpace(geo);

    protected override void Initialize()
    {
        if (IsGeoSet)
            return;
        versionModel_ = GetSharedObject<VersionModel>();
        timerManager_ = GetSharedObject<EngineTimerManager>();
        geoUrl_ = GetSharedObject<OnlineModel>().mode == OnlineModel.Mode.Offline ? GetBuiltInUrl() : GetAnnouncedUrl();
        if (geoUrl_.Length > 0)
            Request();
        else
            AddDisposable(context.events.Subscribe<VersionInfoParseCompleted>(HandleVersionInfo));
    }

    protected override void OnDispose()
    {
        resendTimer_?.Stop();

        // It runs on the root's frames, and would complete into a context that has ended.
        request_?.Dispose();
    }

    private static string GetBuiltInUrl()
    {
        var host = StatisticsUtils.SafeAddressOrEmpty(ProjectConfigs.Get<ServerConfig>()?.GetData()?.apiURL, nameof(ServerConfigData.apiURL));
        return host.Length > 0 ? $"{host.TrimEnd('/')}/{ApiPath}" : "";
    }

    private string GetAnnouncedUrl()
    {
        var announced = versionModel_.VersionInfo?.api_url;
        if (announced == ignoredUrl_)
            return "";
        var url = StatisticsUtils.SafeAddressOrEmpty(announced, nameof(ContentVersionInfo.api_url));
        if (url.Length == 0)
            ignoredUrl_ = announced;
        return url;
    }

    private void HandleVersionInfo()
    {
        if (GetAnnouncedUrl() is not { Length: > 0 } url)
            return;
        geoUrl_ = url;
        Request();
    }

    private void Request()
    {
        if (request_ is not null || IsGeoSet)
            return;
        resendTimer_?.Stop();
        resendTimer_ = null;
        request_ = new HttpWWWFormTask(geoUrl_, HttpUtils.GetForm("geo"), layer: 0)
        {
            silent = true,
            noUnstableReporting = true,
            maxConnectionDurationOverride = TimeoutSeconds,
        };
        request_.Completed += HandleCompleted;
        request_.Start();
    }

    private void HandleCompleted(ITask task)
    {
        var answer = request_!.responseText;
        request_.Dispose();
        request_ = null;

        // A request that has failed answers with the text of its error.
        if (answer is null or ERROR or { Length: > CODE_LENGTH })
            resendTimer_ = timerManager_.SetTimer(RetrySeconds, enable: true).Subscribe(Request);
        else
            GetSharedObject<ISharedCommandsManager>().Add(new SetGeoCommand { Geo = answer });

        if (FirstGeoRequested)
            return;
        OnFirstGeoRequested.SafeInvoke();
        FirstGeoRequested = true;
    }
}
