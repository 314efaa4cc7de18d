namespace ObrelEngine.Infrastructure;

/// <summary>Gives a scene object a numeric id.</summary>
public sealed class Identifier : Component
{
    [Stored] public int id = 0;
}
