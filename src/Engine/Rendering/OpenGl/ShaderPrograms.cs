/*
 * Compiles a shader variant when its source and features are first asked for and returns the same
 * program from then on. Callers therefore share its uniform values too, and those set by one are
 * still there for the next.
 */
namespace Quarn.Engine;

/// <summary>The cache of compiled shader variants of the current context.</summary>
internal sealed class ShaderPrograms : IDisposable
{
    private readonly Dictionary<Variant, ShaderProgram> programs = [];

    public ShaderProgram Get(string source, ShaderFeatures features)
    {
        var variant = new Variant(source, (int)features);
        if (!programs.TryGetValue(variant, out var program))
            programs.Add(variant, program = new ShaderProgram(source, features));
        return program;
    }

    public void Dispose()
    {
        foreach (var program in programs.Values)
            program.Dispose();
    }

    private readonly record struct Variant(string Source, int Features);
}
