namespace UIModule;

/// <summary>An image with an inverted mask: it is drawn only outside the mask that contains it, to cut a hole in a dark overlay.</summary>
public sealed class InvertMaskImage : Image
{
    private const int NotEqual = 6;

    protected override Material MaterialForDrawing(Material usual)
    {
        var copy = new Material(usual);
        copy.SetInt("_StencilComp", NotEqual);
        return copy;
    }
}
