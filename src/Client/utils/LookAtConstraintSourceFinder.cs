/// <summary>Finds the target of its object's look-at constraint in the scene, by name, when the game starts.</summary>
public sealed class LookAtConstraintSourceFinder : Component
{
    [Stored] internal string findName = "";

    protected override void Start()
    {
        if (Scenes.Find(findName) is not { } found || SceneObject.GetComponent<LookAtConstraint>() is not { } constraint)
            return;

        if (constraint.SourceCount > 0)
            constraint.SetSource(0, constraint.GetSource(0) with { Target = found.Transform });
        else
            constraint.AddSource(new ConstraintSource(found.Transform, 1));
    }
}
