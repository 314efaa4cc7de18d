using System.Numerics;

/// <summary>A tree variable that holds a list of way points.</summary>
public sealed class SharedVector3List : SharedVariable<Vector3[]?>
{
    public static implicit operator SharedVector3List(Vector3[] points) => new() { Value = points };
}
