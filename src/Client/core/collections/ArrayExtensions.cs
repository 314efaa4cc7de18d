using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Utils;

public static class ArrayExtensions
{
    /// <summary>The first element, or the type's default when there is none.</summary>
    public static T? First<T>(this T[]? array) => array is { Length: > 0 } ? array[0] : default;

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this ICollection<T>? array) => array is null || array.Count == 0;

    public static bool HasElements([NotNullWhen(true)] this Array? array) => array is { Length: > 0 };

    /// <param name="loop">Wrap an index beyond the end.</param>
    public static bool TryGet<T>(
        [NotNullWhen(true)] this IList<T>? array, int index, [MaybeNullWhen(false)] out T value, bool loop = false)
    {
        value = default;
        if (array is null || array.Count == 0)
            return false;
        if (loop)
            index %= array.Count;
        if (index < 0 || index >= array.Count)
            return false;
        value = array[index];
        return true;
    }

    /// <summary>The next or previous index, clamped to the array.</summary>
    public static int GetNeigbourIndex<T>(this T[] array, int index, bool next) =>
        next ? Math.Min(index + 1, array.Length - 1) : Math.Max(index - 1, 0);

    public static T GetNext<T>(this T[] array, ref int index) => array[index = array.GetNeigbourIndex(index, true)];

    public static T GetPrevious<T>(this T[] array, ref int index) => array[index = array.GetNeigbourIndex(index, false)];

    public static T GetRandomValue<T>(this T[] array) => array[RandomSource.Global.Next(array.Length)];

    /// <summary>The element closest to the target, the earlier one of two equally close; 0 for an empty array.</summary>
    public static int FindNearest(this int[] array, int target)
    {
        var nearest = 0;
        var difference = long.MaxValue;
        foreach (var element in array)
        {
            var candidate = Math.Abs((long)element - target);
            if (candidate < difference)
                (nearest, difference) = (element, candidate);
        }

        return nearest;
    }

    /// <inheritdoc cref="FindNearest(int[],int)"/>
    public static float FindNearest(this float[] array, float target)
    {
        var nearest = 0f;
        var difference = float.MaxValue;
        foreach (var element in array)
        {
            var candidate = Math.Abs(element - target);
            if (candidate < difference)
                (nearest, difference) = (element, candidate);
        }

        return nearest;
    }
}
