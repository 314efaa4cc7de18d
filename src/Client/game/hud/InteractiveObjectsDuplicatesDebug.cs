namespace QuarnGameUI;

/// <summary>A marker component that scenes may carry. It does nothing.</summary>
public sealed class InteractiveObjectsDuplicatesDebug : Component;
