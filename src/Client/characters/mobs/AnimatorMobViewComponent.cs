/*
 * Builds the animation side of a mob's view in passes. OnReload makes a fresh controller, holder
 * and model, Combine feeds clips from animation assets into the controller, and FinishCombining
 * looks for an animator if FindAnimator has not found one yet. Controller and model are null until
 * the first OnReload, so it has to come before the other calls. The factories that supply
 * animators are shared by all instances through a static list.
 */
using AnimationsModule;
using ObrelEngine.Utils;

namespace MobGraphics;

/// <summary>Gives the rig its animator, and the animator the clips of the mob's animation bundle. A second bundle replaces the first.</summary>
public sealed class AnimatorMobViewComponent() : MobViewComponent(2)
{
    private const float IdleChangeSeconds = 0.3f;

    private static List<IAnimatorFactory>? fabrics_;

    public AnimatorOverrideStatesController controller = null!;
    public Animator? animator;
    public AnimatorModel model = null!;

    private AnimatorHolder? holder_;
    private IAnimator? iAnimator_;

    public override void OnReload()
    {
        // On the first call holder_ is still null, so Dispose does not touch the controller, which
        // does not exist yet.
        Dispose();
        controller = new AnimatorOverrideStatesController(context_, AnimatorControllerType.Dynamic);
        holder_ = new AnimatorHolder(context_);
        model = holder_.model;
    }

    public override bool Combine(MobAsset asset)
    {
        // False passes the asset on to the view's next component, while true ends its round.
        if (!asset.animation)
            return false;

        // The mob's mask has left its slot out.
        if (asset.file is null)
            return true;
        var clips = new AnimatorLayerHolder(AnimatorLayerHolderType.Default);
        if (clips.TrySetData(asset.file, silent: false, alternativeSource: null))
            controller.AppendHolder(clips, allowOverrideRun: true);
        if (asset.rootMotion)
            model.ApplyRootMotion = true;
        return true;
    }

    /// <param name="force">Add an animator to a rig that has none.</param>
    public void FindAnimator(bool force)
    {
        iAnimator_ = GetAnimator(master_.Instance, force);
        if (iAnimator_ is null || holder_ is null)
            return;
        // Another kind of animator leaves this field as it is, null after a reload, and
        // FinishCombining then skips Rebind.
        if (iAnimator_ is EngineAnimator engineAnimator)
            animator = engineAnimator.Animator;
        holder_.SetAnimator(iAnimator_);
        controller.AddAnimator(holder_);
    }

    /// <summary>Completes the animator's setup after all assets have been offered to the components.</summary>
    public void FinishCombining()
    {
        if (iAnimator_ is null)
            FindAnimator(force: true);
        if (model_.shouldRebind_ && animator.Exists())
            animator.Rebind();
        model.childrenUpdated = true;
        model.dirty = true;
    }

    /// <summary>Plays the request on this mob and on the mobs that it carries.</summary>
    public bool Play(AnimationArgs args)
    {
        var started = controller.Play(args);
        // The |= evaluates its right side even when started is already true, so a success here
        // does not keep the carried mobs from playing.
        for (var i = 0; model_.hasMobChildren && i < model_.assets.Count; i++)
            started |= model_.assets[i].child?.Play(args) ?? false;
        return started;
    }

    public void TrySetIdle(string tag)
    {
        if (!controller.TryGetClip(tag, out var clip))
            return;
        model.idleClip = clip;
        // An idle that is running changes over 0.3 s; otherwise only the stored clip changes, and
        // what is playing goes on.
        if (model.playingIdle)
            controller.Play(new AnimationArgs { clipData = clip, transitionDuration = IdleChangeSeconds });
    }

    public override void Dispose()
    {
        if (holder_ is not null)
        {
            controller.RemoveAnimator(holder_);
            controller.Dispose();
            holder_.Dispose();
        }

        holder_ = null;
        iAnimator_ = null;
        animator = null;
    }

    protected override void OnInit() => fabrics_ ??= AssemblyScannerUtils.CreateInstances<IAnimatorFactory>(context_.assemblyScanner);

    [ResetsStatics]
    private static void ResetStatics() => fabrics_ = null;

    /// <summary>
    /// Takes the first factory that succeeds and ignores the rest; clips that its animator brings
    /// along go into the controller before FindAnimator adds the holder.
    /// </summary>
    private IAnimator? GetAnimator(SceneObject? sceneObject, bool force)
    {
        foreach (var factory in fabrics_ ?? [])
        {
            if (!factory.TryCreateAnimator(sceneObject, out var made, force))
                continue;
            if (made.GetClipsData() is { } data)
            {
                var clips = new AnimatorLayerHolder(AnimatorLayerHolderType.Default);
                clips.AddClips(data);
                controller.AppendHolder(clips, allowOverrideRun: true);
            }

            return made;
        }

        return null;
    }
}
