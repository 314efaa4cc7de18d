namespace Quarn.Engine;

public static class Device
{
    /// <summary>A random id, kept in the preferences.</summary>
    public static string UniqueId => throw new NotImplementedException();

    public static string Model => throw new NotImplementedException();

    public static string OperatingSystem => throw new NotImplementedException();
}
