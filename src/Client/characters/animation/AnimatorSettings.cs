/*
 * Pushes weights, culling, root motion, the run flag and playback speed from the model to the
 * engine component, mostly writing only values that differ. AnimatorUpdater triggers
 * ApplyFromModel through OnModelUpdated while the model is dirty. Without an EngineAnimator that
 * yields a component, nothing is written.
 */
namespace AnimationsModule;

/// <summary>Copies the switches of the model to the engine's animator.</summary>
public sealed class AnimatorSettings(AnimatorPlaySpeed playSpeed)
{
    /// <summary>The scene layers that count as hidden. A character that leaves them takes its initial pose again.</summary>
    public static HashSet<int>? hiddenLayers;

    private EngineAnimator? animator_;
    /// <summary>
    /// The last flag taken from the model, compared instead of reading the component. SetAnimator
    /// clears it so that a new animator receives the flag again.
    /// </summary>
    private bool? resetRunAlways_;

    public bool Enabled
    {
        get;
        set
        {
            // Stored even without a component; AnimatorUpdater.Initialize copies it to the
            // component later.
            field = value;
            if (GetComponent() is not { } component)
                return;
            AnimationLog.Write("animator enable {0}", value);
            component.Enabled = value;
        }
    } = true;

    public void SetAnimator(IAnimator animator)
    {
        animator_ = animator as EngineAnimator;
        resetRunAlways_ = null;
    }

    public void ApplyFromModel(AnimatorModel model)
    {
        if (GetComponent() is not { } component)
            return;
        if (model.Weight is not null)
            ApplyWeights(model.Weight, component);
        if (component.Culling != model.AnimatorCullingMode)
        {
            AnimationLog.Write("animator set cullingMode {0}", model.AnimatorCullingMode);
            component.Culling = model.AnimatorCullingMode;
            component.Advance(0);
        }

        if (component.ApplyRootMotion != model.ApplyRootMotion)
        {
            AnimationLog.Write("animator set ApplyRootMotion {0}", model.ApplyRootMotion);
            component.ApplyRootMotion = model.ApplyRootMotion;
        }

        // The assignment inside the condition remembers null too, but sends only real values.
        // Going from true to null sends nothing, and a later true is sent again.
        if (resetRunAlways_ != model.ResetRunAlways && (resetRunAlways_ = model.ResetRunAlways) is { } reset)
        {
            AnimationLog.Write("animator set ResetRunAlways {0}", reset);
            component.SetBool("resetRunAlways", reset);
        }

        // GetComponent found its component through animator_, so animator_ cannot be null here.
        if (model.RunSpeed is null || model.WalkSpeed < 0.0001f)
            playSpeed.TryApplyPlaySpeed(animator_!);
    }

    private static void ApplyWeights(Dictionary<int, float> weights, Animator component)
    {
        foreach (var (layer, weight) in weights)
        {
            // Differences up to 0.01 are ignored, so 0.5 is not changed to 0.505. Layers missing
            // from the dictionary keep their weight.
            if (MathF.Abs(component.GetLayerWeight(layer) - weight) <= 0.01f)
                continue;
            AnimationLog.Write("animator setLayerWeight {0}: {1}", layer, weight);
            component.SetLayerWeight(layer, weight);
        }
    }

    /// <summary>
    /// While hiddenLayers is null, AnimatorState.IsBecomeVisibleFromLayer returns false for any
    /// layer change.
    /// </summary>
    [ResetsStatics]
    private static void ResetStatics() => hiddenLayers = null;

    private Animator? GetComponent() => animator_?.Animator.OrNone();
}
