namespace Vantel.Amf;

/// <summary>Lets a class be written and read under the class name <paramref name="alias"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AmfClassAttribute(string alias) : Attribute
{
    public string Alias { get; } = alias;
}
