namespace Quarn.Engine;

/// <summary>The names of the 32 layers of scene objects, and masks of them.</summary>
public static class Layers
{
    private static readonly string?[] Names = new string?[32];

    /// <summary>The number of a layer; -1 for an unknown name.</summary>
    public static int Number(string name) => Array.IndexOf(Names, name);

    /// <summary>The name of a layer; empty if it has none.</summary>
    public static string Name(int number) => Names[number] ?? "";

    /// <summary>The bit mask of the named layers. Unknown names add nothing.</summary>
    public static int Mask(params string[] names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            int number = Number(name);
            if (number >= 0)
                mask |= 1 << number;
        }
        return mask;
    }

    internal static void Start(IReadOnlyDictionary<int, string>? given)
    {
        Names[0] = "Default";
        Names[5] = "UI";
        foreach (var (number, name) in given ?? new Dictionary<int, string>())
            Names[number] = name;
    }

    [ResetsStatics]
    private static void ResetStatics() => Array.Clear(Names);
}
