namespace SystemUI;

/// <summary>The panel that shows short messages over everything.</summary>
public sealed class UIBroadcastHierarchy : Component
{
    /// <summary>Copied for each warning; its object may carry an outline.</summary>
    [Stored] public Label MessageTemplate = null!;

    /// <summary>Of infos and events alike. Stands in <see cref="EventRect"/>.</summary>
    [Stored] public Label EventText = null!;
    [Stored] public RectTransform Background = null!;
    [Stored] public RectTransform EventRect = null!;
    [Stored] public CanvasGroup EventGroup = null!;

    /// <summary>How an event text grows.</summary>
    [Stored] public Curve EventTextCurve = new();

    /// <summary>How an info text travels.</summary>
    [Stored] public Curve EventFloatCurve = new();
}
