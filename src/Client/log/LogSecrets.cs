/// <summary>What a log line or a report shows in place of a secret. Logs and reports are uploaded.</summary>
public static class LogSecrets
{
    public const string Mask = "***";

    private const int ShownLength = 4;

    /// <summary>
    /// The last four characters of a secret id, which are enough to tell which lines belong together. An id so short that
    /// they would give most of it away is masked whole; a missing one stays empty.
    /// </summary>
    public static string LastFour(string? id) =>
        string.IsNullOrEmpty(id) ? ""
        : id.Length < 2 * ShownLength ? Mask
        : Mask + id[^ShownLength..];
}
