/*
 * Poses as the attribution, analytics and social SDK at once and records each call in a list, so
 * that a test can check order and content afterwards. Install puts it in place and must run before
 * the game looks for its SDKs. The dependency check and the social start stay open until the test
 * ends them with EndDependencyCheck and EndSocialStart. With Throws set, calls that go through
 * Note fail after they are recorded.
 */
using System.Reflection;
using AppsFlyerPlugin;
using Statistics;

namespace Quarn.Game.Tests.Analytics;

/// <summary>Stands in for all three outside SDKs and notes what they are told. None is ready before the test says so.</summary>
internal sealed class RecordingSdks : IAttributionSdk, IAnalyticsSdk, ISocialSdk
{
    public const string AppKey = "key-of-the-attribution";

    /// <summary>
    /// Handed out unfinished by CheckDependencies. It can be completed only once, so a recorder
    /// serves one dependency check.
    /// </summary>
    private readonly TaskCompletionSource<DependencyStatus> check = new();
    private Action? socialCompleted;

    /// <summary>All calls but those that hand over an event.</summary>
    public List<string> Calls { get; } = [];

    public List<(string Name, Dictionary<string, string> Parameters)> Attribution { get; } = [];

    public List<(string Name, IReadOnlyList<(string Name, string Value)> Parameters)> Analytics { get; } = [];

    public List<(string Name, Dictionary<string, object> Parameters)> Social { get; } = [];

    public List<string> Crashes { get; } = [];

    /// <summary>Every call throws, once it has been noted.</summary>
    public bool Throws { get; set; }

    public SdkLogLevel LogLevel { get; set; } = SdkLogLevel.Info;

    public bool IsInitialized { get; private set; }

    public void Install()
    {
        (OutsideSdks.Attribution, OutsideSdks.Analytics, OutsideSdks.Social) = (this, this, this);

        // No such asset ships.
        ProjectConfigs.Load();
        // The dictionary is private, hence the reflection; renaming the field would break this
        // line at run time only. It is changed after Load, so that the entry is added to the
        // loaded configs.
        var configs = (Dictionary<Type, ProjectConfig>)typeof(ProjectConfigs).GetField("configs", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)!;
        configs[typeof(AppsFlyerSettingsSO)] = new AppsFlyerSettingsSO { AppKey = AppKey, IosReleaseAppId = "release-id", IosTestAppId = "test-id" };
    }

    /// <summary>From another thread.</summary>
    public void EndDependencyCheck(DependencyStatus status)
    {
        // Join makes sure the result is set on return, while code that waits for the main thread
        // still has to wait for a frame.
        var thread = new Thread(() => check.SetResult(status));
        thread.Start();
        thread.Join();
    }

    public void EndSocialStart()
    {
        // Set before the callback, which may ask for it. Initialize must have been called by then,
        // or there is no callback to run.
        IsInitialized = true;
        socialCompleted!();
    }

    public void EnableDebugMode() => Note(Calls, "debug mode");

    public void SetCustomerUserId(string id) => Note(Calls, $"customer {id}");

    public void Initialize(string developerKey, string? appId) => Note(Calls, $"attribution {developerKey} {appId}");

    public void Start() => Note(Calls, "start");

    public void SendEvent(string name, Dictionary<string, string> parameters) => Note(Attribution, (name, parameters));

    public Task<DependencyStatus> CheckDependencies()
    {
        Note(Calls, "check");
        return check.Task;
    }

    public void LogEvent(string name, IReadOnlyList<(string Name, string Value)> parameters) => Note(Analytics, (name, parameters));

    /// <summary>
    /// The level is noted with the entry, because it may be set for a single call and put back
    /// afterwards.
    /// </summary>
    public void LogCrashMessage(string message) => Note(Crashes, $"{LogLevel} message {message}");

    public void LogCrashException(Exception exception) => Note(Crashes, $"{LogLevel} exception {exception.Message}");

    public void Initialize(Action completed, Action<bool> hideGame)
    {
        // Kept before the call is noted, as Note may throw.
        socialCompleted = completed;
        Note(Calls, "social");
    }

    public void ActivateApp() => Note(Calls, "activate");

    public void LogAppEvent(string name, Dictionary<string, object> parameters) => Note(Social, (name, parameters));

    /// <summary>
    /// Goes to Calls and not to Social, so purchases do not count among the social events.
    /// </summary>
    public void LogPurchase(decimal amount, string currency, Dictionary<string, object> parameters) =>
        Note(Calls, $"purchase {amount} {currency} {string.Join(' ', parameters)}");

    private void Note<T>(List<T> list, T entry)
    {
        list.Add(entry);
        if (Throws)
            throw new InvalidOperationException("The SDK has failed.");
    }
}
