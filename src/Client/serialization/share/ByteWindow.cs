using System.Runtime.CompilerServices;

namespace Pordex.Share;

/// <summary>
/// A buffered reader of a stream. It uses the array of a <see cref="MemoryStream"/> directly, else reads 16 KB at a time. The stream's own
/// position means nothing while it is read this way.
/// </summary>
internal sealed class ByteWindow
{
    /// <summary>Returned instead of a byte at the end of the stream.</summary>
    public const int End = -1;

    /// <summary>Returned instead of a byte when the stream could not be read.</summary>
    public const int Broken = -2;

    private const int Size = 16 * 1024;

    private Stream? stream;
    private bool isOpen;
    private bool isBroken;
    private bool holdsAll;

    private byte[] bytes = [];
    private int next;
    private int end;

    // The stream's position of the array's first byte.
    private long origin;

    public long Position => origin + next;

    /// <summary>The bytes left; needs a stream that can seek.</summary>
    private long Left => stream == null ? 0 : Math.Max(holdsAll ? end - next : stream.Length - Position, 0);

    /// <summary>Sets the stream. Reading starts at the position that it has when the first byte is requested.</summary>
    public void SetStream(Stream? stream)
    {
        this.stream = stream;
        isOpen = isBroken = holdsAll = false;
        next = end = 0;
        bytes = [];
    }

    /// <summary>Returns the next byte, <see cref="End"/> or <see cref="Broken"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int ReadByte() => next < end || Fill(1) ? bytes[next++] : isBroken ? Broken : End;

    /// <summary>Steps back over the byte that was just read.</summary>
    public void Unread() => next--;

    /// <summary>Reads the next bytes, valid until the next call; false when fewer are left.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool TryRead(int count, out ReadOnlySpan<byte> span)
    {
        if (end - next < count && !Fill(count))
        {
            span = default;
            return false;
        }

        span = new ReadOnlySpan<byte>(bytes, next, count);
        next += count;
        return true;
    }

    /// <summary>True when that many bytes are left. Checked before allocating an array for a length that a document claims.</summary>
    public bool Has(int count) => end - next >= count || Left >= count;

    public void Seek(long position)
    {
        if (position >= origin && position <= origin + end)
        {
            next = (int)(position - origin);
            return;
        }

        stream!.Position = position;
        origin = position;
        next = end = 0;
    }

    private bool Fill(int count)
    {
        if (stream == null)
            return false;

        if (!isOpen)
            Open(stream);

        if (holdsAll || count > Size && !Has(count))
            return end - next >= count;

        // A text may be longer than the window, which then grows for good.
        var rest = end - next;
        var target = bytes.Length >= count ? bytes : new byte[Math.Max(count, Size)];
        bytes.AsSpan(next, rest).CopyTo(target);
        bytes = target;
        origin += next;
        next = 0;
        end = rest;
        try
        {
            end += stream.ReadAtLeast(bytes.AsSpan(rest), count - rest, throwOnEndOfStream: false);
        }
        catch (IOException)
        {
            isBroken = true;
        }

        return end >= count;
    }

    private void Open(Stream stream)
    {
        isOpen = true;
        if (stream is MemoryStream memory && memory.TryGetBuffer(out var all))
        {
            holdsAll = true;
            bytes = all.Array!;
            end = all.Offset + all.Count;
            next = (int)Math.Min(all.Offset + memory.Position, end);
            origin = -all.Offset;
        }
        else
        {
            origin = stream.CanSeek ? stream.Position : 0;
        }
    }
}
