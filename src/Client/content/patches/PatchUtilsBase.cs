using System.Globalization;
using System.Text;

namespace ObrelEngine;

/// <summary>What all formats of patches share: writing a text into a row, and the list of changes for the log.</summary>
public abstract class PatchUtilsBase
{
    /// <summary>The language whose texts patches apply. While it is empty they apply none.</summary>
    public static string lang = "";

    private readonly StringBuilder report_ = new();

    /// <summary>The name of the row's member for a column. One column is named differently from its member.</summary>
    protected static string GetPropName(string fieldKey) =>
        fieldKey == "prefab_name" ? nameof(Shop.ShopItemsEntry.TemplateName) : TextUtils.ToCamelCase(fieldKey, true)!;

    protected static void SetValue(object entry, string propName, string text)
    {
        var member = ReflectionUtils.GetMemberInfo(entry, propName)!;
        var isId = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) || text.Length == 0;
        member.SetValue(isId && ContentLinkUtils.TryConvertFromId(member.Type, id, out var link) ? link : ReflectionUtils.Convert(member.Type, text));
    }

    protected void LogInit(string patchVersion) => report_.Insert(0, $"Apply patch {patchVersion}\n");

    protected void LogInfo(string line) => report_.Append(line).Append('\n');

    protected void LogFlush()
    {
        if (report_.Length > 0)
            Log.Info("{0}", report_.ToString());
        report_.Clear();
    }

    [ResetsStatics]
    private static void ResetStatics() => lang = "";
}
