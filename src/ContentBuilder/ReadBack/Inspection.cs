using Quarn.ContentBuilder.Pipeline;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>A finished file as the game will find it. What is wrong in it is mostly the builder's own fault, so no line is named.</summary>
internal sealed record Inspection(Sources Sources, Product Product)
{
    public byte[] Content => Product.Content!;

    /// <summary>With all its assets loaded, so that each has had its say.</summary>
    public AssetBundle Bundle => field ??= OpenBundle();

    /// <summary>What the rows call it.</summary>
    public string Name => Path.GetFileNameWithoutExtension(Product.Output.Source);

    public void Need(bool isSound, string text)
    {
        if (!isSound)
            Error(text);
    }

    public void Error(string text) => Sources.Problems.Add(Product.Output.Source, 0, $"{Product.Output.Path}: {text}");

    public void Advise(string text) => Sources.Problems.Advise(Product.Output.Source, 0, text);

    /// <summary>A reader's complaint about a file that went in as it was written belongs to that file.</summary>
    public void TakeComplaint(string text)
    {
        if (Sources.Files("resources").FirstOrDefault(file => text.Contains(Path.GetFileName(file), StringComparison.Ordinal)) is { } written)
            Sources.Problems.Add(written, Descriptions.LineOfComplaint(Sources.Find(written)!, text), $"{text} Mend the file.");
        else if (Product.Problems.Count == 0) // else it follows from what its writer has told
            Error(text);
    }

    private AssetBundle OpenBundle()
    {
        var bundle = AssetBundle.Open(Content) ?? throw new InvalidDataException("It is no bundle.");
        bundle.LoadAll<EngineObject>();
        return bundle;
    }
}
