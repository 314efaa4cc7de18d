using ObrelEngine;

namespace GameSettingsCommon;

/// <summary>An option that drives some service. A change is applied, announced and stored on the device at once.</summary>
public abstract class GameSettingBase<T> : IGameSetting<T>
{
    public const string LOCAL_DATA_PREFIX = "gs_";

    /// <summary>Absent until <see cref="Init"/>.</summary>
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

    /// <summary>Read from the driven service, so it shows changes that went past this option, too.</summary>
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
            LocalData.SetValue(LocalDataKey, value);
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
        Apply(value_);
    }

    public virtual void Dispose()
    {
    }

    /// <summary>The place to fetch the driven service.</summary>
    protected virtual void OnInit()
    {
    }

    protected abstract T GetValue();

    protected abstract void Apply(T value);
}
