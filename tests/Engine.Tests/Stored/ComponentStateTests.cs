/*
 * Searches the engine assembly by reflection for component state that copies and scene files would
 * lose, and for stored fields of a kind that can't be stored. New engine types are covered without
 * a change here.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarn.Engine.Tests.Stored;

public sealed class ComponentStateTests
{
    /// <summary>A copy and a scene file take stored fields only, so whatever anybody may set has to lie in one.</summary>
    [Fact]
    public void WhatCanBeSetOnAnEngineComponentIsStored()
    {
        // Looks at auto-properties with a public setter, known by the compiler-generated
        // attribute. Their value lies in a field named like "<Speed>k__BackingField", which must
        // carry [Stored]; the names of those that don't form the failure message.
        IEnumerable<string> lost =
            from type in typeof(Component).Assembly.GetTypes()
            where typeof(Component).IsAssignableFrom(type)
            from property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            where property.SetMethod is { IsPublic: true } setter && setter.IsDefined(typeof(CompilerGeneratedAttribute))
            let field = type.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic)
            where field != null && !field.IsDefined(typeof(StoredAttribute))
            select $"{type.Name}.{property.Name}";
        Assert.True(!lost.Any(), string.Join(", ", lost));
    }

    [Fact]
    public void EveryStoredFieldHasAKindThatCanBeStored()
    {
        foreach (Type type in typeof(Component).Assembly.GetTypes())
        {
            // Open generic types are left out, as their fields may have no definite type. A null
            // value means that no kind was found for the field.
            if (!type.ContainsGenericParameters && type.IsClass)
                Assert.All(StoredType.Of(type).Fields, field => Assert.NotNull(field.Value));
        }
    }
}
