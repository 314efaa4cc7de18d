/// <summary>The template of the arrow over something that the tutorial speaks of.</summary>
public sealed class ObjectPointerHierrachy : Component
{
    /// <summary>The part that bobs.</summary>
    [Stored] public Transform Arrow = null!;
}
