using System.Numerics;
using ObjectsInteractionsModule;
using ObrelEngine.Infrastructure;

namespace QuarnGameBase;

/// <summary>Keeps the pit in sight: things that stand before it and are still too large for it turn see-through.</summary>
public sealed class QuarnTransparencyController : SharedObjectWithDisposeFlagCheck
{
    private const float seeThroughAlpha = 0.3f;

    private readonly int itemLayer_ = Layers.Mask("LocationObject");
    private readonly List<RayHit> hits_ = [];
    private List<ResourceItem> viewBlockers_ = [];
    private List<ResourceItem> oldBlockers_ = [];
    private QuarnCameraController cameraController_ = null!;
    private QuarnMobsManager mobsManager_ = null!;

    protected override void Initialize()
    {
        cameraController_ = GetSharedObject<QuarnCameraController>();
        mobsManager_ = GetSharedObject<QuarnMobsManager>();
        Subscribe(context.events.Subscribe<EngineLateUpdateEvent>(Check));
    }

    private static void SetAlpha(ResourceItem item, float alpha)
    {
        var material = item.Renderer.Material;
        material.Color = material.Color with { A = alpha };
    }

    private void Check()
    {
        (oldBlockers_, viewBlockers_) = (viewBlockers_, oldBlockers_);
        viewBlockers_.Clear();
        if (cameraController_.Camera.OrNone() is { } camera && mobsManager_.PlayerTransform.OrNone() is { } pit)
            FindBlockers(camera.Transform.Position, pit.Position);

        foreach (var item in oldBlockers_)
            if (item.Exists() && !viewBlockers_.Contains(item))
                SetAlpha(item, 1);
        foreach (var item in viewBlockers_)
            if (!oldBlockers_.Contains(item))
                SetAlpha(item, seeThroughAlpha);
    }

    private void FindBlockers(Vector3 eye, Vector3 pit)
    {
        Physics.RaycastAll(new Ray(eye, Vector3.Normalize(pit - eye)), Vector3.Distance(eye, pit), hits_, itemLayer_);
        foreach (var hit in hits_)
            if (hit.Collider.SceneObject.GetComponent<ResourceItem>() is { Controller.IsGatherable: false } item)
                viewBlockers_.Add(item);
    }
}
