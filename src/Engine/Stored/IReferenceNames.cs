namespace Quarn.Engine;

/// <summary>How a file that is being written names objects and assets.</summary>
internal interface IReferenceNames
{
    string NameOf(EngineObject target);
}

/// <summary>Finds the asset that a file names; a template for <see cref="SceneObject"/>. Null if there is no such asset.</summary>
internal delegate EngineObject? AssetFinder(string name, Type type);
