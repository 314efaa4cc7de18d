/*
 * Maps the names of the base parameters to the short keys used in a collector message.
 * ClickhouseManager walks the map to copy the base parameters that are present, then adds the
 * event's own arguments, which replace a value under an equal key. The constants also serve to
 * read queued messages back, including those stored by an earlier run, so a changed key would no
 * longer match their text.
 */
using Statistics;

namespace Clickhouse;

/// <summary>The short keys that the base parameters have in a message.</summary>
public static class ClickhouseMessageConstants
{
    public const string Project = "prj";
    public const string EventName = "eid";
    public const string CommandId = "cmid";
    /// <summary>
    /// BuildMessage skips this key. The sender writes the id once per batch, using its own literal
    /// for the form field, so both places must change together.
    /// </summary>
    public const string DeviceID = "did";
    /// <summary>
    /// SendEvent sets this key last, so the value copied from the base parameters survives only if
    /// GetEventTime picks it.
    /// </summary>
    public const string EventTimestamp = "t";
    public const string AccountRegistrationTimestamp = "reg";
    public const string AccountProgress = "pr";
    public const string Platform = "pl";
    public const string Geo = "c";
    public const string ClientVersion = "v";
    public const string Language = "lc";
    public const string Device = "d";
    public const string SessionId = "sid";
    public const string CurrentScreen = "cs";
    public const string PreviousScreen = "ps";
    public const string AbTest = "sp5";

    /// <summary>The short keys by the name of the base parameter, in the order in which a message lists them.</summary>
    public static readonly IReadOnlyDictionary<string, string> ClickhouseConstantsMap = new OrderedDictionary<string, string>
    {
        [StatisticsConstants.Project] = Project,
        [StatisticsConstants.EventName] = EventName,
        [StatisticsConstants.CommandId] = CommandId,
        [StatisticsConstants.DeviceID] = DeviceID,
        [StatisticsConstants.EventTimestamp] = EventTimestamp,
        [StatisticsConstants.AccountRegistrationTimestamp] = AccountRegistrationTimestamp,
        [StatisticsConstants.AccountProgress] = AccountProgress,
        [StatisticsConstants.Platform] = Platform,
        [StatisticsConstants.Geo] = Geo,
        [StatisticsConstants.ClientVersion] = ClientVersion,
        [StatisticsConstants.Language] = Language,
        [StatisticsConstants.Device] = Device,
        [StatisticsConstants.SessionId] = SessionId,
        [StatisticsConstants.CurrentScreen] = CurrentScreen,
        [StatisticsConstants.PreviousScreen] = PreviousScreen,
        [StatisticsConstants.AbTest] = AbTest,
    };
}
