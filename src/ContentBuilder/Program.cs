/*
 * Takes the two folder options out of the arguments, then matches the remaining words as a whole
 * against the verbs. Checking and drawing make the package in memory from a fresh snapshot of the
 * sources, and only the build verb uses the output folder. Problems go to the error stream through
 * Report, which also gives the exit code: 0 or 1, with 2 kept for a wrong command line and a
 * separate code for graphics failures.
 */
using System.Globalization;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Sheet;

const string usage = """
    dotnet run --project src/ContentBuilder -- <verb> [--content <folder>] [--output <folder>]
      build              checks, then writes what has changed
      check [--strict]   checks only; strict also fails on advice
      show <file>        prints a table or language file as JSON
      sheet <file.png>   one picture of all models, icons, levels and sounds
      look <folder>      each level through the game's camera, upright and wide
    """;

// Messages show numbers as the sources have to write them.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

List<string> words = [.. args];
// Both options have to be gone before the switch, whose patterns match the complete word list.
string sourceFolder = TakeOption("--content") ?? Folders.Sources;
string outputFolder = TakeOption("--output") ?? Folders.Output;
try
{
    switch (words)
    {
        case [] or ["build"]:
            var build = Build.Run(sourceFolder, outputFolder);
            if (build.Written.Count > 0)
                Console.WriteLine(build.Written.Count > 5 ? $"Content: wrote {build.Written.Count} files." : $"Content: wrote {string.Join(", ", build.Written)}.");
            return Report(build.Problems, isStrict: false);
        case ["check"] or ["check", "--strict"]:
            var problems = Package.Make(SourceFiles.Read(sourceFolder)).Problems;
            if (problems.All.Count == 0)
                Console.WriteLine("Content: nothing is wrong.");
            // The count is 2 only if "--strict" follows the verb.
            return Report(problems, isStrict: words.Count == 2);
        case ["show", var path]:
            return Show.Run(path);
        case ["sheet", var path]:
            return Draw(package => Sheet.Save(package, path));
        case ["look", var folder]:
            return Draw(package => Look.Save(package, folder));
        default:
            // An option without its value lands here too: in "build --content" nothing is removed,
            // so two words remain and no pattern fits.
            Console.Error.WriteLine(usage);
            return 2;
    }
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return 1;
}
catch (GraphicsException error)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return GraphicsException.ExitCode;
}

// A picture helps most while something is still wrong, so it shows whatever could be made.
int Draw(Action<Package> draw)
{
    var package = Package.Make(SourceFiles.Read(sourceFolder));
    // Reported before drawing, so that the problems are printed even if drawing throws.
    int exitCode = Report(package.Problems, isStrict: false);
    draw(package);
    return exitCode;
}

string? TakeOption(string name)
{
    int index = words.IndexOf(name);
    if (index < 0 || index == words.Count - 1)
        return null;
    string value = words[index + 1];
    words.RemoveRange(index, 2);
    return value;
}

static int Report(Problems problems, bool isStrict)
{
    foreach (var problem in problems.Sorted)
        Console.Error.WriteLine(problem);
    // Errors give 1 in either mode; mere advice does so only in strict mode.
    return problems.HasErrors || isStrict && problems.All.Count > 0 ? 1 : 0;
}
