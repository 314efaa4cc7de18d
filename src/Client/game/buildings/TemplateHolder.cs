/// <summary>The templates that are instantiated while a level runs.</summary>
public sealed class TemplateHolder : Component
{
    [Stored] public Projectile TurelProjectile = null!;
    [Stored] public Projectile EnemyProjectile = null!;
    [Stored] public ObjectPointerHierrachy ObjectPointerHierrachy = null!;
}
