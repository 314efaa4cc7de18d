using System.Text;

namespace Quarn.Engine;

/// <summary>Form fields in their order; a name may stand twice.</summary>
public sealed class WebForm
{
    private readonly List<Field> fields = [];

    public void Add(string name, string value) => fields.Add(new Field(name, Encoding.UTF8.GetBytes(value), FileName: null));

    public void Add(string name, int value) => Add(name, value.ToString(System.Globalization.CultureInfo.InvariantCulture));

    public void AddFile(string name, byte[] content, string fileName) => fields.Add(new Field(name, content, fileName));

    /// <summary>Encodes the form: URL-encoded, or as multipart once there is a file.</summary>
    internal (byte[] Body, string ContentType) Encode()
    {
        if (!fields.Exists(field => field.FileName != null))
        {
            string text = string.Join('&', fields.Select(field => $"{UrlEncode(field.Name)}={UrlEncode(Encoding.UTF8.GetString(field.Content))}"));
            return (Encoding.ASCII.GetBytes(text), "application/x-www-form-urlencoded");
        }

        string boundary = "quarn-" + Guid.NewGuid().ToString("N");
        using var body = new MemoryStream();
        foreach (var field in fields)
        {
            string file = field.FileName == null ? "" : $"; filename=\"{Quotable(field.FileName)}\"\r\nContent-Type: application/octet-stream";
            body.Write(Encoding.UTF8.GetBytes($"--{boundary}\r\nContent-Disposition: form-data; name=\"{Quotable(field.Name)}\"{file}\r\n\r\n"));
            body.Write(field.Content);
            body.Write("\r\n"u8);
        }
        body.Write(Encoding.ASCII.GetBytes($"--{boundary}--\r\n"));
        return (body.ToArray(), $"multipart/form-data; boundary={boundary}");
    }

    private static string UrlEncode(string text) => Uri.EscapeDataString(text).Replace("%20", "+");

    // A quote or line break would end the part's header, and what follows would count as more headers.
    private static string Quotable(string name) => name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A");

    private readonly record struct Field(string Name, byte[] Content, string? FileName);
}
