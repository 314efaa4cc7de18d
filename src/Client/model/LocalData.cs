[Placeholder("local data")]
public static class LocalData
{
    /// <summary>Ends when the values of this device can be read.</summary>
    public static Task Initialize() => Task.CompletedTask;
}
