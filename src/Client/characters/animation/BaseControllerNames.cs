namespace AnimationsModule;

/// <summary>The names of the built-in controllers and their slots, shared by the game and the tool that builds them.</summary>
public static class BaseControllerNames
{
    /// <summary>The slot that plays until another state is requested.</summary>
    public const string DefaultSlot = "emptyDefault";
    public const string IdleSlot = "Player_idle";
    public const string WalkSlot = "Player_walk";
    public const string RunSlot = "Player_run";
    public const string RunBackSlot = "Player_run_back";
    public const string RunLeftSlot = "Player_run_left";
    public const string RunRightSlot = "Player_run_right";

    /// <summary>Returns the controller's path among the built-in resources.</summary>
    public static string NameOf(AnimatorControllerType type) => type switch
    {
        AnimatorControllerType.Single => "SingleController",
        AnimatorControllerType.Dynamic => "DynamicController",
        _ => "SplitDynamicController",
    };

    /// <summary>How many numbered slots a kind has.</summary>
    public static int CountSlots(AnimatorControllerType type) => HasWalk(type) ? 26 : 20;

    public static bool HasWalk(AnimatorControllerType type) => type is AnimatorControllerType.Dynamic or AnimatorControllerType.DynamicSplit;
}
