namespace Quarn.Engine;

/// <summary>The loading of one scene, from reading its file to waking its objects.</summary>
internal sealed class SceneLoading
{
    private readonly string name;
    private readonly SceneLoadMode mode;
    private readonly Task<ObjectFile>? reading;

    /// <summary>Begins to read at once, while the scene may still wait for its turn.</summary>
    public SceneLoading(string name, SceneLoadMode mode, SceneSource? source)
    {
        this.name = name;
        this.mode = mode;
        if (source != null)
            reading = Background.Run(() => ObjectFile.Parse(source.ReadText(), source.FileName, source.Assets));
    }

    public SceneOperation Operation { get; } = new();

    public bool Advance()
    {
        if (reading is { IsCompleted: false })
            return false;

        // Read even for a cancelled load: an exception that nobody observes would be reported as unhandled.
        string? failure = reading == null ? "there is no such scene" : reading.Exception?.InnerException?.Message;
        if (Operation.IsCancelled)
            return true;
        if (failure != null)
        {
            Fail(failure);
            return true;
        }

        Operation.Progress = 0.9f;
        if (!Operation.AllowActivation)
            return false;

        Scene scene;
        try
        {
#pragma warning disable RS0030 // Nobody waits: it has ended.
            scene = Scenes.Open(name, mode, reading!.Result);
#pragma warning restore RS0030
        }
        catch (Exception exception)
        {
            // A component that cannot be made. It would throw again in each frame, and no other scene would ever load.
            EngineConsole.Exception(exception);
            Fail(exception.GetBaseException().Message);
            return true;
        }

        if (Operation.IsCancelled)
        {
            // The unload alone would destroy it only after the loads that already wait.
            Scenes.Unload(scene);
            scene.DestroyRoots();
            return true;
        }

        Operation.Finish();
        return true;
    }

    private void Fail(string reason)
    {
        string error = $"Scene \"{name}\" cannot be loaded: {reason}.";
        EngineConsole.Error(error);
        Operation.Finish(error);
    }
}
