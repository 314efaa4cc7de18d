namespace SystemUI;

/// <summary>The panel that shows short messages over everything.</summary>
public sealed class UIBroadcastHierarchy : Component
{
    /// <summary>The template that is copied for each warning; its object may have an outline.</summary>
    [Stored] public Label MessageTemplate = null!;

    /// <summary>The label shared by info and event messages. It lies inside <see cref="EventRect"/>.</summary>
    [Stored] public Label EventText = null!;
    [Stored] public RectTransform Background = null!;
    [Stored] public RectTransform EventRect = null!;
    [Stored] public CanvasGroup EventGroup = null!;

    /// <summary>The easing curve of an event text's growth.</summary>
    [Stored] public Curve EventTextCurve = new();

    /// <summary>The easing curve of an info text's movement.</summary>
    [Stored] public Curve EventFloatCurve = new();
}
