using System.Diagnostics.CodeAnalysis;
using System.Globalization;

public static class ContentLinkUtils
{
    /// <summary>Makes a link of the given type, which content patches know only at run time.</summary>
    public static object ConvertFromId(Type type, int value)
    {
        // Boxed, so that the id reaches this very value.
        var link = (IContentLink)Activator.CreateInstance(type)!;
        link.SetId(value);
        return link;
    }

    public static bool TryConvertFromId(Type type, int value, [NotNullWhen(true)] out object? link)
    {
        link = typeof(IContentLink).IsAssignableFrom(type) ? ConvertFromId(type, value) : null;
        return link != null;
    }

    internal static int IdOf(object? row) => (row as IContentItem)?.intKey ?? 0;

    internal static string TextOf(int id, object? entry)
    {
        if (!ContentMapDeveloperSettings.debug)
            return id.ToString(CultureInfo.InvariantCulture);
        return entry?.ToString() ?? $"ContentLink T {id}";
    }
}
