using System.Collections;
using System.Text;
using Zeltrove;

namespace ObrelEngine.Utils;

public static class ArrayUtils
{
    private static readonly ThreadLocal<AutoObjectPool<List<string>>> cachePool_ = new(static () => new());

    public static T[] AddTo<T>(T[]? array, T obj) => array is null ? [obj] : [.. array, obj];

    /// <summary>Concatenates two arrays. When one is null or empty, the result may be the other itself, not a copy.</summary>
    public static T[]? AddTo<T>(T[]? array1, T[]? array2)
    {
        if (array1 is null)
            return array2 ?? [];
        if (array2 is null)
            return array1.Length > 0 ? array1 : null;
        if (array1.Length == 0)
            return array2;
        return array2.Length == 0 ? array1 : [.. array1, .. array2];
    }

    public static int IndexOf<T>(T[] array, T item) => Array.IndexOf(array, item);

    public static void RemoveWhere<T>(ICollection<T> collection, Predicate<T> compare)
    {
        foreach (var item in collection.Where(item => compare(item)).ToList())
            collection.Remove(item);
    }

    public static TChild[] ConvertDown<TChild, TParent>(TParent[]? source) where TParent : TChild =>
        source is null ? [] : [.. source];

    /// <exception cref="InvalidCastException">An element is of another type.</exception>
    public static TParent[] ConvertUp<TChild, TParent>(TChild[]? source) where TParent : TChild =>
        source is null ? [] : Array.ConvertAll(source, static element => (TParent)element!);

    public static IEnumerable<T> Enumerate<T>(T arr1, T arr2, T arr3)
    {
        yield return arr1;
        yield return arr2;
        yield return arr3;
    }

    /// <summary>Flattens the arrays into one sequence, skipping null arrays.</summary>
    public static IEnumerable<T> EnumerateArray<T>(IEnumerable<T[]?>? arr)
    {
        foreach (var array in arr ?? [])
            foreach (var element in array ?? [])
                yield return element;
    }

    public static IEnumerable<T> EnumerateArrays<T>(T[]? arr1, T[]? arr2, T[]? arr3) =>
        EnumerateArray(Enumerate(arr1, arr2, arr3));

    public static T1[] DictionaryKeysToArray<T1, T2>(IDictionary<T1, T2> dictionary) where T1 : notnull => [.. dictionary.Keys];

    public static T2[] DictionaryValuesToArray<T1, T2>(IDictionary<T1, T2> dictionary) where T1 : notnull =>
        [.. dictionary.Values];

    public static void DictionaryToArrays<T1, T2>(IDictionary<T1, T2> dictionary, out T1[] names, out T2[] values)
        where T1 : notnull
    {
        names = DictionaryKeysToArray(dictionary);
        values = DictionaryValuesToArray(dictionary);
    }

    /// <summary>One string for each element; "null" for a null element and for a null list.</summary>
    public static string[] ArrayToStrings(IEnumerable? list)
    {
        if (list is null)
            return ["null"];

        // An element's own text may be made of a list, too, hence a pool and not one list.
        var pool = cachePool_.Value!;
        var texts = pool.Get();
        try
        {
            foreach (var element in list)
                texts.Add(TextOf(element));
            return [.. texts];
        }
        finally
        {
            texts.Clear();
            pool.Release(texts);
        }
    }

    public static string ArrayToString(IEnumerable? list, string? splitSymbol) =>
        string.Join(splitSymbol, ArrayToStrings(list));

    public static string ListToString(IEnumerable? list, string? splitSymbol) => ArrayToString(list, splitSymbol);

    /// <param name="toString">Makes an element's text; used with <paramref name="skipLastSymbol"/> only.</param>
    public static string ArrayToString<T, TValue>(
        T? list, bool skipLastSymbol, string? splitSymbol, Func<TValue, string>? toString = null)
        where T : ICollection, IEnumerable<TValue>
    {
        if (list is null || !skipLastSymbol || toString is null)
            return ArrayToString(list, splitSymbol);
        return string.Join(splitSymbol, ((IEnumerable<TValue>)list).Select(element => element is null ? "null" : toString(element)));
    }

    public static string[] DictionaryToStrings<T1, T2>(IDictionary<T1, T2>? dictionary, string? symbol) where T1 : notnull =>
        dictionary is null ? ["null"] : [.. dictionary.Select(entry => TextOf(entry.Key) + symbol + TextOf(entry.Value))];

    public static string DictionaryToString<T1, T2>(
        IDictionary<T1, T2>? dictionary, string? valueSymbol, string? enumerationSymbol) where T1 : notnull =>
        string.Join(enumerationSymbol, DictionaryToStrings(dictionary, valueSymbol));

    /// <summary>The entries as a URL query string, with keys and values escaped.</summary>
    public static string DictionaryToURLVariables<T1, T2>(IDictionary<T1, T2>? dictionary) where T1 : notnull =>
        dictionary is null
            ? "null"
            : string.Join(
                '&',
                dictionary.Select(entry =>
                    Uri.EscapeDataString(TextOf(entry.Key)) + "=" + Uri.EscapeDataString(TextOf(entry.Value))));

    /// <summary>Bytes as "0x01,0x02,", with a blank after every fourth.</summary>
    public static string BytesToHex(byte[]? array)
    {
        if (array is null || array.Length == 0)
            return "empty bytes";
        var text = new StringBuilder(array.Length * 6);
        for (var i = 0; i < array.Length; i++)
            text.Append("0x").Append(array[i].ToString("x2")).Append((i + 1) % 4 == 0 ? ", " : ",");
        return text.ToString();
    }

    public static string BytesToString(byte[]? list) =>
        list is null ? "null" : string.Concat(list.Select(value => $"({value})"));

    private static string TextOf(object? value) => value is null ? "null" : value.ToString() ?? "";
}
