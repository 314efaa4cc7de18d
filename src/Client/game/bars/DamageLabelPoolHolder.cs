/// <summary>Holds a context's pool of damage numbers.</summary>
public sealed class DamageLabelPoolHolder : ContextInstance
{
    private const int Capacity = 2;

    public readonly RentPool<DamageLabel> pool = new(() => new DamageLabel(), Capacity);

    protected override void OnDispose() => pool.Dispose();
}
