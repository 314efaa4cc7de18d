namespace Quarn.Engine;

/// <summary>Clips its children to its rectangle, in drawing and in hit tests.</summary>
public sealed class ClipArea : Component
{
    internal override void Entered() => InterfaceLayout.StructureChanged();

    internal override void Left() => InterfaceLayout.StructureChanged();
}

/// <summary>A stencil mask: clips its children to the shape of its graphic, where that is at least half opaque.</summary>
public sealed class Mask : Component
{
    internal override void Entered() => InterfaceLayout.StructureChanged();

    internal override void Left() => InterfaceLayout.StructureChanged();
}
