using System.Numerics;

namespace UIModule;

/// <summary>A burst of icons on its way to a counter. Positions are pixels.</summary>
public sealed class UIFlyingIconsArgs
{
    public Sprite? icon;
    public Vector2 sizeDelta;

    /// <summary>The amount that was earned.</summary>
    public int count;

    /// <summary>How many icons stand for it; 0 sends one for each unit.</summary>
    public int iconsCount;
    public Vector2 startPosition;
    public Vector2 endPosition;

    /// <summary>Runs after the last landing.</summary>
    public Action? callback;
    public float callbackDelay;

    /// <summary>Set when the flight starts. While it is false, nobody will run the callback.</summary>
    public bool isTaken;
}

/// <summary>Asks the counter of a money to let icons fly into it.</summary>
public sealed class FlyingIconsGlobalEvent : GlobalEvent
{
    public static int moneyType;
    public static UIFlyingIconsArgs? args;

    [ResetsStatics]
    private static void ResetStatics() => (moneyType, args) = (0, null);
}
