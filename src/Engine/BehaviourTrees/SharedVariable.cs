/*
 * Lets tree code create and fill a variable whose value type it learns only at run time, while
 * tasks use the typed Value. Create makes the concrete class, ValueType tells which type its
 * literal has, and Boxed carries that literal in.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A blackboard variable: several tasks of one tree share it by being bound to the same name.</summary>
public abstract class SharedVariable
{
    private protected SharedVariable() { }

    internal abstract Type ValueType { get; }

    internal abstract object? Boxed { get; set; }

    internal static SharedVariable Create(Type type) => (SharedVariable)Activator.CreateInstance(type, nonPublic: true)!;
}

public class SharedVariable<T> : SharedVariable
{
    public T Value { get; set; } = default!;

    internal sealed override Type ValueType => typeof(T);

    internal sealed override object? Boxed
    {
        get => Value;
        // Null or a value of another type gives the default, without conversion: a boxed int 3
        // leaves 0 in a SharedFloat.
        set => Value = value is T typed ? typed : default!;
    }
}

public sealed class SharedBool : SharedVariable<bool>;

public sealed class SharedInt : SharedVariable<int>;

public sealed class SharedFloat : SharedVariable<float>;

public sealed class SharedString : SharedVariable<string?>;

public sealed class SharedVector3 : SharedVariable<Vector3>;

public sealed class SharedSceneObject : SharedVariable<SceneObject?>;

public sealed class SharedTransform : SharedVariable<Transform?>;
