using System.Numerics;
using ObrelEngine;
using QuarnGameContent;
using QuarnGameUI;

/// <summary>The pit that the player steers. Things fall in, it grows, and the camera draws back.</summary>
public sealed class PlayerQuarn : Component
{
    [Stored] internal EnemyGraber _enemyGraber = null!;
    [Stored] internal EnemyReleaser _enemyReleaser = null!;
    [Stored] internal ObjectCollector _objectCollector = null!;
    [Stored] internal QuarnCollisionChecker _quarnCollisionChecker = null!;
    [Stored] internal ProgressBar _progressBar = null!;
    [Stored] internal Transform _cameraDistanceAnchor = null!;
    [Stored] internal Transform _scaledContainer = null!;
    [Stored] internal SceneObject _baseView = null!;
    [Stored] internal SceneObject _blockView = null!;
    [Stored] internal VictoryRing victoryRing_ = null!;

    private Joystick? joystick_;
    private BattleTextSpawner? battleTextSpawner_;
    private IReadOnlyList<QuarnPlayerLevelSettingsEntry> _levelData = [];
    private float _acceleration;
    private float _scaleTime;
    private float _cameraZoomTime;
    private float _startCameraDistance;
    private int _points;
    private float markedScale_;

    /// <summary>These three vectors are in the joystick's plane: Y is the world's Z.</summary>
    private Vector2 _direction, _borderMin, _borderMax;

    public event Action? LevelRaised;

    /// <summary>The pit's size level, counted from 1.</summary>
    public int Level { get; set; } = 1;

    /// <summary>The pit's current radius, including while it grows.</summary>
    public float QuarnScale => _scaledContainer.LocalScale.X;

    private QuarnPlayerLevelSettingsEntry CurrentRow => _levelData[Level - 1];

    /// <param name="levelData">One row for each level of the pit.</param>
    public void Initialize(
        float acceleration, float scaleTime, float cameraZoomTime, IReadOnlyList<QuarnPlayerLevelSettingsEntry> levelData,
        Vector2 minAreSizePoint, Vector2 maxAreSizePoint)
    {
        _acceleration = acceleration;
        _scaleTime = scaleTime;
        _cameraZoomTime = cameraZoomTime;
        _levelData = levelData;
        _borderMin = minAreSizePoint;
        _borderMax = maxAreSizePoint;
        _startCameraDistance = _cameraDistanceAnchor.LocalPosition.Z;

        _enemyGraber.Setup(this);
        _enemyReleaser.Setup(this);
        _objectCollector.Setup(this);
        _quarnCollisionChecker.Setup(this);
        joystick_ = Scenes.FindFirst<Joystick>(includeInactive: true);
        battleTextSpawner_ = Scenes.FindFirst<MainUIHierarchy>(includeInactive: true)?.BattleTextSpawner;
    }

    /// <summary>Adds points, and grows the pit when it has enough. Points beyond what the next level needs are lost.</summary>
    public void AddPoints(int points)
    {
        var row = CurrentRow;
        if (QuarnDeveloperSettings.setQuarnScalePointsX3)
            points *= 3;
        _points = Math.Clamp(_points + points, 0, row.PointsForUpgrade);
        if (_points >= 1)
            battleTextSpawner_.OrNone()?.SpawnScoreText(points);

        var grows = _points == row.PointsForUpgrade && Level < _levelData.Count;
        if (grows)
            RaiseLevel(row.Scale);
        _progressBar.SetValue((float)_points / row.PointsForUpgrade, instance: grows);
    }

    public void SetScale(float scale)
    {
        // An earlier growth would pull the other way.
        Tween.KillTarget(_scaledContainer);
        Tween.KillTarget(_cameraDistanceAnchor);
        _scaledContainer.ScaleTo(scale, _scaleTime).With(Ease.OutBack);
        _cameraDistanceAnchor.LocalMoveTo(Axis.Z, _startCameraDistance * scale, _cameraZoomTime).With(Ease.InOutSine);
    }

    /// <summary>Switches the rim's warning about an enemy that is too strong on or off.</summary>
    public void SetHighLevelEnemyIndicatorActiveState(bool enable)
    {
        _blockView.SetActive(enable);
        _baseView.SetActive(!enable);
    }

    public void ShowVictory() => victoryRing_.SceneObject.SetActive(true);

    /// <summary>Flags the transform as changed after growth. Growing only scales a child node, but the floor has to be cut again for it, too.</summary>
    internal void MarkGrowth()
    {
        if (markedScale_ != QuarnScale)
            Transform.HasChanged = true;
        markedScale_ = QuarnScale;
    }

    protected override void Update()
    {
        if (!joystick_.Exists())
            return;
        var input = Vector2.Clamp(joystick_.Value, -Vector2.One, Vector2.One);
        _direction += (input - _direction) * Math.Clamp(_acceleration * Time.DeltaTime, 0, 1);

        var step = _direction * CurrentRow.MovementSpeed * Time.DeltaTime;
        var position = Transform.Position;
        var radius = _scaledContainer.LocalScale;
        position.X = KeepBetween(position.X + step.X, _borderMin.X + radius.X, _borderMax.X - radius.X);
        position.Z = KeepBetween(position.Z + step.Y, _borderMin.Y + radius.Z, _borderMax.Y - radius.Z);
        Transform.Position = position;
    }

    /// <summary>Clamps a coordinate. A pit that is wider than its level stays in the middle.</summary>
    private static float KeepBetween(float value, float min, float max) => min <= max ? Math.Clamp(value, min, max) : (min + max) / 2;

    private void RaiseLevel(float scale)
    {
        _points = 0;
        Level++;
        SetScale(scale);
        battleTextSpawner_.OrNone()?.SpawnSizeUpText();
        _quarnCollisionChecker.CheckHighLevelEnemy();
        LevelRaised.SafeInvoke();
    }
}
