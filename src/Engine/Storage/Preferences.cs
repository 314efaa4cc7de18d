namespace Quarn.Engine;

/// <summary>Small values of this device. Reading one as another type gives the default.</summary>
public static class Preferences
{
    public static int GetInt(string key, int missing = 0) => throw new NotImplementedException();

    public static float GetFloat(string key, float missing = 0) => throw new NotImplementedException();

    public static string GetString(string key, string missing = "") => throw new NotImplementedException();

    public static void SetInt(string key, int value) => throw new NotImplementedException();

    public static void SetFloat(string key, float value) => throw new NotImplementedException();

    public static void SetString(string key, string value) => throw new NotImplementedException();

    public static bool HasKey(string key) => throw new NotImplementedException();

    public static void DeleteKey(string key) => throw new NotImplementedException();

    /// <summary>The values are on disk when it returns.</summary>
    public static void Save() => throw new NotImplementedException();
}
