/*
 * Writes one value or bracket per call to the stream, taking the key and the value from the state
 * buffer. A caller opens a container with BeginObject or BeginList, fills the buffer and calls
 * AddValue for its items, then closes with the matching End method. The open-container count and
 * the comma flag carry over between calls, so an abandoned document needs Clear before the next
 * one starts.
 */
using System.Collections;
using System.Globalization;
using Pordex.Share;

namespace Pordex.Serialization.Json;

/// <summary>Writes JSON without white space. What JSON can't express, such as infinity, becomes null.</summary>
public sealed class Composer(Stream? stream) : Json, IComposer
{
    private Stream? stream = stream;

    // The number of open objects and lists.
    private int count;

    // Whether the next item must be parted from the one before.
    private bool wasComma;

    public object? UserData { get; set; }

    public override void SetStream(Stream? stream) => this.stream = stream;

    public override void Clear()
    {
        count = 0;
        wasComma = false;
        stateBuffer?.Clear();
    }

    public bool BeginObject(object? value) => Begin(value, "{"u8);

    /// <summary>
    /// A list that doesn't implement ICollection turns into null here and is written as null.
    /// </summary>
    public bool BeginList(object? list) => Begin(list as ICollection, "["u8);

    public void AddValue()
    {
        if (stateBuffer == null)
            return;

        WriteKey(stateBuffer);
        WriteValue(stateBuffer);
        wasComma = count > 0;
    }

    public void EndObject() => End("}"u8);

    public void EndList() => End("]"u8);

    public void Flush() => stream?.Flush();

    private Stream Output() => stream ?? throw new InvalidOperationException("The composer has no stream.");

    /// <summary>
    /// True means there is nothing to fill or close: no buffer is set, or null was written instead.
    /// After false a bracket is open and needs its End call.
    /// </summary>
    private bool Begin(object? container, ReadOnlySpan<byte> bracket)
    {
        if (stateBuffer == null)
            return true;

        WriteKey(stateBuffer);
        if (container == null)
        {
            Output().Write("null"u8);
            wasComma = count > 0;
            return true;
        }

        Output().Write(bracket);
        count++;
        return false;
    }

    private void End(ReadOnlySpan<byte> bracket)
    {
        Output().Write(bracket);
        count--;
        // The closed container is itself an item of its parent: in [[1],2] the count drops from 2
        // to 1 here, and the comma before 2 follows.
        wasComma = count > 0;
    }

    /// <summary>
    /// The comma is written with the item after it, not the one before, so none is left in front of
    /// a closing bracket.
    /// </summary>
    private void WriteKey(StateBuffer buffer)
    {
        if (wasComma)
            Output().Write(","u8);

        wasComma = false;
        if (buffer.KeyAndIndex.IsEmptyKey())
            return;

        Output().Write("\""u8);
        buffer.KeyAndIndex.Write(Output(), useEscape: true);
        Output().Write("\":"u8);
    }

    private void WriteValue(StateBuffer buffer)
    {
        // A long takes at most 20 bytes and a double in this format at most 24, so both fit.
        Span<byte> number = stackalloc byte[32];
        switch (buffer.valueType)
        {
            case EBufferValueType.Integer:
                buffer.integer.TryFormat(number, out var size, provider: CultureInfo.InvariantCulture);
                Output().Write(number[..size]);
                break;
            case EBufferValueType.Real when double.IsFinite(buffer.real):
                // A whole real such as 2.0 is written as 2, which Parser reads back as an integer.
                buffer.real.TryFormat(number, out size, "R", CultureInfo.InvariantCulture);
                Output().Write(number[..size]);
                break;
            case EBufferValueType.String:
                Output().Write("\""u8);
                Utf8String.StringToUtf8Stream(buffer.str, Output(), useEscape: true);
                Output().Write("\""u8);
                break;
            case EBufferValueType.Boolean:
                Output().Write(buffer.boolean ? "true"u8 : "false"u8);
                break;
            default:
                Output().Write("null"u8);
                break;
        }
    }
}
