using System.Numerics;

namespace UIModule;

/// <summary>Gives an element an alternative anchor and position, used while its parent is wide enough.</summary>
public sealed class WidePlacement : Component
{
    /// <summary>The parent's width from which the wide placement is used, in reference units.</summary>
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
