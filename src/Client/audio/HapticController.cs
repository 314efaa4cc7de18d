/// <summary>
/// Gives haptics a type to register and look up, without behaviour.
/// </summary>
public interface IHapticController : IContextInstance;

[Placeholder("vibration")]
public sealed class HapticController : ContextInstance, IHapticController;
