using Quarn.ContentBuilder.Pipeline;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>
/// Opens the built files with the client's own readers, in a host that never takes a step. In the game, a file that cannot be read shows
/// only as an endless loading screen.
/// </summary>
internal static class PackageReader
{
    public static void Check(Package package)
    {
        var builtIn = package.Products.Single(product => product.Output == Output.BuiltIn);
        if (builtIn.Content == null)
            return;

        // What was made of wrong rows would only repeat their mistakes in worse words.
        Product[] wanted = [.. package.Products.Where(product => product.IsNew && product.Content != null && (product == builtIn || !package.Problems.HasErrors))];
        var folder = Directory.CreateTempSubdirectory("quarn-content-");
        var (output, errors) = (Console.Out, Console.Error);
        try
        {
            // The readers' complaints become problems; the rest of their talk would only hide those.
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            File.WriteAllBytes(Path.Combine(folder.FullName, builtIn.Output.Path), builtIn.Content);
            using var host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly], ContentFolder = folder.FullName, Seed = 0 });
            foreach (var product in wanted)
                Read(new Inspection(package.Sources, product));
        }
        finally
        {
            Console.SetOut(output);
            Console.SetError(errors);
            folder.Delete(recursive: true);
        }
    }

    private static void Read(Inspection inspection)
    {
        EngineConsole.Received += OnLine;
        try
        {
            inspection.Product.Output.Inspect(inspection);
        }
        catch (Exception failure)
        {
            inspection.Error($"The game cannot read it: {failure}");
        }
        finally
        {
            EngineConsole.Received -= OnLine;
        }

        void OnLine(string text, string stack, LogKind kind)
        {
            if (kind != LogKind.Log)
                inspection.TakeComplaint(text);
        }
    }
}
