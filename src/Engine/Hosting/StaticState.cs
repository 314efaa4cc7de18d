using System.Reflection;

namespace Quarn.Engine;

/// <summary>Puts static fields back to their first values. The platform does not run a class initialiser twice, hence the marked methods.</summary>
internal static class StaticState
{
    public static void Reset(IEnumerable<Assembly> assemblies)
    {
        foreach (Type type in assemblies.SelectMany(assembly => assembly.GetTypes()))
        {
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
            method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception);
        }
    }
}
