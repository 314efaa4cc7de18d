namespace Quarn.Engine;

/// <summary>The raw bytes of a file, which can also be read as text.</summary>
public class TextAsset : EngineObject
{
    public TextAsset(byte[] bytes) => Bytes = bytes;

    public byte[] Bytes { get; }

    /// <summary>The content as text, without a byte order mark.</summary>
    public string Text => field ??= new StreamReader(new MemoryStream(Bytes)).ReadToEnd();

    public override long MemorySize => Bytes.Length;
}
