using System.Collections;
using ObrelEngine.Infrastructure;

/// <summary>Runs engine routines (coroutines) for code that is not a component.</summary>
public sealed class RoutineRunner : ContextInstance
{
    private RoutineRunnerComponent runnerComponent_ = null!;

    /// <summary>Starts a routine, which advances once a frame until it ends or this service is disposed.</summary>
    public Routine Run(IEnumerator routine) => runnerComponent_.Run(routine);

    public void Stop(Routine? routine) => runnerComponent_.Stop(routine);

    protected override void OnInit()
    {
        var sceneObject = new SceneObject("RoutineRunner");
        Scenes.Keep(sceneObject);
        runnerComponent_ = sceneObject.AddComponent<RoutineRunnerComponent>();
    }

    protected override void DisposeIfInitialized()
    {
        if (runnerComponent_.Exists())
            EngineObject.Destroy(runnerComponent_.SceneObject);
    }
}
