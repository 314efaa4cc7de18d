using System.Text;

namespace Quarn.ContentBuilder.Behaviours;

/// <summary>A behaviour tree ships as it was written, once the game's own reader has taken it.</summary>
internal static class TreeBundles
{
    public static byte[]? Make(Sources sources, string name)
    {
        string file = $"behaviours/{name}.json";
        if (sources.Bytes(file) is not { } content)
            return null;
        try
        {
            var tree = TreeAsset.Read(Encoding.UTF8.GetString(content).TrimStart('\uFEFF'), name, [typeof(Context).Assembly]);
            foreach (string variable in tree.UnboundVariables)
                sources.Problems.Add(file, sources.LineOf(file, "variables", variable), $"{name}: no field uses the variable \"{variable}\". Write \"${variable}\" into one, or take it out.");
        }
        catch (InvalidDataException mistake)
        {
            sources.Problems.Add(file, Descriptions.LineOfComplaint(content, mistake.Message), mistake.Message);
            return null;
        }

        using var bundle = new AssetBundleWriter();
        bundle.Add(name + TreeAsset.Extension, content);
        return bundle.ToBytes();
    }
}
