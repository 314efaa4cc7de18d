using System.Numerics;

/// <summary>On a display of the base's health: jolts it at each blow, and turns it to the colours of ember while the base is in danger.</summary>
public sealed class BaseAlarm : Component
{
    private const float JoltDegrees = 3;

    [Stored] internal Transform jolted = null!;

    /// <summary>By this share of its size it swells in a jolt.</summary>
    [Stored] internal float joltGrowth = 0.08f;
    [Stored] internal AlarmImage[] images = [];

    private int shownDurability_;
    private bool showsDanger_;
    private Wobble wobble_;

    public void Show(PlayerBase playerBase)
    {
        if (playerBase.CurrentDurability < shownDurability_)
            wobble_.Start();
        shownDurability_ = playerBase.CurrentDurability;
        if (showsDanger_ == playerBase.IsInDanger)
            return;
        showsDanger_ = playerBase.IsInDanger;
        foreach (var image in images)
            image.Swap();
    }

    protected override void Update()
    {
        if (!wobble_.Advance(Time.UnscaledDeltaTime, out var swing))
            return;
        jolted.LocalEulerAngles = new Vector3(0, 0, JoltDegrees * swing);
        jolted.LocalScale = new Vector3(1 + joltGrowth * MathF.Abs(swing));
    }
}

/// <summary>An image with a second look, which it takes while the base is in danger.</summary>
public sealed class AlarmImage
{
    [Stored] internal Image image = null!;
    [Stored] internal Sprite? otherSprite = null;
    [Stored] internal Color otherColor = Color.White;

    internal void Swap() => (image.Sprite, image.Color, otherSprite, otherColor) = (otherSprite, otherColor, image.Sprite, image.Color);
}
