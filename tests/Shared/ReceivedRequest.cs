/*
 * Holds a received request with its body as raw bytes, and takes forms apart for tests to inspect.
 * Form chooses the decoding by Content-Type; both ways yield FormField records, whose FileName is
 * null unless the part named a file.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Quarn.Testing;

public sealed record FormField(string Name, byte[] Content, string? FileName)
{
    public string Text => Encoding.UTF8.GetString(Content);
}

/// <param name="Path">With its query.</param>
public sealed record ReceivedRequest(string Method, string Path, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    public string Text => Encoding.UTF8.GetString(Body);

    /// <summary>The fields of a form in their order, however it was encoded.</summary>
    public List<FormField> Form()
    {
        string type = Headers.GetValueOrDefault("Content-Type", "");
        // Any other type, or none, is read as URL-encoded, where each field needs a "=".
        if (!type.StartsWith("multipart/form-data; boundary="))
            return Text.Split('&', StringSplitOptions.RemoveEmptyEntries).Select(field => field.Split('='))
                .Select(field => new FormField(Decode(field[0]), Encoding.UTF8.GetBytes(Decode(field[1])), null)).ToList();

        // One character for each byte, so that files survive the cutting.
        string body = "\r\n" + Encoding.Latin1.GetString(Body);
        // The line break put in front lets the first boundary match like the others. The first
        // piece is then what precedes it and the last is the closing "--", so both are dropped
        // below.
        string[] parts = body.Split("\r\n--" + type.Split("boundary=")[1].Trim('"'));
        return parts[1..^1].Select(part =>
        {
            int end = part.IndexOf("\r\n\r\n", StringComparison.Ordinal);
            string head = Encoding.UTF8.GetString(Encoding.Latin1.GetBytes(part[..end]));
            var file = Regex.Match(head, "; filename=\"([^\"]*)\"");
            return new FormField(Regex.Match(head, "; name=\"([^\"]*)\"").Groups[1].Value,
                Encoding.Latin1.GetBytes(part[(end + 4)..]), file.Success ? file.Groups[1].Value : null);
        }).ToList();
    }

    /// <summary>
    /// Plus signs go first, so that an escaped one survives: "a+b%2Bc" becomes "a b+c".
    /// </summary>
    private static string Decode(string text) => Uri.UnescapeDataString(text.Replace('+', ' '));
}
