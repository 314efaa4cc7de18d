/*
 * Subscribes in its constructor to the source's asset list and animation controller, and replays
 * each change on the copy. What the source already holds at that time is not copied here.
 */
using AnimationsModule;

namespace MobGraphics;

/// <summary>Makes one mob copy another's items and animations, until it is disposed.</summary>
internal sealed class MobMirror : IDisposable
{
    private readonly MobViewController copy_;
    private readonly ObservableList<MobAsset> assets_;
    private readonly AnimatorStatesController animations_;

    public MobMirror(MobViewController copy, MobView source)
    {
        copy_ = copy;
        assets_ = source.Assets;
        // Kept in a field because the view replaces its controller on Reload, and Dispose has to
        // unsubscribe from the one it subscribed to.
        animations_ = source.AnimatorController;
        assets_.ItemAdded += HandleAdded;
        assets_.ItemRemoved += HandleRemoved;
        animations_.AnimationStarted += HandleStarted;
    }

    public void Dispose()
    {
        assets_.ItemAdded -= HandleAdded;
        assets_.ItemRemoved -= HandleRemoved;
        animations_.AnimationStarted -= HandleStarted;
    }

    private void HandleAdded(MobAsset asset) => copy_.LoadItem(null, shouldRebind: true, [asset.Clone()]);

    private void HandleRemoved(MobAsset asset) => copy_.RemoveItem(asset.slotId, asset.animation);

    private void HandleStarted(AnimationArgs args) => copy_.Play(new AnimationArgs { stateName = args.stateName, initPose = true });
}
