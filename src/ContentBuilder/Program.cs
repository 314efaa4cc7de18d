using Quarn.ContentBuilder;

// dotnet run --project src/ContentBuilder -- <verb> [arguments]
switch (args)
{
    case []:
        return 0;
    case ["show", var path]:
        return Show.Run(path);
    default:
        Console.Error.WriteLine("Verbs: show <file>");
        return 2;
}
