/// <summary>A toggle (on, off or unset) stored in this device's preferences.</summary>
public sealed class PlayerPrefsToggle
{
    public readonly string key;

    public PlayerPrefsToggle(string key)
    {
        this.key = key;
        nullableValue = ToNullableValue(Preferences.GetInt(key));
    }

    public bool? nullableValue { get; private set; }

    public static bool? ToNullableValue(int i) => NullableBoolInt.Convert(i);

    public void Set(bool? newValue)
    {
        nullableValue = newValue;
        if (newValue is { } value)
            Preferences.SetInt(key, value ? NullableBoolInt.True : NullableBoolInt.False);
        else
            Preferences.DeleteKey(key);
    }
}
