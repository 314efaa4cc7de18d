using System.Reflection;

namespace Quarn.Engine;

internal sealed class StoredField(FieldInfo field)
{
    // Made at first use, since classes may hold themselves.
    private StoredValue? value;

    public string Name => field.Name;

    public StoredValue Value => value ??= StoredValue.Of(field.FieldType, $"{field.DeclaringType!.Name}.{field.Name}");

    public object? Get(object owner) => field.GetValue(owner);

    public void Set(object owner, object? content) => field.SetValue(owner, content);

    public void Copy(object source, object target, CopyMap map) => field.SetValue(target, Value.Copy(field.GetValue(source), map));
}
