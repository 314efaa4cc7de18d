/*
 * Holds the strings by which the controllers look up clips, and ids hashed from the blend
 * parameter names. AnimatorStatesController uses IDLE and RUN to set each target's idle and run
 * clips, while AnimatorOverrideStatesController fills its movement slots by the run and walk
 * names. Constants are copied into the assemblies that use them, so a changed value needs those
 * rebuilt.
 */
namespace AnimationsModule;

/// <summary>The names of states, clip events and blend parameters.</summary>
public static class AnimatorStateTag
{
    public const string UNHOLSTER = "unholster";
    public const string ENTER_AIM = "EnterAim";
    public const string EXIT_AIM = "ExitAim";
    public const string STAY_AIM = "stayAim";
    public const string AIM = "aim";
    public const string RELOAD = "reload";
    public const string ATTACK = "attack";
    public const string IDLE = "idle";
    public const string VICTORY = "victory";
    public const string COOLDOWN = "cooldown";
    public const string QUICK_MELEE = "quickmelee";
    public const string RARITY_UPGRADE = "UIRarUp";
    public const string LVL_UP_STATE = "uilvlup";
    public const string AWAKE = "awake";
    /// <summary>
    /// IsMovement searches for "walk" and "run" anywhere in a name, ignoring case, so "runwalk" and
    /// "run_back" count as movement. A state that is not movement should contain neither.
    /// </summary>
    public const string WALK = "walk";
    public const string RUN = "run";
    public const string RUNWALK = "runwalk";
    public const string CAST = "cast";
    public const string STUN = "stun";
    /// <summary>
    /// A holder without a clip for one of the directional runs leaves that slot as it was, whereas
    /// a missing walk clip is replaced by the run clip.
    /// </summary>
    public const string RUN_BACK = "run_back";
    public const string RUN_LEFT = "run_left";
    public const string RUN_RIGHT = "run_right";
    public const string DEATH = "death";
    public const string FLAUNT = "flaunt";
    public const string UIPOSE = "uipose";
    public const string UIIDLE = "uiidle";
    public const string DANCE = "dance";
    public const string COVER = "Cover";
    public const string JUMP_START = "jumpStart";
    public const string JUMP_END = "jumpEnd";
    public const string JUMP_CONTINUE = "jumpCont";
    public const string OPEN = "Open";
    public const string CLOSE = "Close";

    public const string CONTACT_EVENT = "contact";
    public const string PHYSICS_EVENT = "physics";
    public const string REST_EVENT = "rest";
    public const string START_EVENT = "start";

    public const string FORWARD_SPEED = "ForwardSpeed";
    public const string STRAFE_SPEED = "StrafeSpeed";
    public const string WALK_SPEED = "WalkSpeed";

    /// <summary>
    /// Computed once, when the type is initialised, from the names above, so an id follows its
    /// name.
    /// </summary>
    public static readonly int forwardSpeedId = Animator.Hash(FORWARD_SPEED);
    public static readonly int strafeSpeedId = Animator.Hash(STRAFE_SPEED);
    public static readonly int walkSpeedId = Animator.Hash(WALK_SPEED);
}
