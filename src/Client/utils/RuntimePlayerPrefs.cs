/// <summary>Keeps the values of developer tools among the preferences of this device.</summary>
public sealed class RuntimePlayerPrefs : IPrefs
{
    public bool GetBool(string key) => GetInt(key) == 1;

    public float GetFloat(string key) => Preferences.GetFloat(key);

    public int GetInt(string key) => Preferences.GetInt(key);

    public string GetString(string key) => Preferences.GetString(key);

    public void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public void SetFloat(string key, float value) => Preferences.SetFloat(key, value);

    public void SetInt(string key, int value) => Preferences.SetInt(key, value);

    public void SetString(string key, string? value)
    {
        if (value is null)
            DeleteKey(key);
        else
            Preferences.SetString(key, value);
    }

    public bool HasKey(string key) => Preferences.HasKey(key);

    public void DeleteKey(string key) => Preferences.DeleteKey(key);

    public void Load(string? path)
    {
    }
}
