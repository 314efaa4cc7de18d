using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quarn.Testing;

/// <summary>One request to the collector.</summary>
/// <param name="Accepted">It was answered with "ok". The events of any other batch count as not stored.</param>
public sealed record EventBatch(string Body, string DeviceId, List<JsonObject> Events, bool Accepted);

/// <summary>The servers' side of the statistics, to stand behind a <see cref="LoopbackServer"/>: the collector and the country service.</summary>
public sealed class StatisticsServer
{
    public const string CollectorPath = "events";
    public const string ApiPath = "public/api.php";
    public const string SigningKey = "key-of-the-tests";

    private const string EventsField = "events=";
    private const string DeviceField = "&did=";

    public static ServerAnswer Ok { get; } = new(200, "ok");

    /// <summary>Runs on the server's threads. Null leaves the client without an answer.</summary>
    public Func<ServerAnswer?> CollectorAnswer { get; set; } = () => Ok;

    /// <inheritdoc cref="CollectorAnswer"/>
    public Func<ServerAnswer?> CountryAnswer { get; set; } = () => new ServerAnswer(200, "DE");

    public ConcurrentQueue<EventBatch> Batches { get; } = [];

    public ConcurrentQueue<ReceivedRequest> CountryRequests { get; } = [];

    /// <summary>What was wrong with the requests that were refused.</summary>
    public ConcurrentQueue<string> Faults { get; } = [];

    /// <summary>Of the accepted batches, in the order of their arrival.</summary>
    public List<JsonObject> Events => [.. Batches.Where(batch => batch.Accepted).SelectMany(batch => batch.Events)];

    public ServerAnswer? Collect(ReceivedRequest request)
    {
        var body = request.Text;
        var end = body.LastIndexOf(DeviceField, StringComparison.Ordinal);
        if (request.Headers.GetValueOrDefault("content-type") != "application/x-www-form-urlencoded" || request.Headers.GetValueOrDefault("Content-Encoding") != "gzip")
            return Refuse("wrong headers", request);
        if (!body.StartsWith(EventsField, StringComparison.Ordinal) || end < 0)
            return Refuse("a field is missing", request);
        var json = body[EventsField.Length..end];
        if (json.Contains('&') || WebUtility.UrlDecode(json) != json)
            return Refuse("it reads differently as a form", request);

        List<JsonObject> events;
        try
        {
            events = [.. JsonNode.Parse(json)!.AsArray().Select(message => message!.AsObject())];
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            return Refuse(failure.Message, request);
        }

        var answer = CollectorAnswer();
        Batches.Enqueue(new EventBatch(body, WebUtility.UrlDecode(body[(end + DeviceField.Length)..]), events, ReferenceEquals(answer, Ok)));
        return answer;
    }

    public ServerAnswer? TellCountry(ReceivedRequest request)
    {
        var form = request.Form().ToDictionary(field => field.Name, field => field.Text);
        var signature = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"geo{form.GetValueOrDefault("ts")}{SigningKey}")));
        if (form.Count != 3 || form.GetValueOrDefault("cmd") != "geo" || form.GetValueOrDefault("sig") != signature)
            return Refuse("no signed \"geo\" form", request);
        CountryRequests.Enqueue(request);
        return CountryAnswer();
    }

    private ServerAnswer Refuse(string reason, ReceivedRequest request)
    {
        Faults.Enqueue($"{reason}: {request.Text}");
        return new ServerAnswer(400);
    }
}
