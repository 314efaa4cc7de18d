using Quarn.Benchmarks;

// dotnet run -c Release --project benchmarks -- <topic> [arguments]
var topics = new SortedDictionary<string, Func<string[], int>>(StringComparer.Ordinal)
{
    ["save-kills"] = SaveKills.Run,
};

if (args.Length > 0 && topics.TryGetValue(args[0], out var run))
    return run(args[1..]);

Console.Error.WriteLine("Topics: " + string.Join(", ", topics.Keys));
return 2;
