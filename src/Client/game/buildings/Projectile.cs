using System.Numerics;

/// <summary>A homing projectile that runs a callback when it reaches its target.</summary>
public sealed class Projectile : Component
{
    private const float ArrivalDistance = 0.1f;

    /// <summary>Hidden on arrival.</summary>
    [Stored] internal SceneObject? _body = null;

    /// <summary>Stays on after the arrival, so that it can fade.</summary>
    [Stored] internal SceneObject? _trail = null;

    /// <summary>Seconds from the arrival until the object is destroyed.</summary>
    [Stored] internal float _destroyDelay = 0;

    private bool _isActive;
    private Transform? _target;
    private Action? _attackAction;
    private float _speed;
    private Vector3 _lastTargetPosition;

    /// <param name="target">If it is destroyed, the shot flies on to where it was last.</param>
    /// <param name="speed">Units a second of game time.</param>
    public void Initialize(Transform? target, float speed, Action attackAction)
    {
        (_target, _speed, _attackAction) = (target, speed, attackAction);
        _lastTargetPosition = (target.OrNone() ?? Transform).Position;
        _isActive = true;
        SceneObject.SetActive(true);
    }

    protected override void Update()
    {
        // A shot that is already at its target must not strike during a pause, or behind the result window.
        if (!_isActive || Time.DeltaTime == 0)
            return;
        if (_target.Exists())
            _lastTargetPosition = _target.Position;

        var way = _lastTargetPosition - Transform.Position;
        var distance = way.Length();
        var step = _speed * Time.DeltaTime;
        Transform.Position = distance <= step ? _lastTargetPosition : Transform.Position + way * (step / distance);
        Transform.LookAt(_lastTargetPosition);

        // Plates lie level, however steep the flight is.
        _body.OrNone()?.Transform.Forward = way with { Y = 0 };
        if (distance - step <= ArrivalDistance)
            Arrive();
    }

    private void Arrive()
    {
        _isActive = false;
        _body.OrNone()?.SetActive(false);
        Destroy(SceneObject, _destroyDelay);
        _attackAction?.Invoke();
    }
}
