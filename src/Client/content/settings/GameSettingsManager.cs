using ObrelEngine.Utils;

namespace GameSettingsCommon;

/// <summary>The player's options by their ids. Restores each from the device when it starts.</summary>
public sealed class GameSettingsManager : ContextInstance
{
    private readonly Dictionary<string, IGameSetting> settings_ = [];

    public IGameSetting? GetSetting(string id) => settings_.GetValueOrDefault(id);

    public T? GetSetting<T>(string id) where T : class, IGameSetting => GetSetting(id) as T;

    /// <summary>The option's value, or the default when the id names no option of this type.</summary>
    public T GetValue<T>(string id, T defaultValue) => GetSetting(id) is IGameSetting<T> setting ? setting.Value : defaultValue;

    /// <summary>Sets the option's value. Does nothing when the id names no option of this type.</summary>
    public void SetValue<T>(string id, T value)
    {
        if (GetSetting(id) is IGameSetting<T> setting)
            setting.Value = value;
    }

    protected override void OnInit()
    {
        foreach (var setting in AssemblyScannerUtils.CreateInstances<IGameSetting>(context.assemblyScanner))
        {
            setting.Init(context);
            settings_[setting.Id] = setting;
        }
    }

    protected override void OnDispose()
    {
        foreach (var setting in settings_.Values)
            setting.Dispose();
    }
}
