/// <summary>
/// Adds no members of its own to its shared-object base class.
/// </summary>
[Placeholder("tutorial")]
public sealed class TutorialManager : SharedObjectWithDisposeFlagCheck;
