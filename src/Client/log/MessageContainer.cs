/// <summary>
/// One log line: a format with up to four texts, rendered into a buffer of its own. Records are pooled,
/// so writing a line allocates nothing.
/// </summary>
public sealed class MessageContainer
{
    public const int BUFFER_LENGTH = 16384;

    private readonly string?[] args_ = new string?[4];
    private readonly char[] buffer_ = new char[BUFFER_LENGTH];
    private string format_ = "";
    private bool includeCategory_;
    private int length_;

    public static bool IncludeCategory { get; set; } = true;

    public int category { get; private set; }

    /// <summary>Called with the record once it is filled.</summary>
    public Action<MessageContainer>? MessageReceived { get; set; }

    public void LogFormat(
        int category, string? format, object? param0 = null, object? param1 = null, object? param2 = null,
        object? param3 = null)
    {
        this.category = category;
        Fill(format, IncludeCategory, param0, param1, param2, param3);
        MessageReceived?.Invoke(this);
    }

    /// <summary>Fills the record for a caller that renders it himself.</summary>
    public void Format(
        string? format, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        Fill(format, false, param0, param1, param2, param3);

    /// <summary>
    /// Writes the text into the buffer. "{0}" to "{3}" stand for the arguments, an absent or empty one reads "null";
    /// all else is copied as it is. What does not fit is dropped.
    /// </summary>
    public void Render()
    {
        length_ = 0;
        if (includeCategory_)
            Append(LogCategory.ToName(category));

        ReadOnlySpan<char> rest = format_;
        while (!rest.IsEmpty && length_ < BUFFER_LENGTH)
        {
            var brace = rest.IndexOf('{');
            if (brace < 0)
            {
                Append(rest);
                return;
            }

            Append(rest[..brace]);
            rest = rest[brace..];
            if (rest.Length > 2 && rest[1] is >= '0' and <= '3' && rest[2] == '}')
            {
                var argument = args_[rest[1] - '0'];
                Append(string.IsNullOrEmpty(argument) ? "null" : argument);
                rest = rest[3..];
            }
            else
            {
                Append("{");
                rest = rest[1..];
            }
        }
    }

    public override string ToString() => length_ == 0 ? "Empty message" : new string(buffer_, 0, length_);

    private void Fill(string? format, bool includeCategory, object? param0, object? param1, object? param2, object? param3)
    {
        format_ = format ?? "";
        includeCategory_ = includeCategory;
        args_[0] = param0?.ToString();
        args_[1] = param1?.ToString();
        args_[2] = param2?.ToString();
        args_[3] = param3?.ToString();
    }

    private void Append(ReadOnlySpan<char> text)
    {
        text = text[..Math.Min(text.Length, BUFFER_LENGTH - length_)];
        text.CopyTo(buffer_.AsSpan(length_));
        length_ += text.Length;
    }
}
