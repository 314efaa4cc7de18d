/*
 * Keeps one table of 32 layer names and turns names into numbers and bit masks; EngineSession
 * fills it through Start, and StaticState clears it when the session ends.
 */
namespace Quarn.Engine;

public static class Layers
{
    private static readonly string?[] names = new string?[32];

    /// <summary>-1 for an unknown name.</summary>
    public static int Number(string name) => Array.IndexOf(names, name);

    /// <summary>Empty for a number without one.</summary>
    public static string Name(int number) => names[number] ?? "";

    /// <summary>Unknown names add nothing.</summary>
    public static int Mask(params string[] names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            int number = Number(name);
            // Layer n is bit n: "Default" at 0 and "UI" at 5 give 1 | 32 = 33.
            if (number >= 0)
                mask |= 1 << number;
        }
        return mask;
    }

    internal static void Start(IReadOnlyDictionary<int, string>? given)
    {
        // Written first, so the given names can replace them. A given number outside 0 to 31
        // throws.
        names[0] = "Default";
        names[5] = "UI";
        foreach (var (number, name) in given ?? new Dictionary<int, string>())
            names[number] = name;
    }

    [ResetsStatics]
    private static void ResetStatics() => Array.Clear(names);
}
