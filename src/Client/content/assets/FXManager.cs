using ObrelEngine.Infrastructure;

[Placeholder("effects")]
public sealed class FXManager : SharedObject
{
    /// <summary>Loads all effects in the given fork. Called once.</summary>
    public void Load(ForkHelper fork) => fork.Add(new WaitFramesTask(0));
}
