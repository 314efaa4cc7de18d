/// <summary>The tables of the deploy are read and patched. Their links cannot be resolved yet.</summary>
public sealed class DeployDeserialized : LoggedGlobalEvent;

/// <summary>The tables of the deploy are loaded and bound.</summary>
public sealed class DeployLoaded : LoggedGlobalEvent;
