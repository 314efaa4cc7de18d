/*
 * Turns parsed JSON into a TreeAsset by walking the nodes depth first from the root. ReadNode
 * finds the task type and passes each member to ReadField, which records a literal or a binding on
 * the node. A variable is read when the first field binds it, since only that field gives its
 * type. The dictionary of variables therefore fills up during the walk, and each file needs its
 * own instance.
 */
using System.Text.Json;
using Quarn.Engine.Composites;

namespace Quarn.Engine;

/// <summary>Reads one tree file. "$name" binds a field to a variable, "$$" stands for a dollar sign, and everything else is a literal.</summary>
internal sealed class TreeReading(string fileName, IReadOnlyList<Type> tasks)
    : StoredReading(fileName, static (name, _) => throw new FormatException($"a tree cannot name the object \"{name}\""))
{
    private readonly string file = fileName;
    private readonly Dictionary<string, TreeValue> variables = [];
    private JsonElement declared;

    public TreeAsset Read(JsonElement tree)
    {
        declared = Json.Member(tree, "variables");
        var root = ReadNode(Json.Member(tree, "root"), "root");
        // Has to follow the walk: a declared name that is still missing from the dictionary was
        // bound by no field. Its value has not been read or checked.
        string[] unbound = declared.ValueKind == JsonValueKind.Object
            ? [.. declared.EnumerateObject().Select(variable => variable.Name).Except(variables.Keys)]
            : [];
        return new TreeAsset(root, variables, unbound);
    }

    private TreeNode ReadNode(JsonElement source, string place)
    {
        var node = new TreeNode(FindTask(Json.Text(source, "task"), place), [], [], []);
        foreach (var member in source.EnumerateObject())
        {
            // For a task that is no composite, or a value that is no array, "children" is treated
            // as a field name and fails in ReadField unless the task has such a field.
            if (member.NameEquals("children") && node.Task.IsSubclassOf(typeof(Composite)) && member.Value.ValueKind == JsonValueKind.Array)
                node.Children.AddRange(member.Value.EnumerateArray().Select((child, index) => ReadNode(child, $"{place}.children[{index}]")));
            else if (!member.NameEquals("task"))
                ReadField(node, member, $"{place}.{member.Name}");
        }

        // Checked after the loop, because "children" may stand anywhere among the members.
        if (node.Task.IsSubclassOf(typeof(Decorator)) && node.Children.Count != 1)
            throw Mistake(place, $"{node.Task.Name} takes one child, not {node.Children.Count}");
        return node;
    }

    private Type FindTask(string name, string place) =>
        tasks.Where(task => task.Name == name || task.FullName == name).ToArray() switch
        {
            [var only] => only,
            [] => throw Mistake(place, $"there is no task \"{name}\", only {string.Join(", ", tasks.Select(task => task.Name))}"),
            var several => throw Mistake(place, $"\"{name}\" may be {string.Join(" or ", several.Select(task => task.FullName))}; write the full name"),
        };

    private void ReadField(TreeNode node, JsonProperty member, string place)
    {
        var fields = StoredType.Of(node.Task).Fields;
        string[] others = node.Task.IsSubclassOf(typeof(Composite)) ? ["task", "children"] : ["task"];
        var field = Array.Find(fields, stored => member.NameEquals(stored.Name))
            ?? throw Mistake(place, $"{node.Task.Name} has no such field, only {string.Join(", ", fields.Select(stored => stored.Name).Concat(others))}");
        string? text = member.Value.ValueKind == JsonValueKind.String ? member.Value.GetString() : null;
        // A binding needs a dollar sign and then a character other than a dollar: "$speed" binds
        // to speed, while "$" alone and "$$5" go on as literals.
        if (text is not ['$', not '$', ..])
        {
            node.Literals.Add((field, ReadValue(member.Value, field.Type, place)));
            return;
        }

        string name = text[1..];
        if (!field.Type.IsSubclassOf(typeof(SharedVariable)))
            throw Mistake(place, $"a plain {field.Type.Name} cannot be bound to \"{name}\"");
        // A declared null passes, as its kind is Null and not Undefined; ReadValue then decides
        // whether the type can take it.
        if (Json.Member(declared, name) is not { ValueKind: not JsonValueKind.Undefined } first)
            throw Mistake(place, $"there is no variable \"{name}\": add it to \"variables\"");
        if (!variables.TryGetValue(name, out var variable))
            variables[name] = variable = ReadValue(first, field.Type, $"variables.{name}");
        // The first binding in file order fixes the type, and later ones must match it exactly: a
        // variable first bound to a SharedInt field cannot feed a SharedFloat field.
        if (variable.Type != field.Type)
            throw Mistake(place, $"\"{name}\" is a {variable.Type.Name} elsewhere, and a {field.Type.Name} here");
        node.Bindings.Add((field, name));
    }

    private TreeValue ReadValue(JsonElement token, Type type, string place)
    {
        // For a SharedVariable field the literal is that of the value inside, so an instance is
        // created only to ask for its type: SharedFloat reads a float.
        var kind = StoredValue.Of(type.IsSubclassOf(typeof(SharedVariable)) ? SharedVariable.Create(type).ValueType : type, place);
        try
        {
            object? content = kind.Read(token, this);
            return new TreeValue(type, kind, content is string text ? text.Replace("$$", "$") : content);
        }
        catch (FormatException exception)
        {
            throw Mistake(place, exception.Message);
        }
    }

    private InvalidDataException Mistake(string place, string problem) => new($"{file}, {place}: {problem}.");
}
