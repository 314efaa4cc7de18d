using System.Globalization;
using System.Text;

/// <summary>
/// One log line: a format with up to four texts, rendered into a buffer of its own. Records are pooled,
/// so writing a line allocates nothing.
/// </summary>
public sealed class MessageContainer : IMessageContainer
{
    public const int BUFFER_LENGTH = 16384;

    private static readonly byte[] newLine_ = Encoding.UTF8.GetBytes(Environment.NewLine);

    private readonly string?[] args_ = new string?[4];
    private readonly char[] buffer_ = new char[BUFFER_LENGTH];
    private readonly byte[] byteBuffer_ = new byte[BUFFER_LENGTH * 4];
    private TimeUtilsNonAlloc? timeUtils_;
    private string format_ = "";
    private bool includeCategory_;
    private int length_;
    private int users_;

    public static bool IncludeCategory { get; set; } = true;

    public int category { get; private set; }

    public string? stack { get; set; }

    public MessageTimeFormat TimeFormat { get; set; }

    public long? moment { get; set; }

    /// <summary>Called with the record once it is filled.</summary>
    public Action<MessageContainer>? MessageReceived { get; set; }

    public void Info(
        string? format, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        LogFormat(LogCategory.Info, format, param0, param1, param2, param3);

    public void LogFormat(
        int category, string? format, object? param0 = null, object? param1 = null, object? param2 = null,
        object? param3 = null)
    {
        this.category = category;
        Fill(format, IncludeCategory, param0, param1, param2, param3);
        MessageReceived?.Invoke(this);
    }

    /// <summary>Fills the record for a caller that renders it itself.</summary>
    public void Format(
        string? format, object? param0 = null, object? param1 = null, object? param2 = null, object? param3 = null) =>
        Fill(format, false, param0, param1, param2, param3);

    /// <summary>Adds to the reference count: how many releases will come. Call it before the first sink gets the record.</summary>
    public void Use(int amount) => Interlocked.Add(ref users_, amount);

    public void Release()
    {
        if (Interlocked.Decrement(ref users_) <= 0)
            Log.Release(this);
    }

    /// <summary>
    /// Formats the text into the buffer. "{0}" to "{3}" stand for the arguments, a null or empty one reads "null"; all else is copied as it
    /// is. What does not fit is dropped.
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

    public void Write(Stream stream)
    {
        var bytes = byteBuffer_.AsSpan();
        var length = moment is { } ticks ? WriteMoment(ticks, bytes) : 0;
        length += Encoding.UTF8.GetBytes(buffer_.AsSpan(0, length_), bytes[length..]);
        newLine_.CopyTo(bytes[length..]);
        stream.Write(bytes[..(length + newLine_.Length)]);
        moment = null;
        TimeFormat = MessageTimeFormat.NormalTime;
    }

    public override string ToString() => length_ == 0 ? "Empty message" : new string(buffer_, 0, length_);

    /// <summary>Prepares a pooled record for a new line.</summary>
    internal void Reset(Action<MessageContainer> received)
    {
        MessageReceived = received;
        users_ = 0;
        stack = null;
        moment = null;
        TimeFormat = MessageTimeFormat.NormalTime;
    }

    private int WriteMoment(long ticks, Span<byte> bytes)
    {
        switch (TimeFormat)
        {
            case MessageTimeFormat.FullDate:
                return BsdTimeUtils.WriteDate(ticks, bytes);
            case MessageTimeFormat.AbsoluteMilliseconds:
                var milliseconds = ticks / TimeSpan.TicksPerMillisecond;
                return Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"[{milliseconds}]    "), bytes);
            default:
                timeUtils_ ??= new TimeUtilsNonAlloc();
                timeUtils_.ConvertTicksToTime(ticks, 2, null);
                return Encoding.UTF8.GetBytes(timeUtils_.Text, bytes);
        }
    }

    private void Fill(string? format, bool includeCategory, object? param0, object? param1, object? param2, object? param3)
    {
        format_ = format ?? "";
        includeCategory_ = includeCategory;
        args_[0] = ExceptionArgs.TextOf(param0);
        args_[1] = ExceptionArgs.TextOf(param1);
        args_[2] = ExceptionArgs.TextOf(param2);
        args_[3] = ExceptionArgs.TextOf(param3);
    }

    private void Append(ReadOnlySpan<char> text)
    {
        text = text[..Math.Min(text.Length, BUFFER_LENGTH - length_)];
        text.CopyTo(buffer_.AsSpan(length_));
        length_ += text.Length;
    }
}
