namespace UIModule;

/// <summary>The draw layers of the main canvas; higher ones are drawn over lower ones.</summary>
public enum WidgetLayer
{
    BottomWidget = 100,
    MiddleWindow = 200,
    MiddleWidget = 300,
    TopWindow = 400,
    TopWidget = 500,
}

public sealed class WidgetLayerContainer
{
    [Stored] public WidgetLayer layer = WidgetLayer.MiddleWidget;

    /// <summary>The parent for that layer's widgets.</summary>
    [Stored] public Transform container = null!;
}

/// <summary>The root of the interface above the level.</summary>
public class MainCanvas : Component
{
    [Stored] public WidgetLayerContainer[] layers = [];

    /// <summary>Returns the layer's container, or the canvas itself if the layer has none.</summary>
    public Transform GetParent(WidgetLayer layer)
    {
        foreach (var entry in layers)
            if (entry.layer == layer)
                return entry.container;
        return Transform;
    }
}
