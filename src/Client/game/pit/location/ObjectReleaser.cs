using System.Numerics;

/// <summary>While the base is inside it, throws copies of a template onto the base, one after another.</summary>
public sealed class ObjectReleaser : Component
{
    private const float LyingSeconds = 0.1f;

    [Stored] internal SceneObject _releaseObjectTemplate = null!;

    /// <summary>Seconds between two copies.</summary>
    [Stored] internal float _spawnTimer = 0;

    /// <summary>The duration of a flight, in seconds.</summary>
    [Stored] internal float _releaseTime = 0;

    /// <summary>The arc: 1 is twice the height of the base's release point.</summary>
    [Stored] internal Curve _yAnimationCurve = new();
    [Stored] internal float _targetRandomRadiusMax = 0;

    private PlayerBase? _targetBase;
    private float _timer;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.SceneObject.GetComponent<PlayerBase>() is { } playerBase)
            _targetBase = playerBase;
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.SceneObject.GetComponent<PlayerBase>().Exists())
            _targetBase = null;
    }

    protected override void Update()
    {
        if (_timer <= _spawnTimer)
            _timer += Time.DeltaTime;
        else if (_targetBase.Exists())
            ThrowAt(_targetBase.ReleasePoint.Position);
    }

    private void ThrowAt(Vector3 target)
    {
        _timer = 0;
        var copy = Instantiate(_releaseObjectTemplate, Transform.Position, Quaternion.Identity);
        var spread = RandomSource.Global.InsideUnitSphere() * _targetRandomRadiusMax;
        copy.Transform.MoveTo(Axis.X, target.X + spread.X, _releaseTime).With(Ease.Linear);
        copy.Transform.MoveTo(Axis.Z, target.Z + spread.Z, _releaseTime).With(Ease.Linear);
        copy.Transform.MoveTo(Axis.Y, 2 * target.Y, _releaseTime).With(_yAnimationCurve).OnComplete(() => Destroy(copy, LyingSeconds));
    }
}
