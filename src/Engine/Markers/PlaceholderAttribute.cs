namespace Quarn.Engine;

/// <summary>Marks what stands in for something that is still to be built, in plain words. A test lists them all.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Method | AttributeTargets.Property)]
public sealed class PlaceholderAttribute(string missing) : Attribute
{
    public string Missing { get; } = missing;
}
