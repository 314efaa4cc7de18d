namespace Quarn.Engine;

/// <summary>Writes a bundle; the file appears, complete, with <see cref="Dispose"/>.</summary>
public sealed class AssetBundleWriter : IDisposable
{
    public AssetBundleWriter(string path) => throw new NotImplementedException();

    public void Add(string name, byte[] content) => throw new NotImplementedException();

    public void AddTemplate(string name, SceneObject root) => throw new NotImplementedException();

    public void AddScene(string path, IReadOnlyList<SceneObject> roots) => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
