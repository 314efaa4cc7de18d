/// <summary>The row counts of all tables, as a hint for their initial capacity.</summary>
[Serializable]
public sealed class ContentMapLengthsData
{
    public List<Table> lengths = [];

    [Serializable]
    public sealed class Table
    {
        public string name = "";
        public int length;
    }
}

public static class ContentMapLengthUtility
{
    private static readonly Dictionary<string, int>? lengths_ = null;

    public static void Init() { }

    /// <summary>
    /// A result of 0 means that there is no hint, either because the developer switch is on or
    /// because no length is known for the key.
    /// </summary>
    public static int GetLength(string key)
    {
        if (ContentMapDeveloperSettings.zeroContentMapInitialCapacity || lengths_ == null || !lengths_.TryGetValue(key, out int length))
            return 0;
        // For example, 2037 stays 2037, while 2038 becomes 2048.
        return length >= 2038 ? length + 10 : length;
    }
}
