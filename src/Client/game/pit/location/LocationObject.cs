/// <summary>Something in a scene that a <see cref="QuarnGameBase.Quarn"/> can swallow for points.</summary>
public sealed class LocationObject : Component
{
    [Stored] internal float _scalePoints = 0;
    [Stored] internal int _rewardPoints = 0;

    private Action<LocationObject>? _grabedAction;

    public float ScalePoints => _scalePoints;

    public int RewardPoints => _rewardPoints;

    public bool IsGrabed { get; set; }

    public void Setup(Action<LocationObject>? grabedAction) => _grabedAction = grabedAction;

    public void Grab()
    {
        IsGrabed = true;
        _grabedAction?.Invoke(this);
    }
}
