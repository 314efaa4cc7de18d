using System.Numerics;

namespace UIModule;

/// <summary>A burst of icons on its way to a counter. Positions are pixels.</summary>
public sealed class UIFlyingIconsArgs
{
    public Sprite? icon;
    public Vector2 sizeDelta;

    /// <summary>The amount that was earned.</summary>
    public int count;

    /// <summary>How many icons to send; 0 sends one for each unit of the amount.</summary>
    public int iconsCount;
    public Vector2 startPosition;
    public Vector2 endPosition;

    /// <summary>Called after the last icon has landed.</summary>
    public Action? callback;
    public float callbackDelay;

    /// <summary>Set when the flight starts. If it stays false, the callback is never called.</summary>
    public bool isTaken;
}

/// <summary>Asks the counter of a currency to play a flight of icons into it.</summary>
public sealed class FlyingIconsGlobalEvent : GlobalEvent
{
    public static int moneyType;
    public static UIFlyingIconsArgs? args;

    [ResetsStatics]
    private static void ResetStatics() => (moneyType, args) = (0, null);
}
