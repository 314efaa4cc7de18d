namespace Quarn.Engine;

/// <summary>Form fields in their order; a name may stand twice.</summary>
public sealed class WebForm
{
    public void Add(string name, string value) => throw new NotImplementedException();

    public void Add(string name, int value) => throw new NotImplementedException();

    public void AddFile(string name, byte[] content, string fileName) => throw new NotImplementedException();
}
