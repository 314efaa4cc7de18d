namespace ObrelEngine.Utils;

public static class EnumerableExtensions
{
    /// <summary>One item as a sequence.</summary>
    public static IEnumerable<T> Yield<T>(this T item)
    {
        yield return item;
    }
}
