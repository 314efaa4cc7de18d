namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>The stand-in load task of a holder that was given its content from the start.</summary>
public sealed class EditorLoadFileTask : LoadFileTask
{
    public EditorLoadFileTask(FileHolder file, FilesManagerModel model) : base(file, model) => InvokeLoaded(LoadState.Loaded);

    protected override void OnStart()
    {
    }
}
