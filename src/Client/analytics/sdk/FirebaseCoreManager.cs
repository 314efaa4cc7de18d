using ObrelEngine;
using ObrelEngine.Utils;
using Statistics;

namespace FirebaseModule;

/// <summary>Starts the SDK for analytics and crash reports.</summary>
public sealed class FirebaseCoreManager : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Raised on the main thread, just before <see cref="Initialized"/> is set.</summary>
    public event Action? Inited;

    public bool Initialized { get; private set; }

    protected override void Initialize()
    {
        if (OutsideSdks.Analytics is { } sdk)
            Start(sdk);
    }

    private async void Start(IAnalyticsSdk sdk)
    {
        Log.Info("Initialize FirebaseApp");
        var status = DependencyStatus.Unavailable;
        Exception? failure = null;
        try
        {
            // Goes on on the main thread, wherever the check ends.
            status = await sdk.CheckDependencies();
        }
        catch (Exception exception)
        {
            failure = exception;
        }

        if (Disposed)
            return;
        if (status != DependencyStatus.Available)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Could not resolve all Firebase dependencies: {status}", "FirebaseInitializer", exc: failure);
            return;
        }

        Log.Info("FirebaseApp Initialized");
        if (CompileConstants.IOS)
            sdk.LogLevel = SdkLogLevel.Assert;
        Inited.SafeInvoke();
        Initialized = true;
    }
}

/// <summary>The loader of the analytics SDK. That of the social SDK has the same name, in its own namespace.</summary>
[Sort(3)]
public sealed class FacebookLoader : IPluginLoader
{
    public void Execute(Context context)
    {
        context.shared.Add<FirebaseCoreManager>();
        context.shared.Add<FirebaseCrashlyticsController>();
    }

    public void OnDeployLoaded(Context context) => context.shared.Add<FirebaseStatistics>();
}
