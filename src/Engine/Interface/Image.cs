namespace Quarn.Engine;

public enum ImageKind { Simple, Sliced, Filled }

public enum FillFrom { Left, Right, Bottom, Top, HalfCircle }

[Placeholder("interface")]
public class Image : Graphic
{
    public Sprite? Sprite { get; set; }

    public ImageKind Kind { get; set; }

    public FillFrom FillFrom { get; set; }

    public float FillAmount { get; set; } = 1;

    public void SetNativeSize() { }
}
