namespace Quarn.Engine;

/// <summary>The non-generic base of component lists, and the registry of all shared lists.</summary>
internal abstract class ComponentList
{
    private static readonly List<ComponentList> Registered = [];

    /// <summary>Rises when a list joins the register.</summary>
    public static int Version { get; private set; }

    protected abstract Type ElementType { get; }

    public static ComponentList[] Fitting(Type componentType) =>
        Registered.Where(list => list.ElementType.IsAssignableFrom(componentType)).ToArray();

    public abstract void Add(Component component);

    public abstract void Remove(Component component);

    protected static void Register(ComponentList list)
    {
        Registered.Add(list);
        Version++;
        Scenes.ForEachComponent(static (component, target) =>
        {
            if (component.IsRunning && target.ElementType.IsInstanceOfType(component))
                target.Add(component);
        }, list);
    }
}

/// <summary>
/// Components in the order of their creation. It may change during an enumeration: added ones appear in the next, removed ones are skipped.
/// <see cref="Running"/> holds all enabled components of the type on active objects, subclasses included.
/// </summary>
internal sealed class ComponentList<T> : ComponentList where T : class
{
    private static ComponentList<T>? running;

    private readonly List<T> newcomers = [];
    private T?[] items = new T?[8];
    private int[] ages = new int[8];
    private int end;
    private int gaps;
    private int walkers;

    /// <summary>The shared list of running components. The engine keeps it up to date from the first use on; it lives as long as the process.</summary>
    public static ComponentList<T> Running
    {
        get
        {
            if (running == null)
                Register(running = new ComponentList<T>());
            return running;
        }
    }

    public int Count => end - gaps + newcomers.Count;

    protected override Type ElementType => typeof(T);

    public override void Add(Component component)
    {
        T item = (T)(object)component;
        int age = component.InstanceId;

        // Walks close the gaps, but a list may never be walked: that of renderers while nothing is drawn.
        if (end == items.Length && gaps > end / 2 && walkers == 0)
            CloseGaps();
        int place = Array.BinarySearch(ages, 0, end, age);
        if (place >= 0)
        {
            // It left and comes back before its gap was closed.
            if (items[place] == null)
                gaps--;
            items[place] = item;
        }
        else if (walkers > 0)
        {
            if (!newcomers.Contains(item))
                newcomers.Add(item);
        }
        else
        {
            Insert(~place, item, age);
        }
    }

    public override void Remove(Component component)
    {
        int place = Array.BinarySearch(ages, 0, end, component.InstanceId);
        if (place < 0)
        {
            newcomers.Remove((T)(object)component);
        }
        else if (items[place] != null)
        {
            items[place] = null;
            gaps++;
            ForgetGapsIfEmpty();
        }
    }

    public Walk GetEnumerator()
    {
        if (walkers == 0 && gaps > 0)
            CloseGaps();
        walkers++;
        return new Walk(this);
    }

    private void EndWalk()
    {
        walkers--;
        ForgetGapsIfEmpty();
        if (walkers > 0 || newcomers.Count == 0)
            return;
        foreach (T item in newcomers)
            Add((Component)(object)item);
        newcomers.Clear();
    }

    private void ForgetGapsIfEmpty()
    {
        if (gaps == end && walkers == 0)
            end = gaps = 0;
    }

    private void Insert(int place, T item, int age)
    {
        if (end == items.Length)
        {
            Array.Resize(ref items, end * 2);
            Array.Resize(ref ages, end * 2);
        }

        Array.Copy(items, place, items, place + 1, end - place);
        Array.Copy(ages, place, ages, place + 1, end - place);
        items[place] = item;
        ages[place] = age;
        end++;
    }

    private void CloseGaps()
    {
        int kept = 0;
        for (int i = 0; i < end; i++)
        {
            if (items[i] == null)
                continue;
            items[kept] = items[i];
            ages[kept++] = ages[i];
        }

        Array.Clear(items, kept, end - kept);
        end = kept;
        gaps = 0;
    }

    public struct Walk(ComponentList<T> list) : IDisposable
    {
        private readonly int end = list.end;
        private int next;

        public T Current { get; private set; } = null!;

        public bool MoveNext()
        {
            while (next < end)
            {
                if (list.items[next++] is not { } item)
                    continue;
                Current = item;
                return true;
            }

            return false;
        }

        public readonly void Dispose() => list.EndWalk();
    }
}
