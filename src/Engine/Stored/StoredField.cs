using System.Reflection;

namespace Quarn.Engine;

internal sealed class StoredField(FieldInfo info)
{
    // Made at first use, since classes may hold themselves.
    private StoredValue? value;

    public string Name => info.Name;

    public StoredValue Value => value ??= StoredValue.Of(info.FieldType, $"{info.DeclaringType!.Name}.{info.Name}");

    public object? Get(object owner) => info.GetValue(owner);

    public void Set(object owner, object? content) => info.SetValue(owner, content);

    public void Copy(object source, object target, CopyMap map) => info.SetValue(target, Value.Copy(info.GetValue(source), map));
}
