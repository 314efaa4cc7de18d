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

        var package = Package.Make(files, output => Kept(output, last, files, folder));
        Product[] made = [.. package.Products.Where(product => product.IsNew)];
        if (package.Problems.HasErrors)
            return new Build(package.Problems, made, []);

        var finished = package.Files();
        var written = folder.Replace(finished);
        var inputs = package.Products.ToDictionary(product => product.Output.Path, product => product.Inputs);
        var entries = finished.ToDictionary(file => file.Key, file => EntryOf(file.Value, inputs.GetValueOrDefault(file.Key, []), files));
        new BuildRecord(BuildRecord.ThisTool, sourcesHash, entries).Write(folder.RecordPath);
        return new Build(package.Problems, made, written);
    }

    private static bool IsIntact(OutputFolder folder, BuildRecord record) =>
        folder.Paths.All(record.Files.ContainsKey) && record.Files.All(file => folder.Find(file.Key, file.Value.Hash) != null);

    private static Product? Kept(Output output, BuildRecord? last, SourceFiles files, OutputFolder folder)
    {
        if (last?.Files.GetValueOrDefault(output.Path) is not { } entry || files.HashOf(entry.Inputs) != entry.InputsHash)
            return null;
        return folder.Find(output.Path, entry.Hash) is { } content ? new Product(output, content, entry.Inputs, [], Time: null) : null;
    }

    private static BuildRecord.Entry EntryOf(byte[] content, string[] inputs, SourceFiles files) => new(SourceFiles.HashOf(content), inputs, files.HashOf(inputs));
}
