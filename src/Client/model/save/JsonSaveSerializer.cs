using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using SharedModel;

namespace SaveSystem;

/// <summary>Stores the save as indented JSON with class names. Main thread only; disk access runs in the background.</summary>
public class JsonSaveSerializer : ISerializer
{
    private const int ToldProblems = 10;
    private const int ToldEndLength = 120;

    private static readonly SaveTypes types_ = new();

    // Knows the classes of the save after its first use, which takes ten times as long as the others.
    private static readonly DefaultContractResolver contracts_ = new();

    private readonly JsonSerializer serializer_;
    private readonly List<string> problems_ = [];
    private readonly StringBuilder buffer_ = new();
    private string path_ = "";

    public JsonSaveSerializer()
    {
        serializer_ = JsonSerializer.Create(new JsonSerializerSettings
        {
            ContractResolver = contracts_,
            Culture = CultureInfo.InvariantCulture,
            DateParseHandling = DateParseHandling.None,
            Formatting = Formatting.Indented,
            MissingMemberHandling = MissingMemberHandling.Error,
            SerializationBinder = types_,
            TypeNameHandling = TypeNameHandling.All,
        });
    }

    /// <summary>The errors in the text that was read last, or null.</summary>
    private string? Problem => problems_.Count == 0 ? null : string.Join('\n', problems_.Take(ToldProblems).Select(Cut));

    public string Serialize(object data)
    {
        buffer_.Clear();
        using var text = new StringWriter(buffer_, CultureInfo.InvariantCulture) { NewLine = "\n" };
        serializer_.Serialize(text, data);
        return text.ToString();
    }

    public Task Save(object data) => SavePayload(Serialize(data));

    public virtual Task Overwrite(string payload)
    {
        ReadWhole(payload);
        return SavePayload(payload);
    }

    public void SetPath(string path) => path_ = path;

    /// <summary>Loads the newest intact copy. If there is none, as with the files of a newer version, loads the newest that is partly readable.</summary>
    public async Task<SavedData<T>> Load<T>() where T : class
    {
        // A process that ended while it wrote may have left the previous copy only. That is no problem.
        var current = await ReadCopy<T>(SaveStorage.LoadCurrent(path_));
        if (current.IsIntact)
            return current;
        var previous = await ReadCopy<T>(SaveStorage.LoadPrevious(path_));
        if (current.data is not null && !previous.IsIntact)
            return current;
        return new SavedData<T>(previous.data, current.problem ?? previous.problem, previous.problem is not null);
    }

    /// <summary>Stores the text as it is, without checking it.</summary>
    public Task SavePayload(string payload) => SaveStorage.Save(path_, payload);

    /// <summary>Deserializes as much of the text as possible, and lists the errors in <see cref="problems_"/>.</summary>
    protected T? Read<T>(string text) where T : class
    {
        problems_.Clear();

        // The JSON reader would skip a lost disk sector like white space. The writer escapes this character.
        if (text.Contains('\0'))
        {
            problems_.Add("The save holds zero bytes.");
            return null;
        }

        T? data = null;
        EventHandler<Newtonsoft.Json.Serialization.ErrorEventArgs> noteProblem = (_, args) =>
        {
            // Told once for each object around it.
            if (args.CurrentObject == args.ErrorContext.OriginalObject)
                problems_.Add(args.ErrorContext.Error.Message);
            args.ErrorContext.Handled = true;
        };
        serializer_.Error += noteProblem;
        try
        {
            using var reader = new JsonTextReader(new StringReader(text));
            data = serializer_.Deserialize<T>(reader);

            // Not by CheckAdditionalContent, which would drop what was read.
            if (data is not null && reader.Read())
                problems_.Add("There is text behind the end of the save.");
        }
        catch (JsonException failure)
        {
            problems_.Add(failure.Message);
        }
        finally
        {
            serializer_.Error -= noteProblem;
        }

        if (data is null && problems_.Count == 0)
            problems_.Add("The save is empty.");
        if (data is List<SharedModelMessage> messages && messages.Exists(NamesNoRecord))
            problems_.Add("An element names no record.");
        return data;
    }

    protected List<SharedModelMessage> ReadWhole(string payload)
    {
        var data = Read<List<SharedModelMessage>>(payload);
        return data is not null && problems_.Count == 0 ? data : throw new FormatException(Problem);
    }

    /// <summary>Keeps the two ends of a long message. The parser quotes a wrong value in full, and that may be the whole save.</summary>
    private static string Cut(string problem) =>
        problem.Length <= 2 * ToldEndLength ? problem : $"{problem[..ToldEndLength]} ... {problem[^ToldEndLength..]}";

    private static bool NamesNoRecord(SharedModelMessage? message) =>
        message is IIdentifiable { Id: null } || message?.GetType() == typeof(SharedModelMessage);

    private async Task<SavedData<T>> ReadCopy<T>(Task<string?> loading) where T : class
    {
        try
        {
            return await loading is { } text ? new SavedData<T>(Read<T>(text), Problem) : default;
        }
        catch (IOException failure)
        {
            return new SavedData<T>(null, failure.Message);
        }
    }
}
