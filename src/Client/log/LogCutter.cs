/// <summary>Truncates a log to the size that a server accepts, keeping its first and its last lines.</summary>
public static class LogCutter
{
    public const int MaxBytesToSend = TakeFirstBytes + TakeLastBytes;
    public const int TakeFirstBytes = 51200;
    public const int TakeLastBytes = 358400;

    private static ReadOnlySpan<byte> Gap => "\n\n...\n\n"u8;

    /// <summary>Returns the shortened log, or the same array if it is short enough.</summary>
    public static byte[] Cut(byte[] data)
    {
        if (data.Length <= MaxBytesToSend)
            return data;

        var cut = new byte[MaxBytesToSend];
        data.AsSpan(0, TakeFirstBytes).CopyTo(cut);
        data.AsSpan(data.Length - TakeLastBytes).CopyTo(cut.AsSpan(TakeFirstBytes));
        Mark(cut);
        return cut;
    }

    /// <summary>Shortens the log in place and returns the new length.</summary>
    public static int Cut(Span<byte> data)
    {
        if (data.Length <= MaxBytesToSend)
            return data.Length;

        data[^TakeLastBytes..].CopyTo(data[TakeFirstBytes..]);
        Mark(data);
        return MaxBytesToSend;
    }

    private static void Mark(Span<byte> cut) => Gap.CopyTo(cut[(TakeFirstBytes - Gap.Length)..]);
}
