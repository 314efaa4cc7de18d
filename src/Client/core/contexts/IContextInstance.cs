using ObrelEngine.Utils;

/// <summary>Wants to know its context. Services are initialised right after they were registered.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IContextInstance
{
    void Init(Context context);
}
