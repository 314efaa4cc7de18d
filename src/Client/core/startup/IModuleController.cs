using ObrelEngine.Utils;

/// <summary>An extension point of the type table for the controllers of optional modules. The game has no such module.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IModuleController;
