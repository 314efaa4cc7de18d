using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.ReadBack;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>All files of the game's content, checked and still in memory.</summary>
internal sealed class Package
{
    private Package(Sources sources, Product[] products)
    {
        Sources = sources;
        Products = products;
    }

    public Sources Sources { get; }

    /// <summary>The results in the order of the sources, regardless of which finished first.</summary>
    public IReadOnlyList<Product> Products { get; }

    public Problems Problems => Sources.Problems;

    /// <param name="kept">Returns an earlier build's result for an output, if it is still up to date.</param>
    public static Package Make(SourceFiles files, Func<Output, SourceFiles, Product?>? kept = null)
    {
        // The bundles come first: their names follow from their content, and the others hold these names.
        var bundles = MakeAll([.. Output.Bundles(new Sources(files))], files, kept);
        files = files.With(bundles);
        var sources = new Sources(files);
        var others = MakeAll([.. Output.Deploy(sources), Output.BuiltIn], files, kept);
        foreach (var rule in Catalog.Rules)
            sources.Run(rule);

        var package = new Package(sources, [.. others[..^1], .. bundles, others[^1]]);
        package.CollectProblems();
        PackageReader.Check(package);
        return package;
    }

    /// <summary>The bundle that a row names.</summary>
    public byte[]? Bundle(string table, string name)
    {
        string? path = BundleKind.Of(table)?.PathOf(name);
        return Products.FirstOrDefault(product => product.Output.Path == path)?.Content;
    }

    /// <summary>All files by path, with the file list as the last entry. Only for a package without errors.</summary>
    public OrderedDictionary<string, byte[]> Files()
    {
        var files = new OrderedDictionary<string, byte[]>(Products.Select(product => KeyValuePair.Create(product.Path, product.Content!)));
        var release = Sources.Release;
        files.Add(ContentPackage.ListFile, ContentPackage.WriteList(release.Deploy, release.Date, files.Where(file => file.Key != Output.BuiltIn.Path)));
        return files;
    }

    private static Product[] MakeAll(Output[] outputs, SourceFiles files, Func<Output, SourceFiles, Product?>? kept)
    {
        var jobs = Array.ConvertAll(outputs, output => new Lazy<Product>(() => kept?.Invoke(output, files) ?? Product.Make(output, files)));
        var others = Task.Run(() => Parallel.ForEach(jobs.Where((_, i) => !outputs[i].NeedsEngine), job => _ = job.Value));
        foreach (var job in jobs.Where((_, i) => outputs[i].NeedsEngine))
            _ = job.Value;
        others.Wait();
        return Array.ConvertAll(jobs, job => job.Value);
    }

    private void CollectProblems()
    {
        foreach (var problem in Products.SelectMany(product => product.Problems))
            Problems.Add(problem);
        if (Problems.HasErrors)
            return;
        foreach (var product in Products.Where(product => product.Content == null))
            Problems.Add(product.Output.Source, 0, $"{product.Output.Path} cannot be made, and no rule knows why. {product.Failure}");
    }
}
