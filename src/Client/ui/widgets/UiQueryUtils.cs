/*
 * Apply parses the query and, for each of the two keys it knows, records the present value before
 * writing the new one; other keys are ignored. ToQuery turns the recorded values into the backup,
 * which is itself a query for Apply. ApplyOrRestore keeps that backup in the caller's variable
 * between calls, so the class itself holds no state.
 */
using System.Collections.Specialized;
using System.Globalization;
using System.Numerics;
using System.Web;

namespace UIModule;

/// <summary>Changes a layout from a query string such as "spacing=8&amp;anchoredPosition=0;-40", and restores it.</summary>
public static class UiQueryUtils
{
    private const string SpacingKey = "spacing";
    private const string PositionKey = "anchoredPosition";

    /// <param name="backup">The query that undoes it.</param>
    public static void Apply(SceneObject sceneObject, string query, out string backup)
    {
        var wanted = HttpUtility.ParseQueryString(query);
        // Receives only keys that the query names: "spacing=8" on a layout with spacing 4 gives
        // the backup "spacing=4", and restoring it leaves the position alone.
        var before = new NameValueCollection();
        if (wanted[SpacingKey] is { } spacing)
        {
            var layout = sceneObject.GetComponent<LayoutGroup>()
                ?? throw new InvalidOperationException($"\"{sceneObject.Name}\" has no layout group for \"{query}\".");
            before[SpacingKey] = layout.Spacing.ToString(CultureInfo.InvariantCulture);
            layout.Spacing = float.Parse(spacing, CultureInfo.InvariantCulture);
        }

        if (wanted[PositionKey] is { } position)
        {
            var node = (RectTransform)sceneObject.Transform;
            before[PositionKey] = Vector3Utils.ToString(node.AnchoredPosition);
            node.AnchoredPosition = Vector3Utils.TryParse(position, out Vector2 place)
                ? place
                : throw new FormatException($"{PositionKey} is \"{position}\", expected two numbers such as \"0;-40\".");
        }

        backup = ToQuery(before);
    }

    public static void Apply(SceneObject sceneObject, string query) => Apply(sceneObject, query, out _);

    /// <summary>Applies the query. An empty query restores the layout from before the last one.</summary>
    public static void ApplyOrRestore(SceneObject sceneObject, string? query, ref string? restore)
    {
        if (!string.IsNullOrEmpty(query))
        {
            Apply(sceneObject, query, out restore);
        }
        else if (!string.IsNullOrEmpty(restore))
        {
            Apply(sceneObject, restore);
            // Forgets the backup once it is used, so that a further empty query does not overwrite
            // later changes of the layout.
            restore = null;
        }
    }

    /// <summary>
    /// Values are escaped because ParseQueryString decodes them again; keys are not, so a key must
    /// not contain "&amp;" or "=".
    /// </summary>
    public static string ToQuery(NameValueCollection collection) =>
        string.Join('&', collection.AllKeys.Select(key => $"{key}={HttpUtility.UrlEncode(collection[key])}"));
}
