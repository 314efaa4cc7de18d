namespace Quarn.Engine;

/// <summary>Marks a field, also a private one, as serialised: scenes and templates fill it. Give such a field an initialiser.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute;
