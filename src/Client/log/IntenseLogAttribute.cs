/// <summary>Marks a class that writes many log lines.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class IntenseLogAttribute : Attribute;
