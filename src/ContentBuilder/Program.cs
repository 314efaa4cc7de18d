using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Sheet;

// dotnet run --project src/ContentBuilder -- <verb> [arguments]; the build itself calls it without any.
switch (args)
{
    case [] or ["build"]:
        return Build.Run();
    case ["show", var path]:
        return Show.Run(path);
    case ["sheet", var path]:
        return Sheet.Run(Build.SourceFolder, path);
    case ["look", var folder]:
        return Look.Run(Build.SourceFolder, folder);
    default:
        Console.Error.WriteLine("Verbs: build, show <file>, sheet <file.png>, look <folder>");
        return 2;
}
