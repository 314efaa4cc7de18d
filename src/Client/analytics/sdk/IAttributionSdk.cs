namespace Statistics;

/// <summary>The interface to an install attribution service, which tells which advertising has brought a player.</summary>
public interface IAttributionSdk
{
    void EnableDebugMode();

    void SetCustomerUserId(string id);

    /// <param name="appId">The game's id in the store; null on Android.</param>
    void Initialize(string developerKey, string? appId);

    void Start();

    void SendEvent(string name, Dictionary<string, string> parameters);
}
