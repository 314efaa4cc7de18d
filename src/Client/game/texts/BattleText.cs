using System.Numerics;

/// <summary>A short text that rises and fades. Its template is active and empty: an inactive one would not record its original scale.</summary>
public sealed class BattleText : Component
{
    [Stored] internal Label _text = null!;
    [Stored] internal CanvasGroup _canvasGroup = null!;

    /// <summary>The local height at which it ends.</summary>
    [Stored] internal float _YMoveDelta = 0;
    [Stored] internal float _animationTime = 1;
    [Stored] internal Curve _YMoveEase = new();
    [Stored] internal Curve _fadeEase = new();

    /// <summary>The start position. When null, the text starts where its template is.</summary>
    [Stored] internal Transform? _targetPoint = null;

    private Vector3 _localScale;

    public void Setup(string text, float scaleMultiplier)
    {
        _text.Text = text;
        _text.Transform.LocalScale = _localScale * scaleMultiplier;
    }

    public void Play()
    {
        SceneObject.SetActive(true);
        Tween.KillTarget(Transform);
        Transform.LocalMoveTo(Axis.Y, _YMoveDelta, _animationTime).With(_YMoveEase).Unscaled();

        // Or the last points of a level would hang behind its result, and fade in the next one.
        _canvasGroup.FadeTo(0, _animationTime).With(_fadeEase).Unscaled();
    }

    protected override void Awake() => _localScale = _text.Transform.LocalScale;

    protected override void OnEnable()
    {
        if (_targetPoint.Exists())
            Transform.Position = _targetPoint.Position;
    }
}
