namespace MobGraphics;

public static class ObservableListExtensions
{
    /// <summary>A stable sort in place that raises no events.</summary>
    public static void Sort<T>(this ObservableList<T> list) where T : IComparable<T> => list.Storage.StableSort(static (a, b) => a.CompareTo(b));
}
