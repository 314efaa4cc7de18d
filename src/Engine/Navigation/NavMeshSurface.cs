using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>Brings a level's navigation mesh into the world. The mesh lies where it was baked, wherever this object stands.</summary>
public sealed class NavMeshSurface : Component
{
    [Stored] private NavMeshData? data = null;
    private readonly List<NavCircle> carved = [];
    private NavGrid? carvedGrid;

    public NavMeshData? Data
    {
        get => data.OrNone();
        set
        {
            ThrowIfDestroyed();
            (data, carvedGrid) = (value, null);
            carved.Clear();
        }
    }

    internal NavGrid? Grid => Data is { } baked ? carvedGrid ?? baked.Grid : null;

    /// <summary>Takes exactly these circles out of the baked mesh. Costs nothing while they are the same as before.</summary>
    internal void Carve(ReadOnlySpan<NavCircle> circles)
    {
        if (Data is not { } baked || circles.SequenceEqual(CollectionsMarshal.AsSpan(carved)))
            return;
        carved.Clear();
        carved.AddRange(circles);
        carvedGrid = circles.IsEmpty ? null : baked.Grid.Without(carved);
    }
}
