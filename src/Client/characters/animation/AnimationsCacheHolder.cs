namespace AnimationsModule;

public enum AnimatorControllerType
{
    Single = 0,
    Dynamic = 1,
    DynamicSplit = 2,
}

/// <summary>Holds the three built-in controllers whose slots all characters fill with their own clips.</summary>
public sealed class AnimationsCacheHolder : SharedObjectWithDisposeFlagCheck
{
    private AnimatorController? systemSplitController_;
    private AnimatorController? systemDynamicController_;
    private AnimatorController? systemSingleController_;

    public AnimatorController? GetAnimatorController(AnimatorControllerType type)
    {
        switch (type)
        {
            case AnimatorControllerType.Single:
                return systemSingleController_;
            case AnimatorControllerType.Dynamic:
                return systemDynamicController_;
            case AnimatorControllerType.DynamicSplit:
                return systemSplitController_;
            default:
                Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, "No animator controller of type " + type);
                return null;
        }
    }

    protected override void Initialize()
    {
        systemSplitController_ = Resources.Load<AnimatorController>(BaseControllerNames.SplitDynamic);
        systemDynamicController_ = Resources.Load<AnimatorController>(BaseControllerNames.Dynamic);
        systemSingleController_ = Resources.Load<AnimatorController>(BaseControllerNames.Single);
    }
}
