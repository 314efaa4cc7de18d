/*
 * Describes static fields as text at construction and again in AssertUnchanged, which fails with
 * the names of those whose texts differ. Text is kept rather than references, since an object
 * changed in place would otherwise be compared with itself. A change therefore shows only as far
 * as Describe looks into a value.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarn.Tests;

/// <summary>Remembers what all static fields of some assemblies hold, to name those that a finished game has left changed.</summary>
internal sealed class StaticFields
{
    /// <summary>
    /// Levels of nested objects that are unfolded. The limit also ends the descent when objects
    /// refer to each other in a circle.
    /// </summary>
    private const int Depth = 4;

    // These describe code, keep room for later, or count for the life of the process.
    private static readonly string[] Lasting =
    [
        "ComponentList.Registered", "ComponentList.Version", "ComponentTraits.Known", "EngineObject.lastInstanceId",
        "InterfaceLayout.StructureVersion", "Log.containerPool_", "StoredType.Known", "TypeTable.resolved_",
    ];

    /// <summary>
    /// Runs parallel to before: the same index is the same field.
    /// </summary>
    private readonly FieldInfo[] fields;
    private readonly string[] before;

    public StaticFields(params Assembly[] assemblies)
    {
        const BindingFlags statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Static fields of an open generic type can't be read without its type arguments.
        Type[] types = assemblies.SelectMany(assembly => assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
            .ToArray();

        // Earlier tests that needed no host may have left something.
        foreach (MethodInfo reset in types.SelectMany(type => type.GetMethods(statics)).Where(method => method.IsDefined(typeof(ResetsStaticsAttribute))))
            reset.Invoke(null, null);

        // Constants can't change. Lasting is matched by the type's short name, without its
        // namespace.
        fields = types.SelectMany(type => type.GetFields(statics))
            .Where(field => !field.IsLiteral && !Lasting.Contains(NameOf(field)))
            .ToArray();
        // Has to come after the resets, or leftovers of earlier tests would become the expected
        // values.
        before = Array.ConvertAll(fields, Read);
    }

    public void AssertUnchanged()
    {
        string[] changed = Changed().ToArray();
        Assert.True(changed.Length == 0, $"""
            A method marked [ResetsStatics] has to put these back to their first values:
            {string.Join(Environment.NewLine, changed)}
            """);
    }

    private IEnumerable<string> Changed() => fields.Zip(before)
        .Select(pair => (Name: NameOf(pair.First), Before: pair.Second, After: Read(pair.First)))
        .Where(field => field.Before != field.After)
        .Select(field => $"{field.Name} was {field.Before} and is {field.After}");

    private static string NameOf(FieldInfo field)
    {
        // The field behind an auto-property is named like "<Known>k__BackingField"; this yields
        // "Known", so Lasting and the messages use the property's name.
        string name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        return $"{field.DeclaringType!.Name}.{name}";
    }

    private static string Read(FieldInfo field)
    {
        try
        {
            return Describe(field.GetValue(null), Depth);
        }
        catch (TargetInvocationException)
        {
            // A field that fails both times gives equal texts and doesn't count as changed.
            return "out of reach";
        }
    }

    /// <summary>
    /// Equal texts mean unchanged, so collections and delegates are compared by count alone:
    /// swapping one item for another goes unnoticed.
    /// </summary>
    private static string Describe(object? value, int depth)
    {
        switch (value)
        {
            case null:
                return "null";
            case string or Enum or IFormattable:
                return value.ToString()!;
            case Delegate handlers:
                return $"{handlers.GetInvocationList().Length} handlers";
            // An array of 8 references with 3 set gives "3 items". Numbers and other value types
            // aren't counted, so an int array gives "0 items" whatever it holds.
            case Array { Rank: 1 } items:
                // Room that was taken and is free again does not count.
                return $"{items.Cast<object?>().Count(item => item is not (null or ValueType))} items";
            case ICollection items:
                return $"{items.Count} items";
        }

        Type type = value.GetType();
        // Types of the System namespaces are given by name only, which keeps the runtime's
        // internal state out of the comparison.
        if (depth == 0 || type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true)
            return type.Name;
        var parts = new List<string>();
        // Climbs the base types one by one, because GetFields on a derived type leaves out the
        // private fields of its bases.
        for (Type? level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            foreach (FieldInfo field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                parts.Add($"{field.Name}: {Describe(field.GetValue(value), depth - 1)}");
        }

        return $"{type.Name}({string.Join(", ", parts)})";
    }
}
