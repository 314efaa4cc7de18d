namespace Pordex.Serialization;

/// <summary>
/// Steps through the list or object that a parser has just opened. A container that was left unread inside it fails the
/// next step, because its elements would pass for elements of this one.
/// </summary>
internal ref struct ElementWalk(IParser parser, StateBuffer buffer, EParseValueResult start)
{
    private readonly bool isList_ = start == EParseValueResult.ListStart;
    private int index_ = -1;
    private int left_ = -1;

    /// <summary>True when the walk ended before the container did.</summary>
    public bool Failed { get; private set; }

    /// <summary>Reads the next element; false at the end, and when the data can't be read.</summary>
    public bool MoveNext()
    {
        var last = buffer.lastResult;
        if (index_ < 0 ? last != start : last is not (EParseValueResult.Next or EParseValueResult.ListEnd or EParseValueResult.ObjectEnd))
            return Fail();

        index_++;
        if (isList_)
        {
            left_ = parser.ParseListElement(left_);
            buffer.KeyAndIndex.Set(index_);
        }
        else
        {
            parser.ParseObjectElement();
        }

        return buffer.lastResult switch
        {
            EParseValueResult.Next or EParseValueResult.ListStart or EParseValueResult.ObjectStart => true,
            EParseValueResult.ListEnd when isList_ => false,
            EParseValueResult.ObjectEnd when !isList_ => false,
            _ => Fail(),
        };
    }

    private bool Fail()
    {
        Failed = true;
        return false;
    }
}
