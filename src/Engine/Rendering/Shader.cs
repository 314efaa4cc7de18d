using System.Numerics;

namespace Quarn.Engine;

[Placeholder("drawing")]
public sealed class Shader : EngineObject
{
    internal Shader() { }

    public bool IsSupported => true;

    public int PropertyCount => 0;

    public static Shader? Find(string name) => null;

    public string PropertyName(int i) => "";

    public int PropertyKind(int i) => 0;

    public float DefaultFloat(int i) => 0;

    public Vector4 DefaultVector(int i) => default;
}
