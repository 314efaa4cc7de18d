namespace Pordex.Share;

/// <summary>A stack that keeps its slots until it is cleared.</summary>
public sealed class LIFO<T>
{
    private readonly List<T> queue = [];
    private int count;

    public int Count => count;

    public void Push(T value)
    {
        if (count < queue.Count)
            queue[count] = value;
        else
            queue.Add(value);

        count++;
    }

    public T Pop()
    {
        if (count == 0)
            throw new IndexOutOfRangeException("The stack is empty.");

        return queue[--count];
    }

    public void Clear()
    {
        queue.Clear();
        count = 0;
    }
}
