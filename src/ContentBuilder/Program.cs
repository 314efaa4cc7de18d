using Quarn.ContentBuilder;

// dotnet run --project src/ContentBuilder -- <verb> [arguments]; the build itself calls it without any.
switch (args)
{
    case [] or ["build"]:
        return Build.Run();
    case ["show", var path]:
        return Show.Run(path);
    default:
        Console.Error.WriteLine("Verbs: build, show <file>");
        return 2;
}
