/*
 * Builds one GPU program from an embedded source text and a set of features, and sets its uniforms
 * by name. The constructor compiles the same text twice, once for each stage, links the results
 * and looks up the location of each active uniform, so that the Set methods need only a
 * dictionary. Uniforms belong to the program in use: call Use before Set. A driver that refuses to
 * compile or link ends in a GraphicsException with its log.
 */
using System.Numerics;
using System.Text;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>One compiled variant of a shader's source.</summary>
internal sealed class ShaderProgram : GpuResource
{
    private readonly uint program;
    /// <summary>
    /// Uniform locations by name, with arrays under their plain name.
    /// </summary>
    private readonly Dictionary<string, int> places = [];

    public ShaderProgram(string source, ShaderFeatures features)
    {
        var gl = Graphics.Gl;
        string text = ReadSource(source);
        string defines = Defines(features);
        program = gl.CreateProgram();
        // The version has to come first, so the defines follow it. VERTEX tells the two stages of
        // the shared text apart, and the line directive makes the driver's log count from the
        // start of the source rather than from the defines.
        uint vertex = Compile(gl, ShaderType.VertexShader, $"#version 330 core\n#define VERTEX\n{defines}#line 1\n{text}", source);
        uint fragment = Compile(gl, ShaderType.FragmentShader, $"#version 330 core\n{defines}#line 1\n{text}", source);
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        gl.LinkProgram(program);
        // An attached shader is only marked for deletion here and goes away with the program.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw GraphicsException.RefusedByDriver($"to link the shader '{source}' ({features})", gl.GetProgramInfoLog(program));

        int count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        // Linking drops uniforms that the variant does not use, so they get no entry. A driver
        // reports an array by its first element: "lights[0]" would be stored as "lights".
        for (uint i = 0; i < count; i++)
        {
            string name = gl.GetActiveUniform(program, i, out _, out _);
            places[name.Replace("[0]", "")] = gl.GetUniformLocation(program, name);
        }

        // The texture units never change, so they are set once, and the program must be in use for
        // that. ShadowMap binds its texture to unit 1.
        gl.UseProgram(program);
        Set("picture", 0);
        Set("shadowMap", 1);
    }

    /// <summary>The number of the view whose uniforms it currently holds; see <see cref="WorldPainter"/>.</summary>
    public int ViewNumber { get; set; }

    public void Use() => Graphics.Gl.UseProgram(program);

    // Values that this variant has no use for are left out in silence.
    public void Set(string name, int value)
    {
        if (places.TryGetValue(name, out int place))
            Graphics.Gl.Uniform1(place, value);
    }

    public void Set(string name, float value)
    {
        if (places.TryGetValue(name, out int place))
            Graphics.Gl.Uniform1(place, value);
    }

    public void Set(string name, Vector2 value)
    {
        if (places.TryGetValue(name, out int place))
            Graphics.Gl.Uniform2(place, value.X, value.Y);
    }

    public void Set(string name, Vector3 value)
    {
        if (places.TryGetValue(name, out int place))
            Graphics.Gl.Uniform3(place, value.X, value.Y, value.Z);
    }

    public void Set(string name, Color value) => Set(name, new Vector3(value.R, value.G, value.B));

    public void Set(string name, Vector4 value)
    {
        if (places.TryGetValue(name, out int place))
            Graphics.Gl.Uniform4(place, value.X, value.Y, value.Z, value.W);
    }

    /// <summary>
    /// Fills an array uniform from its first element on; elements past the given values keep what
    /// they held, and an empty span changes nothing.
    /// </summary>
    public unsafe void Set(string name, ReadOnlySpan<Vector3> values)
    {
        if (!places.TryGetValue(name, out int place) || values.IsEmpty)
            return;
        fixed (Vector3* first = values)
            Graphics.Gl.Uniform3(place, (uint)values.Length, (float*)first);
    }

    /// <summary>
    /// The matrix lies in memory row by row and OpenGL reads it column by column. Without a
    /// transpose each row becomes a column, so matrix times column vector in the shader equals row
    /// vector times matrix on the CPU.
    /// </summary>
    public unsafe void Set(string name, Matrix4x4 value)
    {
        if (places.TryGetValue(name, out int place))
            Graphics.Gl.UniformMatrix4(place, 1, false, (float*)&value);
    }

    protected override void Release(GL gl) => gl.DeleteProgram(program);

    private static string ReadSource(string name)
    {
        using var file = typeof(ShaderProgram).Assembly.GetManifestResourceStream($"Shaders.{name}.glsl")
            ?? throw new InvalidOperationException($"The engine has no shader source '{name}'.");
        using var reader = new StreamReader(file);
        return reader.ReadToEnd();
    }

    /// <summary>
    /// Writes one line for each set flag, in the order of their values: Lit | Cut gives "#define
    /// LIT" and then "#define CUT".
    /// </summary>
    private static string Defines(ShaderFeatures features)
    {
        var text = new StringBuilder();
        foreach (var feature in Enum.GetValues<ShaderFeatures>())
        {
            if (feature != ShaderFeatures.None && features.HasFlag(feature))
                text.Append("#define ").Append(feature.ToString().ToUpperInvariant()).Append('\n');
        }

        return text.ToString();
    }

    private static uint Compile(GL gl, ShaderType stage, string text, string source)
    {
        uint shader = gl.CreateShader(stage);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw GraphicsException.RefusedByDriver($"to compile the {stage} '{source}'", gl.GetShaderInfoLog(shader));
        return shader;
    }
}
