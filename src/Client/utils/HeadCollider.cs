/// <summary>Marks the head of a character in its template.</summary>
public sealed class HeadCollider : Component;
