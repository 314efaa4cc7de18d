using System.Globalization;

namespace ObrelEngine.Utils;

/// <summary>A type's key in the scanner's maps.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class IdAttribute : Attribute
{
    public int id;
    public string? stringId;
    public object? objectId;
    public Type type;

    public IdAttribute(int id)
    {
        type = typeof(int);
        this.id = id;
    }

    public IdAttribute(string id)
    {
        type = typeof(string);
        stringId = id;
    }

    public IdAttribute(Type type) => this.type = type;

    public IdAttribute(object id, Type type)
    {
        objectId = id;
        this.type = type;
    }

    /// <summary>The key text; made from the number on first use when no text was given.</summary>
    public string IdText => string.IsNullOrEmpty(stringId) ? stringId = id.ToString(CultureInfo.InvariantCulture) : stringId;
}
