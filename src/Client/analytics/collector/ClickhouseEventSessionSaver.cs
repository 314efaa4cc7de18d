using System.Text;
using System.Text.Json;

namespace Clickhouse;

/// <summary>Keeps one list of messages in the preferences. A change is on disk by the end of its frame.</summary>
public sealed class ClickhouseEventSessionSaver(string key)
{
    public const string WAITING_KEY = "clickhouse_waiting_events";
    public const string SENDING_KEY = "clickhouse_sending_events";
    public const char SplitKey = ';';

    /// <summary>
    /// Reads the stored messages; returns false if there are none. Corrupt entries are dropped for good, with one warning: the server would
    /// refuse every batch that holds one.
    /// </summary>
    public bool TryReadEvents(out List<string> events)
    {
        events = [];
        var damaged = 0;
        ReadOnlySpan<byte> rest = Encoding.UTF8.GetBytes(Preferences.GetString(key));
        while (!rest.IsEmpty)
        {
            if (TryMeasureMessage(rest, out var length))
                events.Add(ClickhouseSharedUtils.Escape(Encoding.UTF8.GetString(rest[..length])));
            else
            {
                length = rest.IndexOf((byte)SplitKey) is >= 0 and var end ? end : rest.Length;
                damaged++;
            }

            rest = rest[Math.Min(length + 1, rest.Length)..];
        }

        if (damaged > 0)
        {
            Log.Warning("[ClickHouse Logs] Dropped {0} damaged pieces of {1}", damaged, key);
            SaveEvents(events);
        }

        return events.Count > 0;
    }

    public void SaveEvents(List<string> events)
    {
        if (events.Count == 0)
        {
            ClearEvents();
            return;
        }

        Preferences.SetString(key, string.Join(SplitKey, events));
        Preferences.SaveAtEndOfFrame();
    }

    public void ClearEvents()
    {
        Preferences.DeleteKey(key);
        Preferences.SaveAtEndOfFrame();
    }

    /// <summary>
    /// Whether the text begins with a JSON object that a separator or the end follows. A separator inside one of its strings
    /// does not end it, escaped or not.
    /// </summary>
    private static bool TryMeasureMessage(ReadOnlySpan<byte> text, out int length)
    {
        length = 0;

        // The reader of .NET, because the one that the client uses elsewhere accepts much that is no JSON.
        var reader = new Utf8JsonReader(text);
        try
        {
            if (text[0] != '{' || !reader.Read() || !reader.TrySkip())
                return false;
        }
        catch (JsonException)
        {
            return false;
        }

        length = (int)reader.BytesConsumed;
        return length == text.Length || text[length] == SplitKey;
    }
}
