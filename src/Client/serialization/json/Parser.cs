/*
 * Pulls one item per call from a byte window and reports it in the state buffer as key, value and
 * lastResult. Closing brackets come back as results of the same calls, so a caller goes on until
 * it sees ObjectEnd or ListEnd. Text and numbers gather in one reused byte buffer before they are
 * converted. The depth counter lives across calls and tells a proper end of data from a cut-off
 * one.
 */
using System.Globalization;
using Pordex.Share;

namespace Pordex.Serialization.Json;

/// <summary>
/// A lenient pull parser for JSON. It tolerates missing or surplus commas and colons, which people leave behind when they edit files by
/// hand. Keys stay raw UTF-8.
/// </summary>
public sealed class Parser : Json, IParser
{
    /// <summary>
    /// With 256 brackets open at once parsing still goes on; the 257th makes Open return Error.
    /// </summary>
    private const int MaxDepth = 256;

    private readonly ByteWindow window_ = new();

    // The text or number being read.
    private byte[] stringBuffer = new byte[64];
    /// <summary>
    /// Bytes of stringBuffer from this position on are left over from earlier text and must not be
    /// read.
    /// </summary>
    private int stringSize_;

    private int depth_;

    public Parser(Stream? stream)
    {
        window_.SetStream(stream);
    }

    public object? UserData { get; set; }

    public override void SetStream(Stream? stream) => window_.SetStream(stream);

    /// <summary>
    /// Resets the depth and the state buffer but not the window, so reading goes on at the next
    /// byte.
    /// </summary>
    public override void Clear()
    {
        depth_ = 0;
        stateBuffer?.Clear();
    }

    public void ParseValue()
    {
        var buffer = Buffer();
        buffer.lastResult = ReadValue(buffer);
    }

    /// <summary>
    /// At a closing bracket TryReadKey succeeds without a key and gives the byte back, so that
    /// ReadValue can report the end.
    /// </summary>
    public void ParseObjectElement()
    {
        var buffer = Buffer();
        buffer.lastResult = TryReadKey(buffer) ? ReadValue(buffer) : EParseValueResult.Error;
    }

    /// <summary>The closing bracket ends the list, whatever the count.</summary>
    public int ParseListElement(int count)
    {
        ParseValue();
        return 0;
    }

    private StateBuffer Buffer() => stateBuffer ?? throw new InvalidOperationException("StateBuffer is null!");

    private EParseValueResult ReadValue(StateBuffer buffer)
    {
        int first;
        // The colon after a key needs no step of its own: in "a":1 this loop passes it and stops
        // at 1.
        do
            first = ReadSignificantByte();
        while (first is ',' or ':');

        switch (first)
        {
            case '"':
                if (!TryReadText())
                    return EParseValueResult.Error;

                buffer.SetValue(Utf8Codec.Decode(stringBuffer.AsSpan(0, stringSize_)));
                return EParseValueResult.Next;
            case '-' or (>= '0' and <= '9'):
                return ReadNumber(buffer, (byte)first);
            // The words set their value before the remaining letters are checked. After nulx the
            // buffer holds null but the result is Error, so the value counts only with Next.
            case 'n':
                buffer.SetNullValue();
                return ReadWord("ull"u8);
            case 't':
                buffer.SetValue(true);
                return ReadWord("rue"u8);
            case 'f':
                buffer.SetValue(false);
                return ReadWord("alse"u8);
            case '{':
                return Open(buffer, EParseValueResult.ObjectStart);
            case '[':
                return Open(buffer, EParseValueResult.ListStart);
            case '}':
                depth_--;
                return EParseValueResult.ObjectEnd;
            case ']':
                depth_--;
                return EParseValueResult.ListEnd;
            default:
                // Data that ends inside a bracket, as in [1, was cut off and gives Error. The
                // depth can be below 0 after a surplus closing bracket, hence the comparison.
                return first == ByteWindow.End && depth_ <= 0 ? EParseValueResult.DataEnd : EParseValueResult.Error;
        }
    }

    private EParseValueResult Open(StateBuffer buffer, EParseValueResult result)
    {
        buffer.SetUndefinedValue();
        return ++depth_ > MaxDepth ? EParseValueResult.Error : result;
    }

    /// <summary>
    /// Tests each byte as a character of its own, so 0x85 and 0xA0 count as white space too.
    /// Negative codes are not bytes and go to the caller unchanged.
    /// </summary>
    private int ReadSignificantByte()
    {
        int next;
        do
            next = window_.ReadByte();
        while (next >= 0 && char.IsWhiteSpace((char)next));

        return next;
    }

    private EParseValueResult ReadWord(ReadOnlySpan<byte> rest) =>
        window_.TryRead(rest.Length, out var word) && word.SequenceEqual(rest) ? EParseValueResult.Next : EParseValueResult.Error;

    /// <summary>
    /// Gathers bytes that may occur in a number and leaves the judgment to TryParse: 1-2 is taken
    /// whole and then gives Error.
    /// </summary>
    private EParseValueResult ReadNumber(StateBuffer buffer, byte first)
    {
        stringSize_ = 0;
        var isReal = false;
        int next = first;
        do
        {
            isReal |= next is '.' or 'e' or 'E';
            Append((byte)next);
            next = window_.ReadByte();
        }
        while (next is '+' or '-' or '.' or 'e' or 'E' or (>= '0' and <= '9'));

        // The loop has read one byte too far. That comma or bracket belongs to the next item,
        // whereas a negative code leaves nothing to give back.
        if (next >= 0)
            window_.Unread();

        // A point or exponent decides the type: 1e3 becomes a real, 1000 an integer. An integer
        // beyond the range of long gives Error and does not turn into a real.
        var text = stringBuffer.AsSpan(0, stringSize_);
        if (isReal && double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var real))
            buffer.SetValue(real);
        else if (!isReal && long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var integer))
            buffer.SetValue(integer);
        else
            return EParseValueResult.Error;

        return EParseValueResult.Next;
    }

    /// <summary>Reads the name in front of a member. Where none stands, the value decides what comes of it.</summary>
    private bool TryReadKey(StateBuffer buffer)
    {
        int first;
        do
            first = ReadSignificantByte();
        while (first == ',');

        if (first != '"')
        {
            // This byte starts a value or closes the object, so ReadValue must see it again.
            if (first >= 0)
                window_.Unread();

            // The end of data also counts as success, because ReadValue knows from the depth
            // whether it is DataEnd or Error.
            return first != ByteWindow.Broken;
        }

        if (!TryReadText())
            return false;

        ref var key = ref buffer.KeyAndIndex;
        // The size is set before Data is used; Data must then have room for that many bytes, or
        // CopyTo throws.
        key.Size = stringSize_;
        stringBuffer.AsSpan(0, stringSize_).CopyTo(key.BufferKey!.Data);

        // Without bytes the key would count as absent.
        if (stringSize_ == 0)
            key.Set("");

        return true;
    }

    /// <summary>Reads up to the closing quotes; false when the text has none or an escape is malformed.</summary>
    private bool TryReadText()
    {
        stringSize_ = 0;
        // Set once an escape yields a surrogate, so that other text is spared the decoding and
        // encoding in JoinHalves.
        var hasHalves = false;
        while (true)
        {
            var next = window_.ReadByte();
            switch (next)
            {
                case < 0:
                    return false;
                case '"':
                    if (hasHalves)
                        JoinHalves();

                    return true;
                case '\\':
                    if (!TryReadEscape(ref hasHalves))
                        return false;

                    break;
                default:
                    Append((byte)next);
                    break;
            }
        }
    }

    private bool TryReadEscape(ref bool hasHalves)
    {
        var escape = window_.ReadByte();
        if (escape == 'u')
        {
            if (!window_.TryRead(4, out var digits) || !Hex.TryConvert(digits, out var unit))
                return false;

            hasHalves |= char.IsSurrogate((char)unit);
            // One UTF-16 unit needs at most three bytes: 0041 gives one, 20AC gives three. A lone
            // half is stored the same way until JoinHalves runs.
            Span<byte> bytes = stackalloc byte[3];
            foreach (var part in bytes[..Utf8Codec.Encode([(char)unit], bytes)])
                Append(part);

            return true;
        }

        if (escape >= 0)
        {
            // An escape without a meaning of its own stands for its byte, which covers quotes,
            // backslash and slash.
            Append(escape switch
            {
                'b' => (byte)'\b',
                'f' => (byte)'\f',
                'n' => (byte)'\n',
                'r' => (byte)'\r',
                't' => (byte)'\t',
                _ => (byte)escape,
            });
        }

        return escape >= 0;
    }

    /// <summary>
    /// Joins an escaped surrogate pair into one character, which takes four bytes and not twice three. Damaged bytes become longer by this.
    /// </summary>
    private void JoinHalves()
    {
        // The halves D83D and DE00 arrive as six bytes, decode to two neighboring chars and come
        // back as four bytes, so the size drops by two. The encoder may replace the buffer, hence
        // the ref.
        var text = Utf8Codec.Decode(stringBuffer.AsSpan(0, stringSize_));
        stringSize_ = Utf8String.StringToUtf8(text, ref stringBuffer!, 0, -1);
    }

    private void Append(byte value)
    {
        // Doubling keeps the copying for long text in proportion to its length.
        if (stringSize_ == stringBuffer.Length)
            Array.Resize(ref stringBuffer, stringSize_ * 2);

        stringBuffer[stringSize_++] = value;
    }
}
