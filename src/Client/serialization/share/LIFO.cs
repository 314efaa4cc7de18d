namespace Pordex.Share;

/// <summary>A stack that keeps its slots until it is cleared.</summary>
public sealed class LIFO<T>
{
    private readonly List<T> queue = [];
    private int count;

    public int Count => count;

    /// <summary>The items from the first pushed to the last.</summary>
    public T this[int index] => index < count ? queue[index] : throw Empty();

    public void Push(T value)
    {
        if (count < queue.Count)
            queue[count] = value;
        else
            queue.Add(value);

        count++;
    }

    public T Peek() => count > 0 ? queue[count - 1] : throw Empty();

    public T Pop() => count > 0 ? queue[--count] : throw Empty();

    public void Clear()
    {
        queue.Clear();
        count = 0;
    }

    private static IndexOutOfRangeException Empty() => new("The stack is empty.");
}
