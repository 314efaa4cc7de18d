/*
 * Describes an animation bundle's controller as plain records that ToJson writes in the format of
 * BundleMeta. The top record holds clips, parameters and layers, and each layer holds its own
 * states and transitions. Arrays and texts start out empty instead of null.
 */
namespace ObrelBundles;

/// <summary>An animation bundle's metadata about its controller and clips.</summary>
public sealed class AnimatorData
{
    public string name = "";
    public AnimatorLayerData[] layers = [];
    public AnimatorClipDataEntry[] clips = [];
    public AnimatorParameter[] parameters = [];

    /// <summary>
    /// Members that are null are left out of the text, while empty arrays are written.
    /// </summary>
    public string ToJson() => BundleMeta.Write(this);

    public override string ToString() => name;
}

public sealed class AnimatorLayerData
{
    public string name = "";
    public AnimatorTransitionData[] transitions = [];
    public AnimatorStateData[] states = [];
}

/// <summary>
/// The clip and the transitions are held as numbers, not as nested records, and nothing here checks
/// them.
/// </summary>
public sealed class AnimatorStateData
{
    public int id;
    public string name = "";
    public int clip;
    public int[] transitions = [];
}

public sealed class AnimatorTransitionData
{
    public int id;
    public int fromState;
    public int toState;
    public float duration;
    public float exitTime;
    public bool hasExitTime;
    public float offset;
}

public class AnimatorClipDataEntry
{
    public int id;
    public string name = "";
    public float duration;
    public AnimatorEventData[] events = [];
    public bool loop;

    public override string ToString() => "Clip " + name;
}

public sealed class AnimatorEventData
{
    public int id;
    public string name = "";
    public float moment;
}

public sealed class AnimatorParameter
{
    public string name = "";
    public string type = "";

    public override string ToString() => $"Parameter {name} ({type})";
}
