/*
 * Casts a ray from the camera to the pit on each late update, and collects the renderers that it
 * meets. Check compares them with those of the update before, and changes the alpha only of
 * renderers that came or went. The two lists swap roles each time, so one always holds the
 * previous result.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using ObrelEngine.Infrastructure;
using QuarnBuildingModule;

namespace QuarnGameBase;

/// <summary>Keeps the pit in sight: the base, and items that are still too large for it, turn translucent while they are between it and the camera.</summary>
public sealed class QuarnTransparencyController : SharedObjectWithDisposeFlagCheck
{
    private const float SeeThroughAlpha = 0.3f;

    private readonly int layers_ = Layers.Mask("LocationObject", "Default");
    private readonly List<RayHit> hits_ = [];
    private List<MeshRenderer> viewBlockers_ = [];
    private List<MeshRenderer> oldBlockers_ = [];
    private QuarnCameraController cameraController_ = null!;
    private QuarnMobsManager mobsManager_ = null!;

    protected override void Initialize()
    {
        cameraController_ = GetSharedObject<QuarnCameraController>();
        mobsManager_ = GetSharedObject<QuarnMobsManager>();
        Subscribe(context.events.Subscribe<EngineLateUpdateEvent>(Check));
    }

    /// <summary>
    /// The colour is a value, so it has to be assigned back as a whole; red, green and blue are
    /// kept.
    /// </summary>
    private static void SetAlpha(MeshRenderer blocker, float alpha) => blocker.Material.Color = blocker.Material.Color with { A = alpha };

    private void Check()
    {
        (oldBlockers_, viewBlockers_) = (viewBlockers_, oldBlockers_);
        // After the swap this list holds the result from two updates ago. If the camera or the pit
        // is missing it stays empty, and all old blockers become opaque again.
        viewBlockers_.Clear();
        if (cameraController_.Camera.OrNone() is { } camera && mobsManager_.PlayerTransform.OrNone() is { } pit)
            FindBlockers(camera.Transform.Position, pit.Position);

        // With A and B before and B and C now, A returns to 1, C goes to 0.3, and B is not
        // touched. An old blocker may have been destroyed since, hence the check.
        foreach (var blocker in oldBlockers_)
            if (blocker.Exists() && !viewBlockers_.Contains(blocker))
                SetAlpha(blocker, 1);
        foreach (var blocker in viewBlockers_)
            if (!oldBlockers_.Contains(blocker))
                SetAlpha(blocker, SeeThroughAlpha);
    }

    private void FindBlockers(Vector3 eye, Vector3 pit)
    {
        // The ray ends at the pit, so that nothing behind it turns translucent.
        Physics.RaycastAll(new Ray(eye, Vector3.Normalize(pit - eye)), Vector3.Distance(eye, pit), hits_, layers_);
        foreach (var hit in hits_)
            AddBlockers(hit.Collider.SceneObject);
    }

    private void AddBlockers(SceneObject hit)
    {
        // An item that becomes gatherable is no longer added, and so turns opaque again. A hit on
        // any part of the base adds all its plates; several hits add them repeatedly, which only
        // sets the same alpha again.
        if (hit.GetComponent<ResourceItem>() is { Controller.IsGatherable: false } item)
            viewBlockers_.Add(item.Renderer);
        else if (hit.GetComponentInParent<PlayerBase>()?.SceneObject.GetComponent<PlatePile>() is { } pile)
            foreach (var plate in pile.plates)
                viewBlockers_.Add(plate.SceneObject.GetComponent<MeshRenderer>()!);
    }
}
