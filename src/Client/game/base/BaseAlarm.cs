/// <summary>
/// Animates a display of the base's health: shakes it at each hit, and switches it to the ember warning colours while the base is in danger.
/// </summary>
public sealed class BaseAlarm : Component
{
    [Stored] internal Jolt jolt = null!;
    [Stored] internal AlarmImage[] images = [];

    private int shownDurability_;
    private bool showsDanger_;

    public void Show(PlayerBase playerBase)
    {
        if (playerBase.CurrentDurability < shownDurability_)
            jolt.Play();
        shownDurability_ = playerBase.CurrentDurability;
        if (showsDanger_ == playerBase.IsInDanger)
            return;
        showsDanger_ = playerBase.IsInDanger;
        foreach (var image in images)
            image.Swap();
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
