/*
 * Lets another session start in the same process: EngineSession.Dispose resets the game's
 * assemblies first, then the engine's own.
 */
using System.Reflection;

namespace Quarn.Engine;

/// <summary>Resets static fields by calling all <see cref="ResetsStaticsAttribute"/> methods, since .NET never runs a static constructor twice.</summary>
internal static class StaticState
{
    public static void Reset(IEnumerable<Assembly> assemblies)
    {
        foreach (Type type in assemblies.SelectMany(assembly => assembly.GetTypes()))
        {
            // A method of an open generic type cannot be invoked.
            if (type.ContainsGenericParameters)
                continue;
            foreach (MethodInfo method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.IsDefined(typeof(ResetsStaticsAttribute)))
                    Call(method);
            }
        }
    }

    private static void Call(MethodInfo method)
    {
        try
        {
            // No arguments are passed, so a reset method must take none. Its exception arrives
            // unwrapped and is logged, and the remaining resets still run.
            method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception);
        }
    }
}
