using System.Diagnostics.CodeAnalysis;

namespace Quarn.Engine;

/// <summary>Maps originals to their copies, so that references into a copied subtree point into the copy.</summary>
internal sealed class CopyMap
{
    private readonly Dictionary<EngineObject, EngineObject> copies = [];

    public void Add(EngineObject original, EngineObject copy) => copies.Add(original, copy);

    [return: NotNullIfNotNull(nameof(original))]
    public EngineObject? Of(EngineObject? original) =>
        original != null && copies.TryGetValue(original, out EngineObject? copy) ? copy : original;

    public void Clear() => copies.Clear();
}
