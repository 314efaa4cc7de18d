namespace Quarn.Engine;

public class TextAsset : EngineObject
{
    public TextAsset(byte[] bytes) => Bytes = bytes;

    public byte[] Bytes { get; }

    /// <summary>Without the mark that some editors put before a text.</summary>
    public string Text => field ??= new StreamReader(new MemoryStream(Bytes)).ReadToEnd();

    public override long MemorySize => Bytes.Length;
}
