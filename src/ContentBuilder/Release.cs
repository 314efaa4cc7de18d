namespace Quarn.ContentBuilder;

/// <summary>What the packages are called. The only date that goes into them.</summary>
/// <param name="Deploy">Three parts.</param>
/// <param name="Client">Four parts.</param>
internal sealed record Release(string Deploy, string Client, DateTime Date);
