using UIModule;

namespace AdsGameLogic;

/// <summary>The reward wheel: a half circle of cells with a pointer.</summary>
public sealed class AdBoosterHierarchy : UIBaseHierarchy
{
    /// <summary>Distance of the cells' labels from the centre.</summary>
    [Stored] public int CircleRadius = 0;

    /// <summary>The cells, from left to right. Each must be drawn over the one before it.</summary>
    [Stored] public AdBoosterCellHierarchy[] Cells = [];

    /// <summary>The pointer. It points to the left when not rotated.</summary>
    [Stored] public SceneObject Pointer = null!;
}

public sealed class AdBoosterCellHierarchy : UIBaseHierarchy
{
    [Stored] public Image Filler = null!;
    [Stored] public Label Label = null!;
}
