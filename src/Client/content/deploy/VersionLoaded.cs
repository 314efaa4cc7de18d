/// <summary>The version to play with is known, and where its files are.</summary>
public sealed class VersionLoaded : LoggedGlobalEvent;
