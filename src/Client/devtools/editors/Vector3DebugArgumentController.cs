/*
 * Edits a vector argument in a single field but keeps it in the preferences as three separate
 * floats.
 */
using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>Edits a vector as "x;y;z".</summary>
[Id("Vector3")]
public sealed class Vector3DebugArgumentController() : DebugArgumentController<Vector3>(leastWidth: 60)
{
    protected override string Text => Vector3Utils.ToString(value_);

    /// <summary>
    /// A key of "pos" gives the entries "pos.x", "pos.y" and "pos.z"; TryRestore must read the same
    /// suffixes.
    /// </summary>
    public override void TrySave()
    {
        Prefs.SetFloat(key + ".x", value_.X);
        Prefs.SetFloat(key + ".y", value_.Y);
        Prefs.SetFloat(key + ".z", value_.Z);
    }

    public override void TryRestore() => value_ = new Vector3(Prefs.GetFloat(key + ".x"), Prefs.GetFloat(key + ".y"), Prefs.GetFloat(key + ".z"));

    protected override Vector3 Field(IMGUILayout layout, float width) => layout.Vector3Field("", value_, styles.input, width);
}
