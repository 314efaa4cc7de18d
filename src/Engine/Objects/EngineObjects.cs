using System.Diagnostics.CodeAnalysis;

namespace Quarn.Engine;

/// <summary>Tells living engine objects from destroyed ones, which stay referenced but are gone.</summary>
public static class EngineObjects
{
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>The object itself while it exists, else null: <c>target.OrNone()?.Name</c>.</summary>
    public static T? OrNone<T>(this T? target) where T : EngineObject => target.Exists() ? target : null;

    /// <summary>For references that are held as object or interface; anything that is no engine object is alive unless null.</summary>
    public static bool IsAlive([NotNullWhen(true)] object? value) => value is EngineObject target ? target.Exists() : value != null;
}
