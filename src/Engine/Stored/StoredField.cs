using System.Reflection;

namespace Quarn.Engine;

/// <summary>A stored field and the serialiser of its values.</summary>
internal sealed class StoredField(FieldInfo info)
{
    // Made at first use, since classes may hold themselves.
    private StoredValue? value;

    /// <summary>The name in files; for the backing field of an auto-property, that of the property.</summary>
    public string Name { get; } = info.Name.StartsWith('<') ? info.Name[1..info.Name.IndexOf('>')] : info.Name;

    public Type Type => info.FieldType;

    public StoredValue Value => value ??= StoredValue.Of(info.FieldType, $"{info.DeclaringType!.Name}.{Name}");

    public object? Get(object owner) => info.GetValue(owner);

    public void Set(object owner, object? content) => info.SetValue(owner, content);

    public void Copy(object source, object target, CopyMap map) => info.SetValue(target, Value.Copy(info.GetValue(source), map));
}
