/// <summary>A health bar above something that can be damaged. It faces the camera, and hides while it is full or empty.</summary>
public sealed class LocationProgressIndicator : Component
{
    [Stored] internal Image _line = null!;

    /// <summary>The part that hides.</summary>
    [Stored] internal SceneObject? view = null;

    private Transform? _lookPoint;

    /// <param name="value">0 to 1.</param>
    public void SetFill(float value) => _line.FillAmount = value;

    protected override void Update()
    {
        view.OrNone()?.SetActive(_line.FillAmount is > 0 and < 1);

        // The level's camera wakes after its bars.
        _lookPoint = _lookPoint.OrNone() ?? Camera.Main?.Transform;
        if (_lookPoint.Exists())
            Transform.Rotation = _lookPoint.Rotation;
    }
}
