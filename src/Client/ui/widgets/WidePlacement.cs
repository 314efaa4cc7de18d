using System.Numerics;

namespace UIModule;

/// <summary>Gives an element a second place, which it takes while its parent is wide enough.</summary>
public sealed class WidePlacement : Component
{
    /// <summary>In reference units.</summary>
    [Stored] internal float fromWidth = 0;
    [Stored] internal Vector2 uprightAnchor = default;
    [Stored] internal Vector2 uprightPosition = default;
    [Stored] internal Vector2 wideAnchor = default;
    [Stored] internal Vector2 widePosition = default;

    protected override void OnEnable() => Place();

    protected override void LateUpdate() => Place();

    private void Place()
    {
        if (Transform is not RectTransform { Parent: RectTransform parent } node)
            return;
        var isWide = parent.Rect.Width >= fromWidth;
        node.AnchorMin = node.AnchorMax = isWide ? wideAnchor : uprightAnchor;
        node.AnchoredPosition = isWide ? widePosition : uprightPosition;
    }
}
