namespace QuarnGameUI;

/// <summary>A mark that scenes may carry. It does nothing.</summary>
public sealed class InteractiveObjectsDuplicatesDebug : Component;
