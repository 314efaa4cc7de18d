namespace Quarn.Engine;

/// <summary>The compiled variants of the present context.</summary>
internal sealed class ShaderPrograms : IDisposable
{
    private readonly Dictionary<(string Source, ShaderFeatures Features), ShaderProgram> programs = [];

    public ShaderProgram Get(string source, ShaderFeatures features)
    {
        if (!programs.TryGetValue((source, features), out var program))
            programs.Add((source, features), program = new ShaderProgram(source, features));
        return program;
    }

    public void Dispose()
    {
        foreach (var program in programs.Values)
            program.Dispose();
    }
}
