/// <summary>The tables of the deploy are read and patched. Their links lead nowhere yet.</summary>
public sealed class DeployDeserialized : LoggedGlobalEvent;

/// <summary>The tables of the deploy are loaded and bound.</summary>
public sealed class DeployLoaded : LoggedGlobalEvent;
