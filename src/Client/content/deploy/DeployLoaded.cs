/// <summary>The tables of the deploy are loaded and bound.</summary>
public sealed class DeployLoaded : LoggedGlobalEvent;
