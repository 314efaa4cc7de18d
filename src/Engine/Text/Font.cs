namespace Quarn.Engine;

/// <summary>One file, and so one weight.</summary>
[Placeholder("text")]
public sealed class Font : EngineObject;
