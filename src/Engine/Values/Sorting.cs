/*
 * Sorts a list in place by merging, with a rented array as scratch space. Sort halves the span
 * down to 16 elements or fewer, which SortByInsertion handles. Both move a later element forward
 * only if it compares as strictly less, and this keeps equal ones in order.
 */
using System.Buffers;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

public static class Sorting
{
    /// <summary>A stable sort: equal elements keep their order, which List.Sort does not promise.</summary>
    public static void StableSort<T>(this List<T> list, Comparison<T> compare)
    {
        // This is the list's own storage, so the comparison must not add or remove elements.
        Span<T> items = CollectionsMarshal.AsSpan(list);
        if (items.Length < 2)
            return;
        T[] rented = ArrayPool<T>.Shared.Rent(items.Length);
        try
        {
            // A rented array may be longer than asked for, hence the cut.
            Sort(items, rented.AsSpan(0, items.Length), compare);
        }
        finally
        {
            // Clearing keeps the pool from holding on to the elements.
            ArrayPool<T>.Shared.Return(rented, clearArray: true);
        }
    }

    private static void Sort<T>(Span<T> items, Span<T> spare, Comparison<T> compare)
    {
        if (items.Length <= 16)
        {
            SortByInsertion(items, compare);
            return;
        }

        int half = items.Length / 2;
        Sort(items[..half], spare[..half], compare);
        Sort(items[half..], spare[half..], compare);
        if (compare(items[half - 1], items[half]) <= 0)
            return;
        // Only the left half needs saving: the write position cannot pass the next unread element
        // on the right.
        items[..half].CopyTo(spare);
        int left = 0, right = half, target = 0;
        while (left < half && right < items.Length)
            items[target++] = compare(items[right], spare[left]) < 0 ? items[right++] : spare[left++];
        // Whatever is left of the right half already stands in its place.
        spare[left..half].CopyTo(items[target..]);
    }

    private static void SortByInsertion<T>(Span<T> items, Comparison<T> compare)
    {
        for (int i = 1; i < items.Length; i++)
        {
            T item = items[i];
            int place = i;
            while (place > 0 && compare(item, items[place - 1]) < 0)
            {
                items[place] = items[place - 1];
                place--;
            }

            items[place] = item;
        }
    }
}
