/// <summary>A trigger that enables the renderers of objects while they are inside it.</summary>
public sealed class LocationObjectActivator : LayerTrigger
{
    protected override void Enter(Collider other) => other.SceneObject.GetComponent<MeshRenderer>()?.Enabled = true;

    protected override void Exit(Collider other) => other.SceneObject.GetComponent<MeshRenderer>()?.Enabled = false;
}
