/// <summary>The pit that the player steers. Things fall in, it grows, and the camera draws back.</summary>
[Placeholder("scene components")]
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

    public int Level { get; set; } = 1;

    public float QuarnScale => _scaledContainer.LocalScale.X;
}
