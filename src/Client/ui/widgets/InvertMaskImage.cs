namespace UIModule;

/// <summary>Shows only outside the mask it stands in, for a hole in a dark cover.</summary>
public sealed class InvertMaskImage : Image
{
    private const int notEqual = 6;

    protected override Material MaterialForDrawing(Material usual)
    {
        var copy = new Material(usual);
        copy.SetInt("_StencilComp", notEqual);
        return copy;
    }
}
