using ExceptionsModule;
using ObrelEngine;
using Statistics;

namespace FirebaseModule;

/// <summary>Hands error reports to the crash reporter of the analytics SDK. Warnings and notes are left out.</summary>
public sealed class FirebaseCrashlyticsController : SharedObjectWithDisposeFlagCheck
{
    private FirebaseCoreManager core_ = null!;
    private bool forwarding_;

    protected override void Initialize()
    {
        core_ = GetSharedObject<FirebaseCoreManager>();
        if (core_.Initialized)
            ListenToReports();
        else
            Subscribe(() => core_.Inited += ListenToReports, () => core_.Inited -= ListenToReports);
    }

    private static void Forward(IAnalyticsSdk sdk, ExceptionArgs report)
    {
        var level = sdk.LogLevel;
        sdk.LogLevel = SdkLogLevel.Debug;
        try
        {
            if (report.exc is not null)
                sdk.LogCrashException(report.exc);
            else
                sdk.LogCrashMessage(report.resultMessage ?? "");
        }
        finally
        {
            sdk.LogLevel = level;
        }
    }

    private void ListenToReports() => AddDisposable(context.events.Subscribe<ExceptionGlobalEvent>(OnExceptionReceived));

    private void OnExceptionReceived()
    {
        var report = ExceptionGlobalEvent.args;
        if (!core_.Initialized || OutsideSdks.Analytics is not { } sdk)
        {
            Log.Info("FirebaseCrashlytics: Cant send message because firebaseCore_ is null or not Initialized");
            return;
        }

        // A failure of the crash reporter is reported too, and must not be handed to it in turn.
        if (forwarding_ || report.debug || report.ignore || report.exceptionEntry?.Type is ExceptionType.Warning or ExceptionType.Info)
            return;
        forwarding_ = true;
        ActionExtensions.SafeInvoke(Forward, sdk, report);
        forwarding_ = false;
    }
}
