using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>Serialises a plain class with stored fields, by value: each owner has an object of its own.</summary>
internal sealed class ClassValue(Type type) : StoredValue
{
    public override object? Copy(object? value, CopyMap map)
    {
        if (value == null)
            return null;

        // An object that holds itself fails here with a message, not by ending the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        object target = Activator.CreateInstance(type, nonPublic: true)!;
        StoredType.Of(type).Copy(value, target, map);
        return target;
    }

    public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        if (value == null)
            writer.WriteNullValue();
        else
            WriteFields(StoredType.Of(type).Fields, value, writer, names);
    }

    public override object? Read(JsonElement token, StoredReading reading)
    {
        if (token.ValueKind == JsonValueKind.Null)
            return null;
        object target = Activator.CreateInstance(type, nonPublic: true)!;
        reading.ReadFields(target, StoredType.Of(type).Fields, token.ValueKind == JsonValueKind.Object ? token : throw Misfit(token, type.Name));
        return target;
    }
}
