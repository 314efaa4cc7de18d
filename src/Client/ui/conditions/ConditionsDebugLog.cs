namespace ConditionsModule;

/// <summary>A service to hold debug commands for conditions. It has none at present.</summary>
public sealed class ConditionsDebugLog : SharedObject;
