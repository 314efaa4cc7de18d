using System.Globalization;

namespace SharedModel;

public static class RecordKey
{
    /// <summary>Returns the record key for a table row's id. It is culture-invariant, so the same on every device.</summary>
    public static string Of(int id) => id.ToString(CultureInfo.InvariantCulture);
}
