using System.Collections;
using ObrelEngine.Infrastructure;

/// <summary>Runs engine routines for code that is no component.</summary>
public sealed class RoutineRunner : ContextInstance
{
    private RoutineRunnerComponent runnerComponent_ = null!;

    /// <summary>The routine goes on once a frame until its end, or until this service is released.</summary>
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
