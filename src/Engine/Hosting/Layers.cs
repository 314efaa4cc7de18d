namespace Quarn.Engine;

public static class Layers
{
    /// <summary>-1 for an unknown name.</summary>
    public static int Number(string name) => throw new NotImplementedException();

    public static string Name(int number) => throw new NotImplementedException();

    public static int Mask(params string[] names) => throw new NotImplementedException();
}
