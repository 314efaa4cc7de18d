namespace QuarnGameBase;

/// <summary>An object of some surface material, with named anchors to attach things to.</summary>
public interface ISurfaceObject
{
    int Surface { get; }

    Transform? GetAnchor(string name);

    Transform? GetTransform();
}
