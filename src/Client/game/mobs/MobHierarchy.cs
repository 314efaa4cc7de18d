using MobGraphics;

namespace QuarnGameBase;

/// <summary>Sits on a mob's instance, so that colliders and behaviour tasks can find the mob's view and AI.</summary>
public class MobHierarchy : Component, ISurfaceObject
{
    public MobViewController view = null!;
    public IAIController? ai;

    public bool Boss { get; set; }

    public int Surface { get; set; }

    public Transform? GetAnchor(string name) => view.View?.GetAnchor(name);

    public Transform? GetTransform() => view.SceneObject.OrNone()?.Transform;
}
