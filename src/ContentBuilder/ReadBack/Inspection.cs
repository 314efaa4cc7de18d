using Quarn.ContentBuilder.Pipeline;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>The check of one finished file, opened as the game would. Errors here are mostly the builder's own fault, so they name no line.</summary>
internal sealed record Inspection(Sources Sources, Product Product)
{
    public byte[] Content => Product.Content!;

    /// <summary>The opened bundle, with all its assets loaded, so that any load errors have been raised.</summary>
    public AssetBundle Bundle => field ??= OpenBundle();

    /// <summary>The bundle's name in the tables.</summary>
    public string Name => Path.GetFileNameWithoutExtension(Product.Output.Source);

    public void Need(bool isSound, string text)
    {
        if (!isSound)
            Error(text);
    }

    public void Error(string text) => Sources.Problems.Add(Product.Output.Source, 0, $"{Product.Output.Path}: {text}");

    public void Advise(string text) => Sources.Problems.Advise(Product.Output.Source, 0, text);

    /// <summary>Reports a reader's error message. If it names a resource file that was built in unchanged, it is reported against that file.</summary>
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
