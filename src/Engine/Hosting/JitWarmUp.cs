using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarn.Engine;

/// <summary>
/// Compiles the methods of some assemblies on a background thread while the game loads. Without it the first swallowed thing,
/// the first enemy and the first shot each stall a frame for the JIT compiler. It runs none of the methods.
/// </summary>
internal static class JitWarmUp
{
    private const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    public static void Start(IEnumerable<Assembly> assemblies) => Background.Start(() =>
    {
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => !type.ContainsGenericParameters))
        {
            foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared & ~BindingFlags.Static)))
            {
                if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    });
}
