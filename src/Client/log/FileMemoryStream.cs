/// <summary>A stream that writes to a file and keeps a copy in memory, which can be read while the file is being written.</summary>
public sealed class FileMemoryStream(string path, FileMode mode) : Stream
{
    /// <summary>
    /// Opened on construction, so a path that cannot be opened makes the constructor throw. Others
    /// may read the file meanwhile, but not write it.
    /// </summary>
    public readonly FileStream FileStream = new(path, mode, FileAccess.Write, FileShare.Read);
    /// <summary>
    /// Starts empty whatever the file already holds. Length and Position are answered from here.
    /// </summary>
    public readonly MemoryStream MemoryStream = new();

    public override bool CanRead => false;

    public override bool CanSeek => true;

    public override bool CanWrite => true;

    public override long Length => MemoryStream.Length;

    public override long Position
    {
        get => MemoryStream.Position;
        set
        {
            // Both move together, so that the next Write lands at the same offset in each. The
            // looping log relies on this when it overwrites old lines.
            MemoryStream.Position = value;
            FileStream.Position = value;
        }
    }

    public byte[] ToArray() => MemoryStream.ToArray();

    public override void Flush() => FileStream.Flush();

    public override int Read(byte[] buffer, int offset, int count) => MemoryStream.Read(buffer, offset, count);

    /// <summary>
    /// The copy turns the offset into an absolute one, which the setter then applies to both: with
    /// 100 bytes, -8 from the end gives 92.
    /// </summary>
    public override long Seek(long offset, SeekOrigin origin) => Position = MemoryStream.Seek(offset, origin);

    public override void SetLength(long value) => throw new NotSupportedException("A log is cut by making it anew.");

    public override void Write(byte[] buffer, int offset, int count) => Write(buffer.AsSpan(offset, count));

    public override void Write(ReadOnlySpan<byte> buffer)
    {
        // The copy comes first, so it has the bytes even if writing the file throws.
        MemoryStream.Write(buffer);
        FileStream.Write(buffer);
    }

    protected override void Dispose(bool disposing)
    {
        // The copy stays readable.
        if (disposing)
            FileStream.Dispose();
        base.Dispose(disposing);
    }
}
