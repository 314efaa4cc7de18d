namespace Shop;

/// <summary>A graphic with one colour for each of two states.</summary>
public sealed class ColorableGraphics
{
    [Stored] public Graphic graphic = null!;
    [Stored] public Color activeColor = Color.White;
    [Stored] public Color inactiveColor = Color.White;

    /// <summary>Uses the graphic's own colour instead of {activeColor}.</summary>
    [Stored] public bool useDefaultAsActive = false;
    [Stored] public bool isActiveCached = false;

    public void SetActive(bool active)
    {
        if (useDefaultAsActive && !isActiveCached)
            (activeColor, isActiveCached) = (graphic.Color, true);
        graphic.Color = active ? activeColor : inactiveColor;
    }
}
