namespace Quarn.Engine;

/// <summary>Base of configuration assets, whose stored fields come from a JSON file.</summary>
public abstract class DataAsset : EngineObject;
