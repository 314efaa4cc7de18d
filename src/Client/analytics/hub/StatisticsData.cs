using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Statistics;

/// <summary>Reads the table "stat_events", which may be missing from a deploy.</summary>
public sealed class StatisticsData : ContextInstance
{
    public bool IsInitialized => GetData() is not null;

    public static string DebugString(OrderedDictionary<int, StatEventsEntry> map) => string.Concat(map.Keys.Select(id => $"{id},"));

    /// <summary>Returns the table's rows by id, or null while it is not loaded.</summary>
    public OrderedDictionary<int, StatEventsEntry>? GetData() =>
        context.content is { } content && content.TryGetMap(typeof(StatEventsEntry), out var map)
            ? (OrderedDictionary<int, StatEventsEntry>)map
            : null;

    public bool TryGetSetting(int code, [NotNullWhen(true)] out StatEventsEntry? data)
    {
        data = null;
        return GetData() is { } map && map.TryGetValue(code, out data);
    }

    /// <summary>The name of the row, or else the id as text. An id that the loaded table lacks is reported.</summary>
    public string GetName(int code)
    {
        if (TryGetSetting(code, out var row))
            return row.Name ?? "";
        if (GetData() is { } map)
            Exc.Report(ExcMap.RUNTIME_WARNING, $"GetName {code} Not contained in {DebugString(map)}");
        return code.ToString(CultureInfo.InvariantCulture);
    }
}
