/*
 * Compares the names listed in TypeTable with the classes and methods that reflection finds in the
 * client assembly, and checks the scanners that answer such questions. The same question goes to a
 * cached and a dynamic scanner, and Ask, Sorted and Methods bring the answers into a form that can
 * be compared. Family is a scanner with a fixed answer, used to check how AssemblyScannerUtils
 * orders, creates and filters classes.
 */
using System.Reflection;
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Core;

public sealed class TypeTableTests
{
    /// <summary>
    /// Static and non-public methods are included, because the listed debug methods may be either.
    /// </summary>
    private const BindingFlags AnyMethod = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Assembly Client = typeof(Context).Assembly;

    /// <summary>
    /// The numbers are lower limits: adding classes passes, while losing enough of them fails.
    /// Raise them when the table grows, or later losses stay hidden below the limit.
    /// </summary>
    [Fact]
    public void NothingHasDroppedOutOfTheTable()
    {
        var families = TypeTable.Sections.Where(section => section.Key.StartsWith("classes of ")).ToArray();
        AssertAtLeast(36, families.Length);
        AssertAtLeast(26, families.Count(family => family.Value.Count > 0));
        // An entry is either "id = name" or just a name, and the part after the last " = " is the
        // name in both cases. Distinct counts a class listed under several headings once.
        AssertAtLeast(403, families.SelectMany(family => family.Value).Select(entry => entry.Split(" = ")[^1]).Distinct().Count());
        AssertAtLeast(179, TypeTable.Sections["classes of IContextInstance"].Count);
        AssertAtLeast(25, TypeTable.Sections["marked DeveloperSettingsAttribute"].Count);
        AssertAtLeast(6, TypeTable.Sections["methods ObrelEngine.Utils.DebugMethodArgumentsAttribute"].Count);
        AssertAtLeast(32, TypeTable.Sections["methods ObrelEngine.Utils.DebugMethodAttribute"].Count);

        static void AssertAtLeast(int least, int count) => Assert.InRange(count, least, int.MaxValue);
    }

    /// <summary>A class that is missing here was given another name, base, id or namespace than the one it is found by.</summary>
    [Fact]
    public void TheTableAgreesWithTheClassesThatExist()
    {
        foreach (var heading in TypeTable.Sections.Keys.Where(heading => heading.StartsWith("classes of ")))
        {
            // The text after the prefix is the full name of the base type. GetType returns null
            // for an unknown name, which the next line turns into a readable failure.
            var asked = Client.GetType(heading["classes of ".Length..]);
            Assert.True(asked != null, $"The base of \"{heading}\" does not exist.");

            // Services that only we know join this family, and nobody asks for it.
            if (asked == typeof(IContextInstance))
                continue;
            Assert.True(asked.IsDefined(typeof(CachedTypeAttribute), false), $"{asked} is not marked with CachedType.");
            // The heading stands on both sides only so that a failure shows which family differs.
            Assert.Equal((heading, Sorted(Ask(new DynamicAssemblyScanner(), asked))), (heading, Sorted(Ask(new CachedAssemblyScanner(), asked))));
        }

        Assert.Equal(
            Sorted(new DynamicAssemblyScanner().GetAllTypesWithAttribute<DeveloperSettingsAttribute>()),
            Sorted(new CachedAssemblyScanner().GetAllTypesWithAttribute<DeveloperSettingsAttribute>()));
        // Methods are compared as "Class.Method" names.
        Assert.Equal(Methods<DebugMethodAttribute>(new DynamicAssemblyScanner()), Methods<DebugMethodAttribute>(new CachedAssemblyScanner()));
        Assert.Equal(
            Methods<DebugMethodArgumentsAttribute>(new DynamicAssemblyScanner()),
            Methods<DebugMethodArgumentsAttribute>(new CachedAssemblyScanner()));
    }

    /// <summary>The game skips a name that it cannot resolve, so a renamed class or method would drop out unnoticed.</summary>
    [Fact]
    public void EveryListedNameExists()
    {
        // A lookup and not a dictionary, since nested classes can share a short name. An unknown
        // name gives an empty group instead of an exception.
        var byShortName = Client.GetTypes().ToLookup(type => type.Name);
        // A method entry must have exactly two parts, as in "Owner.Method", and the owner must
        // have that method. A class entry must not be an open generic, and it may be abstract only
        // under a "marked " heading.
        bool Exists(string heading, string name) => heading.StartsWith("methods ")
            ? name.Split('.') is [var owner, var method] && byShortName[owner].SingleOrDefault()?.GetMethod(method, AnyMethod) != null
            : Client.GetType(name) is { ContainsGenericParameters: false } type && (!type.IsAbstract || heading.StartsWith("marked "));

        var missing =
            from section in TypeTable.Sections
            from entry in section.Value
            let name = entry.Split(" = ")[^1]
            where !Exists(section.Key, name)
            select name;

        // The one exception: this debug method is listed, but its class has no such method, and the debug menu skips it.
        Assert.Equal("ConditionsDebugLog.FulfillObject", string.Join(", ", missing));
    }

    [Fact]
    public void UnlistedQuestionsHaveEmptyAnswersOrFail()
    {
        // The cached scanner has no list for Context and answers with an empty map, while the
        // dynamic one throws for a type without the marker.
        Assert.Empty(new CachedAssemblyScanner().GetTypesMapByNameSafe<Context>());
        var dynamic = new DynamicAssemblyScanner();
        Assert.Throws<TypeLoadException>(() => dynamic.GetTypesMapByNameSafe<Context>());
        // Lifts the check for a single call. The first question afterwards is answered and the
        // next one throws again.
        dynamic.TrySetEditorNextCall(true);
        Assert.Equal([typeof(Context)], dynamic.GetTypesMapByNameSafe<Context>().Values);
        Assert.Throws<TypeLoadException>(() => dynamic.GetTypesMapByNameSafe<Context>());
    }

    /// <summary>
    /// Accepts the full name, with or without assembly details, and the short name. A short name
    /// followed by an empty assembly part finds nothing, and neither does an empty name.
    /// </summary>
    [Theory]
    [InlineData("System.String", typeof(string))]
    [InlineData("System.String, System.Private.CoreLib", typeof(string))]
    [InlineData("ObrelEngine.Utils.IdAttribute, Quarn.Client, Version=1.0.0.0", typeof(IdAttribute))]
    [InlineData("IdAttribute", typeof(IdAttribute))]
    [InlineData("IdAttribute, ", null)]
    [InlineData("", null)]
    public void TheDynamicScannerFindsATypeByAnyOfItsNames(string name, Type? expected) =>
        Assert.Equal(expected, new DynamicAssemblyScanner().GetTypeByName(name));

    [Fact]
    public void TheDynamicScannerCanSkipTheCheckForTheMarker()
    {
        var scanner = new DynamicAssemblyScanner();
        // The pattern is a regular expression in which the dot stands for one character, here the
        // "s".
        Assert.Equal([typeof(JsonPrefs)], scanner.Find(new("^JsonPref.$")));
        Assert.Throws<TypeLoadException>(scanner.GetAllTypes<IPrefs>);
        // Drops the demand for the marker, so the question that threw a line earlier is answered.
        // Classes of the engine stay out until includeEngine is set too.
        scanner.includeLinkedAssemblies = true;
        Assert.Contains(typeof(JsonPrefs), scanner.GetAllTypes<IPrefs>());
        Assert.DoesNotContain(typeof(Camera), scanner.GetAllTypes<Component>());
        scanner.includeEngine = true;
        Assert.Contains(typeof(Camera), scanner.GetAllTypes<Component>());
    }

    /// <summary>
    /// Classes without a sort value stand between First at -1 and Nullable at 5, in the order of
    /// the map. Broken is missing because its constructor throws, and Stream because it is
    /// abstract.
    /// </summary>
    [Fact]
    public void InstancesComeInSortOrderWithoutThoseThatFail()
    {
        var made = AssemblyScannerUtils.CreateInstances<object>(new Family());
        Assert.Equal(
            [typeof(First), typeof(Plain), typeof(IdInFront), typeof(Plain), typeof(Nullable), typeof(Last)], made.Select(item => item.GetType()));
        // Only keys that read as whole numbers are kept: " +12 " becomes 12 despite its spaces and
        // sign, and names such as "Last" are dropped.
        Assert.Equal([-3, 12], AssemblyScannerUtils.GetTypesMap<object>(new Family()).Keys);
    }

    /// <summary>
    /// The asked type is known only at run time, so the generic method is closed over it by
    /// reflection. It is looked up on the scanner's own class, which must therefore have it as a
    /// public method.
    /// </summary>
    private static Dictionary<string, Type> Ask(IAssemblyScanner scanner, Type asked) =>
        (Dictionary<string, Type>)scanner.GetType().GetMethod(nameof(scanner.GetTypesMapByNameSafe))!.MakeGenericMethod(asked).Invoke(scanner, null)!;

    /// <summary>
    /// Makes one text of the map, sorted by ordinal comparison, so that neither the map's order nor
    /// the culture affects the result.
    /// </summary>
    private static string Sorted(Dictionary<string, Type> map) =>
        string.Join('\n', map.Select(entry => $"{entry.Key} = {entry.Value.FullName}").Order(StringComparer.Ordinal));

    private static IEnumerable<string> Methods<T>(IAssemblyScanner scanner) where T : Attribute
    {
        // The answer comes back through args. With sync set, the methods can be read right after
        // the call.
        var args = new ScannerArgs { sync = true, flags = AnyMethod };
        scanner.GetMethodsWithAttribute<T>(args);
        // Overloads share one name here, so Distinct folds them into one entry.
        return args.methods.OfType<MethodInfo>().Select(method => $"{method.DeclaringType!.Name}.{method.Name}").Distinct().Order();
    }

    private sealed class Family : IAssemblyScanner
    {
        public bool Enabled => true;

        public bool TrySetEditorNextCall(bool enabled) => false;

        public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => [];

        public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute => args.methods = [];

        /// <summary>
        /// Ignores T. The entries are deliberately out of sort order and mix numeric keys, plain
        /// names, a class listed twice and two that cannot be created.
        /// </summary>
        public Dictionary<string, Type> GetTypesMapByNameSafe<T>() => new()
        {
            ["Last"] = typeof(Last),
            ["-3"] = typeof(Plain),
            [" +12 "] = typeof(IdInFront),
            ["Broken"] = typeof(Broken),
            ["Other"] = typeof(Plain),
            ["Abstract"] = typeof(Stream),
            ["Nullable"] = typeof(Nullable),
            ["First"] = typeof(First),
        };
    }

    private sealed class Plain;

    [Sort(-1)]
    private sealed class First;

    /// <summary>Its nullable members make the compiler put markers of its own in front.</summary>
    [Sort(5)]
    private sealed class Nullable
    {
        public string? text = null;
        public string name = "";
        public string? this[int index] => text ?? name[index..];
    }

    /// <summary>
    /// Listed first in the map but created last, so the order has to come from this value.
    /// </summary>
    [Sort(10)]
    private sealed class Last;

    /// <summary>
    /// The 7 has no effect behind the Id: the class comes out between the two unsorted Plain
    /// entries and ahead of Nullable with its 5.
    /// </summary>
    [Id(3), Sort(7)]
    private sealed class IdInFront;

    private sealed class Broken
    {
        public Broken() => throw new NotSupportedException();
    }
}
