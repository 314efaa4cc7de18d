using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using SharedModel;

namespace SaveSystem;

/// <summary>The save file as indented JSON with class names. Main thread only; the disk's part runs in the background.</summary>
public class JsonSaveSerializer : ISerializer
{
    private const int ToldProblems = 10;

    private static readonly SaveTypes types = new();

    // Knows the classes of the save after its first use, which takes ten times as long as the others.
    private static readonly DefaultContractResolver contracts = new();

    private readonly JsonSerializer serializer;
    private readonly List<string> problems = [];
    private readonly StringBuilder buffer = new();
    private string path_ = "";

    public JsonSaveSerializer()
    {
        serializer = JsonSerializer.Create(new JsonSerializerSettings
        {
            ContractResolver = contracts,
            Culture = CultureInfo.InvariantCulture,
            DateParseHandling = DateParseHandling.None,
            Formatting = Formatting.Indented,
            MissingMemberHandling = MissingMemberHandling.Error,
            SerializationBinder = types,
            TypeNameHandling = TypeNameHandling.All,
        });
    }

    /// <summary>What was wrong with the text that was read last.</summary>
    private string? Problem => problems.Count == 0 ? null : string.Join('\n', problems.Take(ToldProblems));

    public string Serialize(object data)
    {
        buffer.Clear();
        using var text = new StringWriter(buffer, CultureInfo.InvariantCulture) { NewLine = "\n" };
        serializer.Serialize(text, data);
        return text.ToString();
    }

    public Task Save(object data) => SavePayload(Serialize(data));

    public virtual Task Overwrite(string payload)
    {
        ReadWhole(payload);
        return SavePayload(payload);
    }

    public void SetPath(string path) => path_ = path;

    public async Task<SavedData<T>> Load<T>() where T : class
    {
        // A process that ended while it wrote may have left the previous copy only. That is no problem.
        var current = await SaveStorage.LoadCurrent(path_);
        var data = current is null ? null : Read<T>(current);
        var problem = current is null ? null : Problem;
        if (data is null && await SaveStorage.LoadPrevious(path_) is { } previous)
        {
            data = Read<T>(previous);
            problem ??= Problem;
        }

        return new SavedData<T>(data, problem);
    }

    /// <summary>Everything in the text that can be read. What cannot stands in <see cref="problems"/> afterwards.</summary>
    protected T? Read<T>(string text) where T : class
    {
        problems.Clear();
        T? data = null;
        EventHandler<Newtonsoft.Json.Serialization.ErrorEventArgs> noteProblem = (_, args) =>
        {
            // Told once for each object around it.
            if (args.CurrentObject == args.ErrorContext.OriginalObject)
                problems.Add(args.ErrorContext.Error.Message);
            args.ErrorContext.Handled = true;
        };
        serializer.Error += noteProblem;
        try
        {
            using var reader = new JsonTextReader(new StringReader(text));
            data = serializer.Deserialize<T>(reader);
        }
        catch (JsonException failure)
        {
            problems.Add(failure.Message);
        }
        finally
        {
            serializer.Error -= noteProblem;
        }

        if (data is null && problems.Count == 0)
            problems.Add("The save is empty.");
        return data;
    }

    protected List<SharedModelMessage> ReadWhole(string payload)
    {
        var data = Read<List<SharedModelMessage>>(payload);
        if (data is null || problems.Count > 0)
            throw new FormatException(Problem);
        if (data.Exists(message => message is IIdentifiable { Id: null } || message?.GetType() == typeof(SharedModelMessage)))
            throw new FormatException("An element names no record.");
        return data;
    }

    private Task SavePayload(string payload) => SaveStorage.Save(path_, payload);
}
