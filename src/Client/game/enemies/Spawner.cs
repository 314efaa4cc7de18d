/// <summary>Hands out each of its spawn points once, in random order.</summary>
public sealed class Spawner : Component
{
    [Stored] internal Transform[] _spawnPoints = [];

    private readonly List<Transform> _freePoints = [];

    /// <exception cref="InvalidOperationException">All points have been handed out.</exception>
    public Transform GetFreePoint()
    {
        if (_freePoints.Count == 0)
            throw new InvalidOperationException($"All {_spawnPoints.Length} spawn points of \"{SceneObject.Name}\" are taken.");
        var index = RandomSource.Global.Next(_freePoints.Count);
        var point = _freePoints[index];
        _freePoints.RemoveAt(index);
        return point;
    }

    protected override void Awake() => _freePoints.AddRange(_spawnPoints);
}
