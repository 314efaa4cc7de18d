using System.Text;

namespace Quarn.Engine;

/// <summary>
/// The files of one identifier. The current text lies under the identifier itself, the one before it under ".previous".
/// A process that is killed while it writes leaves one of the two complete.
/// </summary>
internal sealed class SaveFile(string folder, string identifier)
{
    public const string FreshEnding = ".new";
    private const string PreviousEnding = ".previous";
    private const string AsideEnding = ".aside";
    private const int KeptAside = 3;

    /// <summary>Some editors put it at the start of each text that they save.</summary>
    private const char ByteOrderMark = '\uFEFF';

    // Fails on bytes that are no text, instead of reading them as question marks.
    private static readonly UTF8Encoding StrictText = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    private readonly string current = Path.Combine(folder, identifier);

    private string Previous => current + PreviousEnding;

    /// <summary>Throws for what is no plain file name on every system, or is the name of another identifier's copy.</summary>
    public static void CheckIdentifier(string identifier)
    {
        bool isPlain = identifier.Length is > 0 and <= 200
            && identifier.IndexOfAny(['/', '\\', ':', '*', '?', '"', '<', '>', '|']) < 0
            && !identifier.Any(char.IsControl)
            && identifier[^1] is not ('.' or ' ');
        bool isFree = !identifier.EndsWith(FreshEnding, StringComparison.OrdinalIgnoreCase)
            && !identifier.EndsWith(PreviousEnding, StringComparison.OrdinalIgnoreCase)
            && !identifier.Contains(AsideEnding, StringComparison.OrdinalIgnoreCase);
        if (!isPlain || !isFree)
            throw new ArgumentException($"'{identifier}' cannot name a save. Use a plain file name.", nameof(identifier));
    }

    public bool Exists() => File.Exists(current) || File.Exists(Previous);

    public string? Read()
    {
        if (TryRead(current, out string? text, out string? reason))
            return text;
        if (File.Exists(current))
            EngineConsole.Warn($"The save '{identifier}' cannot be read, and its previous copy answers: {reason ?? "It is empty."}");
        return TryRead(Previous, out text, out _) ? text : null;
    }

    public string? ReadCurrent() => ReadOrThrow(current);

    public string? ReadPrevious() => ReadOrThrow(Previous);

    public void Write(string text)
    {
        string fresh = $"{current}.{Environment.ProcessId}{FreshEnding}";
        Directory.CreateDirectory(folder);
        try
        {
            DiskFile.Create(fresh, Encoding.UTF8.GetBytes(text));
        }
        catch
        {
            DiskFile.TryDelete(fresh);
            throw;
        }

        if (TryRead(current, out _, out _))
            DiskFile.Move(current, Previous);
        else
            SetAside();
        DiskFile.Move(fresh, current);
        DiskFile.FlushFolder(folder);
    }

    public void SetAside() => SetAside(current);

    public void SetPreviousAside() => SetAside(Previous);

    public void Delete()
    {
        // The first save makes the folder.
        if (!Directory.Exists(folder))
            return;

        // The older copy first: if the process ends in between, it must not come back in place of the newer one.
        File.Delete(Previous);
        File.Delete(current);
    }

    private void SetAside(string path)
    {
        if (!File.Exists(path))
            return;

        for (int age = KeptAside - 1; age > 0; age--)
            if (File.Exists(AsideName(age)))
                DiskFile.Move(AsideName(age), AsideName(age + 1));
        DiskFile.Move(path, AsideName(1));
    }

    private string AsideName(int age) => current + AsideEnding + age;

    private static string? ReadOrThrow(string path) =>
        TryRead(path, out string? text, out string? reason) || reason == null ? text : throw new IOException(reason);

    /// <param name="reason">The read error. Null for a file that is missing or empty.</param>
    private static bool TryRead(string path, out string? text, out string? reason)
    {
        text = reason = null;
        try
        {
            if (File.Exists(path))
                text = StrictText.GetString(DiskFile.Read(path)).TrimStart(ByteOrderMark);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or DecoderFallbackException)
        {
            reason = failure.Message;
        }
        return !string.IsNullOrEmpty(text);
    }
}
