namespace ConditionsModule;

/// <summary>The service that developer commands about conditions belong to. It has none at present.</summary>
public sealed class ConditionsDebugLog : SharedObject;
