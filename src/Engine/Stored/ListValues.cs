/*
 * Copies, writes and reads arrays and lists by passing each item to one element serialiser, made
 * once with the owner from the item type. Null stays null in all three directions, so a missing
 * list remains distinct from an empty one. Reading counts the items first, which also refuses a
 * token that is no list, and then fills a collection of that size in file order.
 */
using System.Collections;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>Serialises an array.</summary>
internal sealed class ArrayValue(Type elementType, string place) : StoredValue
{
    private readonly StoredValue element = Of(elementType, place);

    public override object? Copy(object? value, CopyMap map)
    {
        if (value is not Array source)
            return null;
        // A shallow clone is enough here, since such items hold no reference that the map would
        // have to replace.
        if (element is PlainValue or StructValue { IsPlain: true })
            return source.Clone();
        var target = Array.CreateInstance(elementType, source.Length);
        for (int i = 0; i < source.Length; i++)
            target.SetValue(element.Copy(source.GetValue(i), map), i);
        return target;
    }

    public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names) =>
        WriteItems((IList?)value, element, writer, names);

    public override object? Read(JsonElement token, StoredReading reading)
    {
        if (token.ValueKind == JsonValueKind.Null)
            return null;
        int count = CountItems(token);
        var target = Array.CreateInstance(elementType, count);
        int place = 0;
        // An item that does not fit throws out of the loop, so ReadFields leaves the whole field
        // as it was. A null item for a number leaves 0 in the array.
        foreach (JsonElement item in token.EnumerateArray())
            target.SetValue(element.Read(item, reading), place++);
        return target;
    }
}

/// <summary>Serialises a list.</summary>
internal sealed class ListValue(Type listType, string place) : StoredValue
{
    private readonly StoredValue element = Of(listType.GetGenericArguments()[0], place);

    public override object? Copy(object? value, CopyMap map)
    {
        if (value is not IList source)
            return null;
        // The count only sets the capacity; the list is still empty, so items must be added and
        // not set by index.
        var target = (IList)Activator.CreateInstance(listType, source.Count)!;
        foreach (object? item in source)
            target.Add(element.Copy(item, map));
        return target;
    }

    public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names) =>
        WriteItems((IList?)value, element, writer, names);

    public override object? Read(JsonElement token, StoredReading reading)
    {
        if (token.ValueKind == JsonValueKind.Null)
            return null;
        int count = CountItems(token);
        var target = (IList)Activator.CreateInstance(listType, count)!;
        foreach (JsonElement item in token.EnumerateArray())
            target.Add(element.Read(item, reading));
        return target;
    }
}
