using System.Text.Json;

namespace Quarn.Engine;

/// <summary>Serialises a reference to a scene object, a component or an asset. Files hold its name.</summary>
internal sealed class ReferenceValue(Type type) : StoredValue
{
    public override object? Copy(object? value, CopyMap map) => map.Of((EngineObject?)value);

    public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names) =>
        writer.WriteStringValue(value is EngineObject target && target.Exists() ? names.NameOf(target) : null);

    public override object? Read(JsonElement token, StoredReading reading) => token.ValueKind switch
    {
        JsonValueKind.Null => null,
        JsonValueKind.String => reading.Find(token.GetString()!, type),
        _ => throw Misfit(token, "the name of an object or asset"),
    };
}
