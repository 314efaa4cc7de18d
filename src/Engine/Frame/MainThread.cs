namespace Quarn.Engine;

public static class MainThread
{
    public static bool IsCurrent => throw new NotImplementedException();

    /// <summary>Runs the action in a later Delivery stage.</summary>
    public static void Post(Action action) => throw new NotImplementedException();
}
