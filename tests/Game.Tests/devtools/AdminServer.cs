using Newtonsoft.Json.Linq;
using Quarn.Testing;

namespace Quarn.Game.Tests.Devtools;

/// <summary>The administration server: checks the signature, speaks the three commands of the starting characters, and keeps their rows.</summary>
internal sealed class AdminServer : IDisposable
{
    private const string Key = "12ab34cd";
    private const string Table = "starting_characters";

    private readonly LoopbackServer server;
    private readonly List<JObject> rows = [];

    public AdminServer() => server = new LoopbackServer(Answer);

    /// <summary>A game that signs its forms with this server's key.</summary>
    public static HostOptions Options => GameSetup.Options with { Texts = new Dictionary<string, string> { ["signing_key"] = Key } };

    public string Address => server.Address + "/admin";

    public IEnumerable<ReceivedRequest> Requests => server.Requests;

    /// <summary>The commands received so far.</summary>
    public IEnumerable<string> Commands => Requests.Where(request => request.Path == "/admin").Select(request => Field(request, "cmd"));

    /// <summary>While set, answers in place of the server. Null from it leaves the game waiting.</summary>
    public Func<ServerAnswer?>? Trouble { get; set; }

    /// <summary>The text of the first row's save.</summary>
    public string FirstSave => (string)rows[0]["json"]!;

    public void Connect() => ProjectConfigs.Get<ServerConfig>()!.GetData()!.adminURL = Address;

    public void Dispose() => server.Dispose();

    private static string Field(ReceivedRequest request, string name) => request.Form().Find(field => field.Name == name)?.Text ?? "";

    private ServerAnswer? Answer(ReceivedRequest request)
    {
        if (request.Path != "/admin")
            return new ServerAnswer(200);
        if (Trouble is { } trouble)
            return trouble();
        var command = Field(request, "cmd");
        if (Field(request, "sig") != ContentStandard.Md5Sum(command + Field(request, "ts") + Key))
            return new ServerAnswer(403);
        lock (rows)
        {
            return (command, Field(request, "table_name")) switch
            {
                ("update_data", _) => Add((JObject)JObject.Parse(Field(request, "data"))[Table]!.Single()),
                ("object_list", Table) => List(Field(request, "fields").Split(',')),
                ("get_object", Table) when rows.Find(row => (string?)row["id"] == Field(request, "id")) is { } row => new ServerAnswer(200, row.ToString()),
                _ => new ServerAnswer(404),
            };
        }
    }

    private ServerAnswer Add(JObject row)
    {
        row["id"] = rows.Count + 1;
        rows.Add(row);
        return new ServerAnswer(200);
    }

    private ServerAnswer List(string[] fields)
    {
        var listed = rows.Select(row => new JObject(row.Properties().Where(column => fields.Contains(column.Name))));
        return new ServerAnswer(200, new JObject { ["objects"] = new JArray(listed) }.ToString());
    }
}
