using ObrelEngine.Utils;

namespace ObrelEngine;

/// <summary>The base of classes that stand for a whole table.</summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class ContentMapBase;
