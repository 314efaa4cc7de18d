using System.Numerics;

namespace QuarnGameBase;

/// <summary>A pit that grows by swallowing <see cref="LocationObject"/>s and smaller pits. A scene may place some; the player's is <see cref="PlayerQuarn"/>.</summary>
public class Quarn : Component
{
    [Stored] public List<Quarn> AllQuarns = [];

    [Stored] internal Transform _body = null!;
    [Stored] internal ObjectCounter _objectCounter = null!;
    [Stored] internal LocationObjectCollisionChecker _locationObjectColisionChecker = null!;
    [Stored] internal float _speed = 0;
    [Stored] internal float _acceleration = 0;
    [Stored] internal int _pointsToScale = 0;
    [Stored] internal float _speedStep = 0;
    [Stored] internal float _quarnScaleStep = 0;

    /// <summary>The duration of one growth step, in seconds.</summary>
    [Stored] internal float _scaleSpeed = 0;

    /// <summary>It eats pits that are smaller than this fraction of its own scale.</summary>
    [Stored] internal float _eatScaleMultiplier = 0;
    [Stored] internal float _eatPointsMultiplier = 0;

    private float _points;
    private Vector3 _baseBodyScale;

    /// <summary>Raised in each frame in which the other pit is in reach: taking it away is up to the listener.</summary>
    public event Action<Quarn>? OnEatQuarn;

    public LocationObjectCollisionChecker ColisionChecker => _locationObjectColisionChecker;

    public float Speed => _speed;

    public float Acceleration => _acceleration;

    public int PointsToScale => _pointsToScale;

    public float QuarnScale { get; private set; } = 1;

    public float EatScaleMultiplier => _eatScaleMultiplier;

    public virtual void AddPoints(int points)
    {
        _points += points;
        if (_points < _pointsToScale)
            return;
        _points = 0;
        SetLevelUp();
    }

    public virtual void SetLevelUp()
    {
        var oldScale = QuarnScale;
        QuarnScale += _quarnScaleStep;
        Tween.To(this, () => oldScale, SetScale, QuarnScale, _scaleSpeed);
        IncreaseSpeed(_speedStep);
    }

    public virtual void SetScale(float value) => _body.LocalScale = _baseBodyScale * value;

    public void IncreaseSpeed(float value) => _speed += value;

    protected virtual void UplyLocatyionObjectPoints(LocationObject locationObject) => AddPoints(locationObject.RewardPoints);

    protected override void Awake() => _baseBodyScale = _body.LocalScale;

    protected override void OnEnable() => _objectCounter.OnObjectRegister += UplyLocatyionObjectPoints;

    protected override void OnDisable() => _objectCounter.OnObjectRegister -= UplyLocatyionObjectPoints;

    protected override void Update() => TryEatQuarn();

    private void TryEatQuarn()
    {
        foreach (var other in AllQuarns)
        {
            if (!CanEat(other))
                continue;
            OnEatQuarn?.Invoke(other);
            AddPoints((int)(_eatPointsMultiplier * other.QuarnScale));
            return;
        }
    }

    private bool CanEat(Quarn other) =>
        other != this && other.Exists()
        && Vector3.Distance(other.Transform.Position, Transform.Position) < QuarnScale
        && other.QuarnScale < QuarnScale * _eatScaleMultiplier;
}
