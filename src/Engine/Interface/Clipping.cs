namespace Quarn.Engine;

/// <summary>Cuts its children to its rectangle.</summary>
[Placeholder("interface")]
public sealed class ClipArea : Component;

/// <summary>Cuts its children to the shape of its graphic.</summary>
[Placeholder("interface")]
public sealed class Mask : Component;
