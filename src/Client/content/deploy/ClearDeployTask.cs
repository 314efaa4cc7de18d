namespace ObrelEngine;

/// <summary>Releases the deploy's two files, tables and texts, once they are read.</summary>
public sealed class ClearDeployTask : LoadContentTask
{
    public override void Start()
    {
        if (model_.localeFile is { } texts)
            filesManager_.Unload(texts);
        if (model_.deployFile is { } tables)
            filesManager_.Unload(tables);
        model_.localeFile = model_.deployFile = null;
        Complete();
    }
}
