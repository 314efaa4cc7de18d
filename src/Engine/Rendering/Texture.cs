namespace Quarn.Engine;

[Placeholder("drawing")]
public sealed class Texture : EngineObject
{
    public Texture(int width, int height) => (Width, Height) = (width, height);

    public int Width { get; private set; }

    public int Height { get; private set; }

    public bool LoadImage(ReadOnlySpan<byte> file) => false;
}
