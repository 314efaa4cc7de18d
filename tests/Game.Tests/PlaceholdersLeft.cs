/*
 * Finds the placeholder attributes on types and members of the engine and client assemblies and
 * compares them, as a set of lines, with a text file. Order and repeated lines do not matter.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarn.Game.Tests;

public class PlaceholdersLeft
{
    /// <summary>Whoever fills a placeholder takes it off the list beside this file; the finished game's list is empty.</summary>
    [Fact]
    public void AreExactlyTheListedOnes()
    {
        // Nested types also appear among the members of their outer type. They are dropped there,
        // since GetTypes returns them in their own right.
        var marked =
            from assembly in (Assembly[])[typeof(Component).Assembly, Assembly.Load("Quarn.Client")]
            from type in assembly.GetTypes()
            from member in type.GetMembers(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly).Prepend(type)
            where member is not Type || member == type
            let placeholder = member.GetCustomAttribute<PlaceholderAttribute>(inherit: false)
            where placeholder != null
            select $"{placeholder.Missing}: {type.FullName}{(member == type ? "" : $".{member.Name}")}";
        var found = marked.ToHashSet();
        var listed = File.ReadAllLines(ListPath());
        var wrong = listed.Except(found).Select(line => $"take off \"{line}\"").Concat(found.Except(listed).Select(line => $"add \"{line}\""));
        Assert.True(found.SetEquals(listed), $"The list in {ListPath()} is wrong:\n{string.Join('\n', wrong)}");
    }

    /// <summary>
    /// The compiler fills in the path of this source file, so the list is PlaceholdersLeft.txt
    /// beside it.
    /// </summary>
    private static string ListPath([CallerFilePath] string here = "") => Path.ChangeExtension(here, ".txt");
}
