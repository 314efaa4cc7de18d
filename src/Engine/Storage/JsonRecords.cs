namespace Quarn.Engine;

/// <summary>Plain records as JSON: public fields by exact name, no type names, no guessed dates. Malformed text throws.</summary>
public static class JsonRecords
{
    public static T Read<T>(string json) => throw new NotImplementedException();

    public static void ReadInto(string json, object target) => throw new NotImplementedException();

    public static string Write(object value, bool indented = false) => throw new NotImplementedException();
}
