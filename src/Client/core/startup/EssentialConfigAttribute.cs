/// <summary>Marks configuration assets that a project has to supply, with the reason in words.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class EssentialConfigAttribute(string reason) : Attribute
{
    public readonly string reason = reason;
}
