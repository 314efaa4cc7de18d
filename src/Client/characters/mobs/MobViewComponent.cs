using ObrelEngine.Utils;

namespace MobGraphics;

/// <summary>Base of the components that each handle one aspect of a mob's view. Assets are offered to them in ascending sort order.</summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class MobViewComponent(int sort) : IComponent<MobView>, IComparable<MobViewComponent>
{
    public readonly int sort = sort;

    protected MobViewModel model_ = null!;
    protected MobView master_ = null!;
    protected Context context_ = null!;

    public virtual void Init(MobView master)
    {
        model_ = master.model;
        master_ = master;
        context_ = master.context;
        OnInit();
    }

    public virtual void OnRelease()
    {
    }

    public virtual void Dispose()
    {
    }

    public virtual int CompareTo(MobViewComponent? other) => other is null ? 1 : sort.CompareTo(other.sort);

    /// <summary>Called when the view is new, or has destroyed all its instances.</summary>
    public virtual void OnReload()
    {
    }

    /// <returns>True when it has taken the asset.</returns>
    public abstract bool Combine(MobAsset asset);

    protected virtual void OnInit()
    {
    }
}
