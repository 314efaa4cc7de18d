using ObrelEngine.Utils;

namespace Purchasing;

/// <summary>Credits what the store delivers. One of each class is made when the store starts, before content and save are loaded.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IPurchaseProcessListener : IDisposable
{
    void Init(IStoreMediator storeMediator, Context context);
}
