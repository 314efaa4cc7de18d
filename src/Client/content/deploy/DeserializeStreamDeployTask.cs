using ObrelEngine.Infrastructure.FileSystem;
using Pordex.Deploy;
using QuarnGameContent;

namespace ObrelEngine;

/// <summary>Replaces the content by the tables of the deploy. A table that fails is lost with all later ones.</summary>
public sealed class DeserializeStreamDeployTask : ParseContentTask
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
        var bytes = bytes_ ?? throw new InvalidDataException("The tables are missing.");

        // With the array visible, the parser reads it in place.
        using var stream = new MemoryStream(bytes, 0, bytes.Length, writable: false, publiclyVisible: true);
        deployManager_.Deserialize(stream, cancellation);

        // Another file of the same format reads without a fault, and would stay in the cache as a deploy in which nothing can be played.
        if (!context.content!.GetMap<QuarnLevelsEntry>().Values.Any(level => level is { IsActiveBool: true }))
            throw new InvalidDataException("The file holds no active level.");
    }

    protected override void HandleFailure(Exception failure, object? data = null)
    {
        base.HandleFailure(failure, VersionUtil.GetSettingsUrl(context.GetSharedObject<VersionModel>().deployVersion, ""));
        if (model_.deployFile is { } damaged)
            context.GetSharedObject<FilesManager>().Discard(damaged);
        model_.deployFile = null;
        model_.TryLoadOtherDeploy();
    }
}
