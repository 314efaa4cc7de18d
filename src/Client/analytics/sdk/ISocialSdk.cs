namespace Statistics;

/// <summary>The interface to a social network's SDK.</summary>
public interface ISocialSdk
{
    bool IsInitialized { get; }

    /// <param name="completed">Called on the main thread, also after a failure.</param>
    /// <param name="hideGame">Called when the SDK covers the game with a screen of its own, and when it uncovers it.</param>
    void Initialize(Action completed, Action<bool> hideGame);

    void ActivateApp();

    void LogAppEvent(string name, Dictionary<string, object> parameters);

    void LogPurchase(decimal amount, string currency, Dictionary<string, object> parameters);
}
