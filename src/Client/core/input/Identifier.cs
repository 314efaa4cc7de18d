namespace ObrelEngine.Infrastructure;

/// <summary>Gives a scene object a number.</summary>
public sealed class Identifier : Component
{
    [Stored] public int id = 0;
}
