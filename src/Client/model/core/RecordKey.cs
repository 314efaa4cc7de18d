using System.Globalization;

namespace SharedModel;

public static class RecordKey
{
    /// <summary>The key of the record that belongs to a row's id. The same on every device.</summary>
    public static string Of(int id) => id.ToString(CultureInfo.InvariantCulture);
}
