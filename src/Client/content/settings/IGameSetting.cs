using ObrelEngine.Utils;

namespace GameSettingsCommon;

/// <summary>One of the player's options. Each class is made once, by the <see cref="GameSettingsManager"/>.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IGameSetting : IDisposable
{
    string Id { get; }

    /// <summary>One of <see cref="GameSettingsTypes"/>.</summary>
    int Type { get; }

    /// <summary>The option's row in the table, or null.</summary>
    GameSettingsEntry? Entry { get; }

    void Init(Context context);
}

public interface IGameSetting<T> : IGameSetting
{
    event Action<T>? ChangedEvent;

    T Value { get; set; }
}
