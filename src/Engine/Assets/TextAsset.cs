namespace Quarn.Engine;

public class TextAsset : EngineObject
{
    public TextAsset(byte[] bytes) => Bytes = bytes;

    public byte[] Bytes { get; }

    public string Text => field ??= System.Text.Encoding.UTF8.GetString(Bytes);

    public override long MemorySize => Bytes.Length;
}
