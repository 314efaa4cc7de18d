/*
 * Walks through the concrete component types of the client assembly, adds each to a fresh object
 * and copies it. Failures are gathered first, so one run names all types that break.
 */
using System.Reflection;

namespace Quarn.Game.Tests;

public sealed class ComponentCopyTests
{
    [Fact]
    public void EveryComponentOfTheGameCanBeMadeAndCopied()
    {
        // Without a host these are templates, in which nothing runs.
        var failures = new List<string>();
        foreach (Type type in Assembly.Load("Quarn.Client").GetTypes())
        {
            // Abstract classes and open generic types cannot be constructed.
            if (!typeof(Component).IsAssignableFrom(type) || type.IsAbstract || type.ContainsGenericParameters)
                continue;
            try
            {
                EngineObject.Instantiate(new SceneObject("template").AddComponent(type));
            }
            catch (Exception exception)
            {
                failures.Add($"{type}: {exception.Message}");
            }
        }

        Assert.True(failures.Count == 0, string.Join(Environment.NewLine, failures));
    }
}
