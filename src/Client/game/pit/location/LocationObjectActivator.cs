/// <summary>Things are drawn from the moment they enter it until they leave.</summary>
public sealed class LocationObjectActivator : LayerTrigger
{
    protected override void Enter(Collider other) => other.SceneObject.GetComponent<MeshRenderer>()?.Enabled = true;

    protected override void Exit(Collider other) => other.SceneObject.GetComponent<MeshRenderer>()?.Enabled = false;
}
