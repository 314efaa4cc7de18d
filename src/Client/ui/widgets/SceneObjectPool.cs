namespace UIModule;

public interface IPool<T>
{
    T GetObject();

    void ReturnObject(T instance);
}

/// <summary>An object pool of copies of one template, which grows when all are in use. The copies are destroyed with their parent.</summary>
/// <param name="capacity">How many copies <see cref="CreateObjects"/> makes in advance.</param>
/// <param name="initializer">Runs once for each new copy.</param>
public sealed class SceneObjectPool<T>(int capacity, T template, Transform? parent, Action<T>? initializer = null) : IPool<T>
    where T : Component
{
    private readonly List<T> list_ = new(capacity);
    private readonly HashSet<int> busy_ = [];

    public void CreateObjects()
    {
        while (list_.Count < capacity)
            CreateObject();
    }

    public void CreateObject()
    {
        var copy = EngineObject.Instantiate(template, parent);
        initializer?.Invoke(copy);
        copy.SceneObject.SetActive(false);
        list_.Add(copy);
    }

    public T GetObject()
    {
        var copy = FindFree();
        if (copy is null)
        {
            CreateObject();
            copy = list_[^1];
        }

        busy_.Add(copy.InstanceId);
        copy.SceneObject.SetActive(true);
        return copy;
    }

    public void ReturnObject(T instance)
    {
        busy_.Remove(instance.InstanceId);
        instance.OrNone()?.SceneObject.SetActive(false);
    }

    public void FreeObjects() => list_.ForEach(ReturnObject);

    private T? FindFree()
    {
        for (var i = 0; i < list_.Count; i++)
        {
            var copy = list_[i];
            if (!copy.Exists())
            {
                busy_.Remove(copy.InstanceId);
                list_.RemoveAt(i--);
            }
            else if (!busy_.Contains(copy.InstanceId))
            {
                return copy;
            }
        }

        return null;
    }
}
