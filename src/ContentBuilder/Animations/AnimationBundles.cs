using System.Text;
using ObrelBundles;

namespace Quarn.ContentBuilder.Animations;

/// <summary>Builds a figure's animation bundle: a controller and its text description, both from the same clips.</summary>
internal static class AnimationBundles
{
    public static byte[]? Make(Sources sources, string name)
    {
        if (AnimationRules.Read(sources, name) is not { } source)
            return null;

        // The game takes the first state that has what it asks for in its name: "run" has to come before "run_back".
        AnimationClip[] clips = [.. source.Clips.OrderBy(clip => clip.Key.Length).Select(clip => ClipBuilder.Build(clip.Key, clip.Value))];
        var controller = new AnimatorController(clips, new ControllerLayer([.. clips.Select((clip, i) => new ControllerState(clip.Name, i))]));
        using var bundle = new AssetBundleWriter();
        bundle.Add(name + ControllerFile.Extension, ControllerFile.Write(controller));
        bundle.Add("meta.json", Encoding.UTF8.GetBytes(Describe(name, clips).ToJson()));
        return bundle.ToBytes();
    }

    private static AnimatorData Describe(string name, AnimationClip[] clips) => new()
    {
        name = name,
        layers = [new AnimatorLayerData { name = "Base", states = [.. clips.Select((clip, i) => new AnimatorStateData { id = i, name = clip.Name, clip = i })] }],
        clips = [.. clips.Select(Describe)],
    };

    private static AnimatorClipDataEntry Describe(AnimationClip clip, int id) => new()
    {
        id = id,
        name = clip.Name,
        duration = clip.Length,
        loop = clip.Loops,
        events = [.. clip.Events.Select((raised, i) => new AnimatorEventData { id = i, name = raised.Name, moment = raised.Time })],
    };
}
