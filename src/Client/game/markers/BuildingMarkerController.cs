using Zeltrove;

namespace QuarnBuildingModule;

/// <summary>Hangs at a plot and tells how much of its price is paid.</summary>
public sealed class BuildingMarkerController(ObjectPool<BuildingMarkerController> pool, Context context)
    : BaseMarkerController<FollowingMarkerHierarchy>(context)
{
    private const float paleAlpha = 0.45f;

    /// <summary>Pale says that the plot takes nothing just now.</summary>
    public void SetPale(bool pale)
    {
        if (hierarchy_.Fade.Exists())
            hierarchy_.Fade.Alpha = pale ? paleAlpha : 1;
    }

    protected override void OnSetup() => SetPale(false);

    protected override void OnRelease() => pool.Release(this);
}
