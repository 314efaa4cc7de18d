namespace Quarn.Engine;

/// <summary>Sets the opacity and interactivity of all elements below it together.</summary>
public sealed class CanvasGroup : Component
{
    [Stored] private float alpha = 1;
    [Stored] private bool interactable = true;
    [Stored] private bool blocksPointer = true;

    /// <summary>0 to 1, multiplied with that of the groups above.</summary>
    public float Alpha { get => alpha; set => alpha = value >= 0 ? MathF.Min(value, 1) : 0; }

    /// <summary>False makes the controls below unusable; they still cover what lies behind them.</summary>
    public bool Interactable { get => interactable; set => interactable = value; }

    /// <summary>False lets the pointer through to what lies behind.</summary>
    public bool BlocksPointer { get => blocksPointer; set => blocksPointer = value; }

    internal override void Entered() => InterfaceLayout.StructureChanged();

    internal override void Left() => InterfaceLayout.StructureChanged();
}
