using ObrelEngine.Utils;

/// <summary>Marks a class of developer switches: public static fields of type bool or bool?.</summary>
[CachedType(CachedTypeMode.StaticClassWithAttribute)]
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class DeveloperSettingsAttribute(int sort) : Attribute
{
    public readonly int sort = sort;
}
