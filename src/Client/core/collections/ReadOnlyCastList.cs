using System.Collections;

namespace ObrelEngine;

/// <summary>
/// A live view of a list cast to another element type. Elements of other types read as null. The default value has no source and must not
/// be read.
/// </summary>
public readonly struct ReadOnlyCastList<IT, T>(IReadOnlyList<T> source) : IReadOnlyList<IT> where IT : class
{
    private readonly IReadOnlyList<T> source_ = source;

    public int Count => source_.Count;

    public IT this[int index] => (source_[index] as IT)!;

    public IEnumerator<IT> GetEnumerator()
    {
        foreach (var element in source_)
            yield return (element as IT)!;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
