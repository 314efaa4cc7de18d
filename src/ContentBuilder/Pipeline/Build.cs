using Quarn.ContentBuilder.Checks;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>One run of the builder: checks the sources, and brings the output folder up to date if they are valid.</summary>
/// <param name="Made">The outputs that were rebuilt.</param>
/// <param name="Written">The paths of the files that changed.</param>
internal sealed record Build(Problems Problems, IReadOnlyList<Product> Made, IReadOnlyList<string> Written)
{
    public static Build Run(string sourceFolder, string outputFolder)
    {
        using var folder = new OutputFolder(outputFolder);
        var files = SourceFiles.Read(sourceFolder);
        string sourcesHash = files.HashOf(files.Paths);
        var last = BuildRecord.Read(folder.RecordPath);
        if (last?.Sources == sourcesHash && IsIntact(folder, last))
            return new Build(new Problems(), [], []);

        var package = Package.Make(files, (output, known) => Kept(output, last, known, folder));
        Product[] made = [.. package.Products.Where(product => product.IsNew)];
        if (package.Problems.HasErrors)
            return new Build(package.Problems, made, []);

        var finished = package.Files();
        var written = folder.Replace(finished);
        var products = package.Products.ToDictionary(product => product.Path);
        var entries = finished.ToDictionary(file => file.Key, file => EntryOf(file.Value, products.GetValueOrDefault(file.Key)));
        new BuildRecord(BuildRecord.ThisTool, sourcesHash, entries).Write(folder.RecordPath);
        return new Build(package.Problems, made, written);
    }

    private static bool IsIntact(OutputFolder folder, BuildRecord record) =>
        folder.Paths.All(record.Files.ContainsKey) && record.Files.All(file => folder.Find(file.Key, file.Value.Hash) != null);

    private static Product? Kept(Output output, BuildRecord? last, SourceFiles files, OutputFolder folder)
    {
        var (path, entry) = last?.Files.FirstOrDefault(file => file.Value.Output == output.Path) ?? default;
        if (entry == null || files.HashOf(entry.Inputs) != entry.InputsHash)
            return null;
        return folder.Find(path, entry.Hash) is { } content ? new Product(output, content, entry.Inputs, entry.InputsHash, [], Time: null) : null;
    }

    /// <param name="product">Null for the list of files, which is written anew each time.</param>
    private static BuildRecord.Entry EntryOf(byte[] content, Product? product) =>
        new(product?.Output.Path, SourceFiles.HashOf(content), product?.Inputs ?? [], product?.InputsHash ?? "");
}
