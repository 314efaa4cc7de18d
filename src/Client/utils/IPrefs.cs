/// <summary>A key-value store for the preferences of developer tools.</summary>
public interface IPrefs
{
    bool GetBool(string key);

    float GetFloat(string key);

    int GetInt(string key);

    string? GetString(string key);

    void SetBool(string key, bool value);

    void SetFloat(string key, float value);

    void SetInt(string key, int value);

    void SetString(string key, string? value);

    bool HasKey(string key);

    void DeleteKey(string key);

    /// <param name="path">The folder; the usual one when empty.</param>
    void Load(string? path);
}
