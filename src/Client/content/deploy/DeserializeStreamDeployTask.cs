using ObrelEngine.Infrastructure.FileSystem;
using Pordex.Deploy;

namespace ObrelEngine;

/// <summary>Replaces the content by the tables of the deploy. A table that fails is lost with all later ones.</summary>
/// <param name="failed">Runs before the task completes, when the damaged file has left the cache.</param>
public sealed class DeserializeStreamDeployTask(Action? failed = null) : ParseContentTask
{
    private ContentLoaderModel model_ = null!;
    private DeployManager deployManager_ = null!;
    private byte[]? bytes_;

    public override void Start()
    {
        model_ = context.GetSharedObject<ContentLoaderModel>();
        deployManager_ = new DeployManager(context);
        bytes_ = model_.deployFile?.loadedBytes;
        context.content!.Clear();
        base.Start();
    }

    protected override void Parse(CancellationToken cancellation)
    {
        using var stream = new MemoryStream(bytes_ ?? throw new InvalidDataException("The tables are missing."), writable: false);
        deployManager_.Deserialize(stream, cancellation);
    }

    protected override void HandleFailure(Exception failure, object? data = null)
    {
        base.HandleFailure(failure, VersionUtil.GetSettingsUrl(context.GetSharedObject<VersionModel>().deployVersion, ""));
        if (model_.deployFile is { } damaged)
            context.GetSharedObject<FilesManager>().Discard(damaged);
        model_.deployFile = null;
        failed?.Invoke();
    }
}
