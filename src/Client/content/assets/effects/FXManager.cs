using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using FxcontentModule;
using Inventory;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

/// <summary>Keeps a controller for each row of the "effects" table.</summary>
public sealed class FXManager : SharedObject
{
    private const int ClearsPerDisposal = 10;

    private readonly Dictionary<int, FXController> effects_ = [];
    private SceneObject? container_;
    private int dirtyPoolCounter_;

    /// <summary>Loads the bundles in the given fork. Effects that are known already stay as they are.</summary>
    public void Load(ForkHelper fork)
    {
        var files = GetSharedObject<FilesManager>();
        foreach (var entry in context.content!.GetMap<EffectsEntry>().Values)
        {
            if (effects_.ContainsKey(entry.Id))
                continue;
            var file = entry.TryGetFullBundlePath(out var path)
                ? files.AddLoadTask(new LoadFileArgs(path, FileType.UncompressedBundle) { queue = fork })
                : null;
            effects_.Add(entry.Id, new FXController(entry, file, context, container_));
        }
    }

    /// <param name="moment">The tech title of a "moments" row; null for the effects without a moment.</param>
    public void PlayItemEffects(IItemEntry item, string? moment, Vector3 position)
    {
        foreach (var effect in item.Fx)
            if (effect is not null && effect.Moment.Entry?.TechTitle == moment && TryGetFX(effect, out var controller))
                controller.PlayParticle(position);
    }

    public bool TryGetFX(EffectsEntry entry, [NotNullWhen(true)] out FXController? controller) => TryGetFX(entry.Id, out controller);

    public bool TryGetFX(int id, [NotNullWhen(true)] out FXController? controller) => effects_.TryGetValue(id, out controller);

    [DebugMethod]
    public void PlayDebug(int fxId)
    {
        if (TryGetFX(fxId, out var controller))
            controller.PlayParticle(Vector3.Zero);
    }

    /// <summary>Stops all effects. Now and then it destroys the instances, too, so that the pools don't stay at their peak size.</summary>
    public void Clear()
    {
        if (++dirtyPoolCounter_ < ClearsPerDisposal)
            ClearPools();
        else
            DisposePools();
    }

    public void ClearPools()
    {
        foreach (var controller in effects_.Values)
            controller.Reset();
    }

    public void DisposePools()
    {
        dirtyPoolCounter_ = 0;
        foreach (var controller in effects_.Values)
            controller.Dispose();
    }

    protected override void OnInit()
    {
        if (!CompileConstants.EDITOR)
            return;
        container_ = new SceneObject("FxContainer");
        Scenes.Keep(container_);
    }

    protected override void OnDispose()
    {
        DisposePools();
        effects_.Clear();
        EngineObject.Destroy(container_);
    }
}
