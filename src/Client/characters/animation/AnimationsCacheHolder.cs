namespace AnimationsModule;

/// <summary>The kinds of built-in animator controller.</summary>
public enum AnimatorControllerType
{
    Single = 0,
    Dynamic = 1,
    DynamicSplit = 2,
}

/// <summary>Holds the three built-in controllers whose slots all characters fill with their own clips.</summary>
public sealed class AnimationsCacheHolder : SharedObjectWithDisposeFlagCheck
{
    private readonly Dictionary<AnimatorControllerType, AnimatorController?> controllers_ = [];

    public AnimatorController? GetAnimatorController(AnimatorControllerType type)
    {
        var controller = controllers_.GetValueOrDefault(type).OrNone();
        if (controller is null)
            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, "No animator controller of type " + type);
        return controller;
    }

    protected override void Initialize()
    {
        foreach (var type in Enum.GetValues<AnimatorControllerType>())
            controllers_[type] = Resources.Load<AnimatorController>(BaseControllerNames.NameOf(type));
    }
}
