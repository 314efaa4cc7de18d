using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Behaviours;

/// <summary>A file in behaviours/ that the game's own reader has accepted, with the values of its tasks for the checks to look at.</summary>
internal sealed class TreeSource
{
    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private readonly Sources sources;
    private readonly JsonElement document;

    /// <exception cref="InvalidDataException">The game would refuse the tree.</exception>
    public TreeSource(Sources sources, string name, byte[] content)
    {
        this.sources = sources;
        File = FileOf(name);
        string text = Encoding.UTF8.GetString(content).TrimStart('\uFEFF');
        UnboundVariables = TreeAsset.Read(text, name, [typeof(Context).Assembly]).UnboundVariables;
        document = JsonElement.Parse(text, Lenient);
    }

    public string File { get; }

    public IReadOnlyList<string> UnboundVariables { get; }

    /// <summary>How many times faster than its animation's own speed the tree lets a mob run, at most.</summary>
    public float RunSpeed => Tasks<SetAnimatorRunSpeed>().Select(task => task.Float(nameof(SetAnimatorRunSpeed.speed))).DefaultIfEmpty(1).Max();

    public static string FileOf(string name) => $"behaviours/{name}.json";

    /// <summary>The mob's tree. Null if it has none or the tree is broken, which is reported when its bundle is made.</summary>
    public static TreeSource? Of(Sources sources, SourceRow? mob)
    {
        if (mob?.Link("behavior")?["bundle"] is not { } name || sources.Find(FileOf(name)) is not { } content)
            return null;
        try
        {
            return new TreeSource(sources, name, content);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    public IEnumerable<TaskSource> Tasks<T>() where T : TreeTask =>
        Below(new TaskSource(this, document.GetProperty("root"), ["root"])).Where(task => task.Node.GetProperty("task").ValueEquals(typeof(T).Name));

    private IEnumerable<TaskSource> Below(TaskSource task) => task.Node.TryGetProperty("children", out var children)
        ? children.EnumerateArray().SelectMany((child, index) => Below(new TaskSource(this, child, [.. task.Path, "children", index]))).Prepend(task)
        : [task];

    /// <summary>One task of the tree. A field that is bound to a variable has that variable's initial value.</summary>
    internal sealed record TaskSource(TreeSource Tree, JsonElement Node, object[] Path)
    {
        public int Line => Tree.sources.LineOf(Tree.File, Path);

        public float Float(string field) => ToFloat(Value(field));

        /// <summary>The way points in a field, without the teleport markers.</summary>
        public IEnumerable<Vector3> Points(string field) => Value(field) is { ValueKind: JsonValueKind.Array } points
            ? points.EnumerateArray().Select(point => new Vector3(ToFloat(point[0]), ToFloat(point[1]), ToFloat(point[2]))).Where(point => !NavMeshBaseTask.IsTeleport(point))
            : [];

        private static float ToFloat(JsonElement value) => value.ValueKind switch
        {
            JsonValueKind.Number => value.GetSingle(),
            JsonValueKind.String => float.Parse(value.GetString()!, CultureInfo.InvariantCulture),
            _ => 0,
        };

        private JsonElement Value(string field) =>
            Node.TryGetProperty(field, out var value) && value.ValueKind == JsonValueKind.String && value.GetString() is ['$', .. var variable]
                ? Tree.document.GetProperty("variables").GetProperty(variable)
                : value;
    }
}
