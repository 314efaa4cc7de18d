namespace QuarnGameUI;

/// <summary>Fades from one level to the next through the colour of the ground. Between the two there is no camera, and the picture would flash dark.</summary>
public sealed class LevelCurtain : Component
{
    [Stored] internal Image cover = null!;
    [Stored] internal float closeSeconds = 0.18f;
    [Stored] internal float openSeconds = 0.3f;

    private bool isClosed_;

    public void Close() => isClosed_ = true;

    public void Open() => isClosed_ = false;

    protected override void LateUpdate()
    {
        var step = Time.UnscaledDeltaTime / (isClosed_ ? closeSeconds : -openSeconds);
        cover.Color = cover.Color with { A = Math.Clamp(cover.Color.A + step, 0, 1) };
        cover.Enabled = cover.Color.A > 0;
    }
}
