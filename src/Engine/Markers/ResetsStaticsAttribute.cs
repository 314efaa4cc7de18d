namespace Quarn.Engine;

/// <summary>Marks a static method without parameters that puts a class's static fields back to their first values when the game starts anew.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ResetsStaticsAttribute : Attribute;
