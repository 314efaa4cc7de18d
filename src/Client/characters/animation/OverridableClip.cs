namespace AnimationsModule;

/// <summary>A numbered slot of a base controller: the name of its placeholder clip, and the two states that play it.</summary>
public sealed class OverridableClip(int number)
{
    private static readonly (string Clip, string StateA, string StateB)[] namesCache =
        [.. Enumerable.Range(0, 50).Select(n => ($"empty0{n}", $"State0{n}", $"State0{n}a"))];

    public readonly string name = namesCache[number].Clip;
    public readonly string stateA = namesCache[number].StateA;
    public readonly string stateB = namesCache[number].StateB;

    /// <summary>The holder whose clip is in the slot; null while the slot is free.</summary>
    public AnimatorLayerHolder? parent;

    /// <summary>Slots that were taken later have higher numbers.</summary>
    public int age;
}
