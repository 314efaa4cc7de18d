namespace Quarn.Engine;

/// <summary>Cuts its children to its rectangle, for the eye and for the pointer.</summary>
public sealed class ClipArea : Component
{
    internal override void Entered() => InterfaceLayout.StructureChanged();

    internal override void Left() => InterfaceLayout.StructureChanged();
}

/// <summary>Cuts its children to the shape of its graphic, as far as that is at least half opaque.</summary>
public sealed class Mask : Component
{
    internal override void Entered() => InterfaceLayout.StructureChanged();

    internal override void Left() => InterfaceLayout.StructureChanged();
}
