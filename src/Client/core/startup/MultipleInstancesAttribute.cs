/// <summary>Marks services that may be registered in several contexts at once.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MultipleInstancesAttribute : Attribute;
