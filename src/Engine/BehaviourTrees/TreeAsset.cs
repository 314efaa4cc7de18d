using System.Reflection;

namespace Quarn.Engine;

/// <summary>The validated definition of a behaviour tree. It is immutable, so any number of figures can run it.</summary>
public sealed class TreeAsset : EngineObject
{
    public const string Extension = ".tree";

    internal TreeAsset(TreeNode root, Dictionary<string, TreeValue> variables, string[] unbound) => (Root, Variables, UnboundVariables) = (root, variables, unbound);

    /// <summary>The variables that the file declares and no field uses.</summary>
    public IReadOnlyList<string> UnboundVariables { get; }

    internal TreeNode Root { get; }

    internal Dictionary<string, TreeValue> Variables { get; }

    /// <summary>Parses a tree file. Throws an <see cref="InvalidDataException"/> that names the place of the first mistake.</summary>
    /// <param name="gameAssemblies">For tools without a host: where the tasks are.</param>
    public static TreeAsset Read(string json, string fileName, IEnumerable<Assembly>? gameAssemblies = null) =>
        new TreeReading(fileName, gameAssemblies == null ? TypeRegistry.Tasks : [.. TypeRegistry.FindTasks(gameAssemblies)]).Read(Json.Parse(json, fileName));

    internal override EngineObject CopyAsset() => new TreeAsset(Root, Variables, [.. UnboundVariables]);

    internal sealed class Loader : IAssetLoader
    {
        public Type AssetType => typeof(TreeAsset);

        public object Prepare(Stream file, string name)
        {
            using var reader = new StreamReader(file);
            return (reader.ReadToEnd(), name);
        }

        public EngineObject? Finish(object prepared)
        {
            var (json, name) = ((string, string))prepared;
            try
            {
                return Read(json, name);
            }
            catch (InvalidDataException mistake)
            {
                EngineConsole.Error(mistake.Message);
                return null;
            }
        }
    }
}

/// <summary>One node of a tree's definition: its task type, the literal values and variable bindings of its fields, and its children.</summary>
internal sealed record TreeNode(Type Task, List<(StoredField Field, TreeValue Value)> Literals, List<(StoredField Field, string Variable)> Bindings, List<TreeNode> Children);

/// <summary>A value from the file, for a field or variable of this type.</summary>
internal sealed record TreeValue(Type Type, StoredValue Kind, object? Content)
{
    /// <summary>Creates a new copy of the value, so that two figures share no list.</summary>
    public object? Make()
    {
        object? content = Kind.Copy(Content, new CopyMap());
        if (!Type.IsSubclassOf(typeof(SharedVariable)))
            return content;
        var variable = SharedVariable.Create(Type);
        variable.Boxed = content;
        return variable;
    }
}
