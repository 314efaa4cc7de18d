namespace Inventory;

public interface IWeaponEntry
{
    int ProjectileType { get; }

    int SurfaceType { get; }
}
