using System.Globalization;
using AbTestsSharedModule;
using ObrelEngine;
using ObrelEngine.Utils;
using Purchasing;
using SharedModel;
using StatisticsModule;

namespace Statistics;

/// <summary>
/// The hub of all statistics events. It names and numbers an event, adds the base parameters and offers it to the
/// destinations, each of which decides by its own flag in the event's row. The hub itself sends nothing anywhere.
/// </summary>
public sealed class StatisticsController : ContextInstance
{
    private const string ReportedKey = "reported_statistics";
    private const char ReportedSeparator = ';';
    private const int BaseParameterCount = 15;

    private StatisticsSender sender_ = null!;
    private ICurrentScreenData? currentScreenData_;
    private IProgressData? progressData_;
    private StatisticsData data_ = null!;
    private string? version_;

    /// <summary>The number of the next event; 0 until it has been read from the player's state.</summary>
    private int commandId_;

    public delegate void EventRequsted(string name, StatisticEventArgs args, StatEventsEntry entry);

    public delegate void IapEventRequestedDelegate(IProductHolder product);

    /// <summary>Raised for the destinations. A subscriber that throws is reported, and affects neither the others nor the sender of the event.</summary>
    public event EventRequsted? EventRequested;

    /// <inheritdoc cref="EventRequested"/>
    public event IapEventRequestedDelegate? IapEventRequested;

    /// <summary>The number of the last event that may have changed the player's money.</summary>
    public int LastResourceCommandId { get; set; }

    public void SendEvent(int code, bool impossibleToSendTwice) => SendEvent(code, null, impossibleToSendTwice);

    public void SendEvent(int code, string? customEventName, bool impossibleToSendTwice) =>
        SendEvent(new StatisticEventArgs { code = code, customEventName = customEventName, impossibleToSendTwice = impossibleToSendTwice });

    /// <summary>Sends an event to the destinations. An event that a subscriber sends meanwhile gets the same number as this one.</summary>
    public void SendEvent(StatisticEventArgs args)
    {
        var customName = string.IsNullOrEmpty(args.customEventName) ? null : args.customEventName;
        var onceOnlyKey = args.impossibleToSendTwice ? customName ?? KeyOf(args.code) : null;
        if (onceOnlyKey is not null && !data_.IsInitialized)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Try SendEvent {args.code} Not initialized");
            return;
        }

        if (onceOnlyKey is not null && WasSent(onceOnlyKey))
            return;

        var name = customName ?? GetName(args.code);
        args.baseParams = GetBaseParameters(name, GetSharedObject<ISharedModelManager>());
        args.eventParams ??= [];
        foreach (var (key, value) in args.eventArguments?.GetArguments(codeName: false) ?? [])
            args.eventParams[key] = value;
        if (StatisticsDeveloperSettings.log)
            Log.Info("{0}", $"[StatisticsLog]:{name}; baseParams:{ToLogText(args.baseParams)} eventParams: {ToLogText(args.eventParams)}");

        if (!data_.TryGetSetting(args.code, out var entry))
            return;
        if (entry.ResourceChangeBool)
            LastResourceCommandId = commandId_;
        foreach (var destination in Delegate.EnumerateInvocationList(EventRequested))
            ActionExtensions.SafeInvoke(destination.Invoke, name, args, entry);

        if (onceOnlyKey is not null)
            ReportWasSent(onceOnlyKey);
        commandId_++;
        GetSharedObject<ISharedCommandsManager>().Add(new IncrementCommandIndexCommand());
    }

    public void SendPurchaseEvent(IProductHolder product)
    {
        foreach (var destination in Delegate.EnumerateInvocationList(IapEventRequested))
            ActionExtensions.SafeInvoke(destination.Invoke, product);
    }

    /// <summary>Whether the once-only event with this key has been sent by this installation.</summary>
    public bool WasSent(string code) =>
        Preferences.GetString(ReportedKey) is { Length: > 0 } reported && reported.Split(ReportedSeparator).Contains(code);

    public bool WasSent(int code) => WasSent(KeyOf(code));

    public void ReportWasSent(string code)
    {
        Preferences.SetString(ReportedKey, Preferences.GetString(ReportedKey) + ReportedSeparator + code);
        Preferences.Save();
    }

    /// <summary>Lets all once-only events be sent again.</summary>
    public void DropSavedEvents()
    {
        Preferences.DeleteKey(ReportedKey);
        Preferences.Save();
    }

    public string GetName(int code) => data_.GetName(code);

    public Dictionary<string, object?> GetBaseParameters(string eventName, ISharedModelManager manager)
    {
        // The game registers its sources after the hub, and need not have any.
        currentScreenData_ ??= GetSharedObject<ICurrentScreenData>(allowLazy: false);
        progressData_ ??= GetSharedObject<IProgressData>(allowLazy: false);

        var user = manager.GetNode<UserSharedModel>();
        if (commandId_ == 0)
            commandId_ = IncrementCommandIndexController.NextNumber(user);

        return new Dictionary<string, object?>(BaseParameterCount)
        {
            [StatisticsConstants.EventName] = eventName,
            [StatisticsConstants.CommandId] = commandId_,
            [StatisticsConstants.DeviceID] = StatisticsUtils.GetDeviceId(user),
            [StatisticsConstants.EventTimestamp] = TimeUtils.GetCurrentTime(),
            [StatisticsConstants.AccountRegistrationTimestamp] = user.RegistrationTimestamp,
            [StatisticsConstants.AccountProgress] = progressData_?.GetProgress() ?? "",
            [StatisticsConstants.Geo] = user.Geo ?? "",
            [StatisticsConstants.ClientVersion] = user.ClientVersion ?? version_ ?? "",

            // The collector's tables know these two platforms only.
            [StatisticsConstants.Platform] = CompileConstants.IOS ? "ios" : "android",
            [StatisticsConstants.Language] = Application.Language,
            [StatisticsConstants.Device] = Device.Model,
            [StatisticsConstants.SessionId] = user.SessionIndex,
            [StatisticsConstants.CurrentScreen] = currentScreenData_?.CurrentScreen ?? "",
            [StatisticsConstants.PreviousScreen] = currentScreenData_?.PreviousScreen ?? "",
            [StatisticsConstants.AbTest] = manager.GetNode<AbTestSharedModel>().AbTestEntry?.TechTitle ?? "",
        };
    }

    protected override void OnInit()
    {
        version_ = StatisticsUtils.ReadClientVersion();
        data_ = GetSharedObject<StatisticsData>();
        sender_ = GetSharedObject<StatisticsSender>();
        sender_.SendEvent = SendEvent;
        sender_.SendPurchaseEvent = SendPurchaseEvent;
    }

    // A late callback of the store or of an ad may still hold the sender.
    protected override void DisposeIfInitialized() => (sender_.SendEvent, sender_.SendPurchaseEvent) = (null, null);

    private static string KeyOf(int code) => code.ToString(CultureInfo.InvariantCulture);

    private static string ToLogText(Dictionary<string, object?> parameters)
    {
        if (parameters.ContainsKey(StatisticsUtils.ValidationTokenKey))
            parameters = new(parameters) { [StatisticsUtils.ValidationTokenKey] = LogSecrets.Mask };
        return ArrayUtils.DictionaryToString(parameters, ": ", ", ");
    }
}
