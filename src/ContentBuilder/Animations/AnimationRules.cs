/*
 * Checks the clips that a figure's animation file describes and reports problems at their place in
 * that file. Read parses the file and runs the checks that need nothing else, and AnimationBundles
 * builds only what it returns. CheckOnMob reads the file again and compares the clips with the
 * mob's model and navigation speed. An instance serves one file, and its DescriptionCheck gathers
 * the errors that decide whether the source is sound.
 */
using AnimationsModule;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Animations;

/// <summary>Validates a figure's animation clips, by themselves and on the mob that plays them.</summary>
internal sealed class AnimationRules(Sources sources, string file)
{
    private const float LongestClip = 60;
    private const float FarthestValue = 1000;

    private readonly DescriptionCheck check = new(sources, file);

    /// <summary>Reads and validates a figure's clips. Reports problems and returns null if they cannot be built.</summary>
    public static AnimationSource? Read(Sources sources, string name)
    {
        string file = AnimationSource.FileOf(name);
        return sources.Read<AnimationSource>(file) is { } source && new AnimationRules(sources, file).Check(source) ? source : null;
    }

    /// <param name="set">The mob's row of "animations".</param>
    /// <param name="rig">Its row of "item_model".</param>
    public static void CheckOnMob(Sources sources, SourceRow mob, SourceRow set, SourceRow rig)
    {
        string file = AnimationSource.FileOf(set["bundle"]);
        // Goes on only with a source that passed Read, so the lookup of the run clip further down
        // finds its key.
        if (!sources.Exists(file) || Read(sources, set["bundle"]) is not { } source)
            return;
        var rules = new AnimationRules(sources, file);
        if (ModelSource.Find(sources, rig["bundle"]) is { Rig: true } model)
            rules.NodesExist(source, model, rig["bundle"]);

        // The comparison is exact: a rootSpeed of 3.5 against an agent speed of 3.51 already
        // counts as different.
        float speed = source.Clips[AnimationSource.Run].RootSpeed;
        if (mob.Link("nav_mesh_agent") is { } agent)
            agent.Prefer("speed", agent.Float("speed") == speed, $"{speed}, the rootSpeed of \"run\" in {file}: that is what moves {mob}. Make them equal.");
    }

    private bool Check(AnimationSource source)
    {
        HasWhatTheGameAsksFor(source);
        foreach (var (name, clip) in source.Clips)
        {
            // The pattern also rejects a null clip. The other checks are skipped then, because
            // events and moves are measured against the length.
            if (clip is not { Length: > 0 and <= LongestClip })
            {
                Add($"{name}: length needs seconds above 0, and at most {LongestClip}.", name, "length");
                continue;
            }

            foreach (var (raised, seconds) in clip.Events.Where(raised => raised.Value < 0 || raised.Value > clip.Length))
                Add($"{name}: event \"{raised}\" is at {seconds}, needs seconds from 0 to the length, {clip.Length}.", name, "events", raised);
            if (!float.IsFinite(clip.RootSpeed))
                Add($"{name}: rootSpeed is too large. Write units a second.", name, "rootSpeed");
            for (int i = 0; i < clip.Moves.Length; i++)
                CheckMove(name, clip, i);
        }

        // Errors do not end the loop early, so one build shows the problems of all clips together.
        return check.IsSound;
    }

    private void HasWhatTheGameAsksFor(AnimationSource source)
    {
        foreach (string name in (string[])[AnimationSource.Idle, AnimationSource.Run, AnimationSource.Hit])
        {
            bool loops = name != AnimationSource.Hit;
            // The chain reports only the first fault it finds in a clip: a run clip that does not
            // loop gets no word about its rootSpeed until loops is right.
            if (source.Clips.GetValueOrDefault(name) is not { } clip)
                Add($"The clip \"{name}\" is missing: each figure stands, runs and hits. Add it.");
            else if (clip.Loops != loops)
                Add($"{name}: loops needs {(loops ? "true, or the figure freezes" : "false, or the blow never ends")}. Change it.", name, "loops");
            else if (name == AnimationSource.Run && !(clip.RootSpeed > 0))
                Add($"run: rootSpeed is {clip.RootSpeed}, needs more than 0, or the figure runs on the spot. Write the speed of its row in nav_mesh_agent.", name, "rootSpeed");
        }

        // Clips that are not movements have to fit the numbered slots of the Dynamic controller,
        // which BaseControllers creates from the same count.
        int slots = BaseControllerNames.CountSlots(AnimatorControllerType.Dynamic);
        int wanted = source.Clips.Keys.Count(name => !AnimatorOverrideStatesController.IsMovement(name));
        if (wanted > slots)
            Add($"There are {wanted} clips beside those that walk and run, but a figure has room for {slots}. Remove some.");
    }

    private void CheckMove(string name, ClipSource clip, int number)
    {
        string place = $"{name}, move {number + 1}";
        // The pattern has to come first, since the tests after it read the move, which may be
        // null. FaultOf relies on what passes here: at least one node, and curves that have keys.
        if (clip.Moves[number] is not { Nodes.Length: > 0, Lag: >= 0 and <= LongestClip } move || move.Nodes.Contains(null) || !move.Curves().Any())
        {
            Add($"{place} needs nodes, a lag of 0 or more, and a curve such as \"ahead\": [[0, 0], [0.1, 0.2], [0.3, 0]].", name, "moves", number);
            return;
        }

        foreach (var (curve, keys) in move.Curves())
        {
            if (FaultOf(keys, clip, move) is { } fault)
                Add($"{place}: {curve} {fault}", name, "moves", number, curve);
        }
    }

    private static string? FaultOf(float[][] keys, ClipSource clip, Move move)
    {
        // A key is exactly two numbers, and seconds must rise strictly. Keys at 0 and 0 again
        // fail, because ClipBuilder divides by the time between keys.
        if (!Array.TrueForAll(keys, key => key is [>= 0, > -FarthestValue and < FarthestValue]) || keys.Zip(keys.Skip(1)).Any(pair => pair.First[0] >= pair.Second[0]))
            return "needs pairs of [seconds, value], with seconds that rise from 0.";
        // Each node runs Lag seconds behind the one before it: keys up to 0.3 with a lag of 0.05
        // over 4 nodes end at 0.3 + 0.05 * 3 = 0.45. In a looping clip ClipBuilder wraps late
        // nodes around, so only the keys count.
        float lastEnd = keys[^1][0] + (clip.Loops ? 0 : move.Lag * (move.Nodes.Length - 1));
        // The small margin keeps float rounding in that sum from failing a curve that ends exactly
        // with the clip.
        if (lastEnd > clip.Length + 0.001f)
            return $"ends at {lastEnd:0.0##} for the last node, after the clip's length of {clip.Length}. End it earlier, or make the clip longer.";
        if (clip.Loops && keys[0][1] != keys[^1][1])
            return $"begins with {keys[0][1]} and ends with {keys[^1][1]}, so the figure would jump at each lap. Make both equal.";
        return null;
    }

    private void NodesExist(AnimationSource source, ModelSource rig, string rigName)
    {
        string[] nodes = [.. ModelBuilder.NodesOfRig(rig)];

        // Another figure may have all that this animation moves, so it is the model that differs.
        string Remedy(string node) => node.StartsWith("plate ", StringComparison.Ordinal)
            ? $"It has only {nodes.Length - rig.Anchors.Count} plates: add some, or give the figure an animation of its own."
            : Spelling.Suggest(node, nodes);

        foreach (var (name, clip) in source.Clips)
        {
            foreach (var (number, move) in clip.Moves.Index())
            {
                // Except also drops duplicates, so a missing node that a move names twice is
                // reported once.
                foreach (string node in move.Nodes.Except(nodes))
                    Add($"{name}: {ModelSource.FileOf(rigName)} has no node \"{node}\". {Remedy(node)}", name, "moves", number, "nodes");
            }
        }
    }

    /// <summary>
    /// The path leads from the root of the file to the faulty value, with indices from 0, while
    /// messages count moves from 1. Without a path, as for a missing clip, the error points at
    /// "clips" itself.
    /// </summary>
    private void Add(string text, params object[] pathInClips) => check.Error(text, ["clips", .. pathInClips]);
}
