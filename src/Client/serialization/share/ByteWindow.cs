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

    private Stream? stream_;
    private bool isOpen_;
    private bool isBroken_;
    private bool holdsAll_;

    private byte[] bytes_ = [];
    private int next_;
    private int end_;

    // The stream's position of the array's first byte.
    private long origin_;

    public long Position => origin_ + next_;

    /// <summary>The bytes left; needs a stream that can seek.</summary>
    private long Left => stream_ == null ? 0 : Math.Max(holdsAll_ ? end_ - next_ : stream_.Length - Position, 0);

    /// <summary>Sets the stream. Reading starts at the position that it has when the first byte is requested.</summary>
    public void SetStream(Stream? stream)
    {
        this.stream_ = stream;
        isOpen_ = isBroken_ = holdsAll_ = false;
        next_ = end_ = 0;
        bytes_ = [];
    }

    /// <summary>Returns the next byte, <see cref="End"/> or <see cref="Broken"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int ReadByte() => next_ < end_ || Fill(1) ? bytes_[next_++] : isBroken_ ? Broken : End;

    /// <summary>Steps back over the byte that was just read.</summary>
    public void Unread() => next_--;

    /// <summary>Reads the next bytes, valid until the next call; false when fewer are left.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool TryRead(int count, out ReadOnlySpan<byte> span)
    {
        if (end_ - next_ < count && !Fill(count))
        {
            span = default;
            return false;
        }

        span = new ReadOnlySpan<byte>(bytes_, next_, count);
        next_ += count;
        return true;
    }

    /// <summary>True when that many bytes are left. Checked before allocating an array for a length that a document claims.</summary>
    public bool Has(int count) => end_ - next_ >= count || Left >= count;

    public void Seek(long position)
    {
        if (position >= origin_ && position <= origin_ + end_)
        {
            next_ = (int)(position - origin_);
            return;
        }

        stream_!.Position = position;
        origin_ = position;
        next_ = end_ = 0;
    }

    private bool Fill(int count)
    {
        if (stream_ == null)
            return false;

        if (!isOpen_)
            Open(stream_);

        if (holdsAll_ || count > Size && !Has(count))
            return end_ - next_ >= count;

        // A text may be longer than the window, which then grows for good.
        var rest = end_ - next_;
        var target = bytes_.Length >= count ? bytes_ : new byte[Math.Max(count, Size)];
        bytes_.AsSpan(next_, rest).CopyTo(target);
        bytes_ = target;
        origin_ += next_;
        next_ = 0;
        end_ = rest;
        try
        {
            end_ += stream_.ReadAtLeast(bytes_.AsSpan(rest), count - rest, throwOnEndOfStream: false);
        }
        catch (IOException)
        {
            isBroken_ = true;
        }

        return end_ >= count;
    }

    private void Open(Stream stream)
    {
        isOpen_ = true;
        if (stream is MemoryStream memory && memory.TryGetBuffer(out var all))
        {
            holdsAll_ = true;
            bytes_ = all.Array!;
            end_ = all.Offset + all.Count;
            next_ = (int)Math.Min(all.Offset + memory.Position, end_);
            origin_ = -all.Offset;
        }
        else
        {
            origin_ = stream.CanSeek ? stream.Position : 0;
        }
    }
}
