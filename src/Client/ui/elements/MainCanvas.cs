namespace UIModule;

/// <summary>Where something lies on the main canvas; higher ones lie over lower ones.</summary>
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

    /// <summary>Takes the widgets of that layer.</summary>
    [Stored] public Transform container = null!;
}

/// <summary>The root of the interface above the level.</summary>
public class MainCanvas : Component
{
    [Stored] public WidgetLayerContainer[] layers = [];

    /// <summary>The canvas itself, when no container was made for the layer.</summary>
    public Transform GetParent(WidgetLayer layer)
    {
        foreach (var entry in layers)
            if (entry.layer == layer)
                return entry.container;
        return Transform;
    }
}
