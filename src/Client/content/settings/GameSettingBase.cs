using ObrelEngine;

namespace GameSettingsCommon;

/// <summary>An option that drives some service. A change is applied, announced and stored on the device at once.</summary>
public abstract class GameSettingBase<T> : IGameSetting<T>
{
    public const string LOCAL_DATA_PREFIX = "gs_";

    /// <summary>Null until <see cref="Init"/>.</summary>
    protected Context context_ = null!;

    private T value_ = default!;
    private GameSettingsEntry? entry_;

    public event Action<T>? ChangedEvent;

    public abstract string Id { get; }

    public abstract T DefaultValue { get; }

    public string LocalDataKey => LOCAL_DATA_PREFIX + Id;

    public int Type => Entry?.GameSettingsType.Entry?.Id ?? GameSettingsTypes.None;

    public GameSettingsEntry? Entry =>
        entry_ ??= context_.content?.GetMap<GameSettingsEntry>().Values.FirstOrDefault(row => row.TechTitle == Id);

    /// <summary>The current value. It is read from the driven service, so it also shows changes that bypassed this option.</summary>
    public T Value
    {
        get => value_ = GetValue();
        set
        {
            if (EqualityComparer<T>.Default.Equals(value, value_))
                return;
            value_ = value;
            Apply(value);
            ChangedEvent.SafeInvoke(value);
            Store(value);
            OnChanged(value);
        }
    }

    /// <summary>Applies the stored value, else the default. Nothing is announced or stored.</summary>
    public void Init(Context context)
    {
        context_ = context;
        if (Entry is null)
        {
            Log.Warning("Failed to init setting {0}", Id);
            return;
        }

        OnInit();
        value_ = LocalData.GetValueSafe(LocalDataKey, DefaultValue);
        Restore(value_);
    }

    /// <summary>Announces a change that bypassed this option, made by another one that drives the same service.</summary>
    public void AnnounceIfChanged()
    {
        var known = value_;
        if (!EqualityComparer<T>.Default.Equals(Value, known))
            ChangedEvent.SafeInvoke(value_);
    }

    /// <summary>Stores a value for the next start, without applying it now.</summary>
    public void Store(T value) => LocalData.SetValue(LocalDataKey, value);

    public virtual void Dispose()
    {
    }

    /// <summary>Override to fetch the driven service.</summary>
    protected virtual void OnInit()
    {
    }

    protected abstract T GetValue();

    protected abstract void Apply(T value);

    /// <summary>Applies the stored value at start-up.</summary>
    protected virtual void Restore(T stored) => Apply(stored);

    /// <summary>Called after a new value has been applied, announced and stored.</summary>
    protected virtual void OnChanged(T value)
    {
    }
}
