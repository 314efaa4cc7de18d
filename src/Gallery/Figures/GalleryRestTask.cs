/*
 * Sums frame times from zero at each start: with 0.5 seconds and frames of 0.2, the third update
 * succeeds.
 */
namespace Quarn.Gallery;

/// <summary>Waits for some seconds.</summary>
internal sealed class GalleryRestTask : TreeTask
{
    [Stored] private float seconds = 1;

    private float rested;

    protected override void OnStart() => rested = 0;

    protected override TreeStatus OnUpdate()
    {
        rested += Time.DeltaTime;
        return rested < seconds ? TreeStatus.Running : TreeStatus.Success;
    }
}
