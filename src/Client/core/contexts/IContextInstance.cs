using ObrelEngine.Utils;

/// <summary>An object that is initialised with its context. Services are initialised right after they are registered.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IContextInstance
{
    void Init(Context context);
}
