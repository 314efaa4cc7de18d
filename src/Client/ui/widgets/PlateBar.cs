using System.Numerics;

namespace UIModule;

/// <summary>
/// A segmented bar: shows the fill amount of an invisible image as a row of plates that rise one by one. Any fill above 0 shows at least one
/// plate.
/// </summary>
public sealed class PlateBar : Component
{
    // 0.3 of ten plates is a hair more than three.
    private const float Rounding = 1e-4f;

    [Stored] internal Image gauge = null!;

    /// <summary>The filled plates. Each is pivoted at its lower edge, in front of an empty one.</summary>
    [Stored] internal Image[] plates = [];
    [Stored] internal float stepSeconds = 0.06f;
    [Stored] internal float plateSeconds = 0.18f;

    private float[] risen_ = [];
    private int raised_;
    private float waitSeconds_;
    private bool isNew_;

    /// <summary>How many plates the present fill stands for.</summary>
    public int Filled => (int)MathF.Ceiling(gauge.FillAmount * plates.Length - Rounding);

    public void SetLook(int plate, Sprite look) => plates[plate].Sprite = look;

    protected override void Awake() => risen_ = new float[plates.Length];

    protected override void OnEnable() => isNew_ = true;

    protected override void LateUpdate()
    {
        var seconds = Time.UnscaledDeltaTime;
        waitSeconds_ -= seconds;
        if (isNew_)
        {
            raised_ = Filled;
        }
        else if (raised_ != Filled && waitSeconds_ <= 0)
        {
            raised_ += Math.Sign(Filled - raised_);
            waitSeconds_ = stepSeconds;
        }

        var step = isNew_ ? 1 : seconds / plateSeconds;
        for (var i = 0; i < plates.Length; i++)
        {
            var share = Math.Clamp(risen_[i] + (i < raised_ ? step : -step), 0, 1);
            if (share == risen_[i] && !isNew_)
                continue;
            risen_[i] = share;
            plates[i].Transform.LocalScale = new Vector3(1, PlateMotion.Eased(share), 1);
        }

        isNew_ = false;
    }
}
