namespace Quarn.Engine;

/// <summary>Marks a field, also a private one, that scenes and templates fill. Give such a field an initialiser.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute;
