using Newtonsoft.Json;
using ObrelBundles;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

namespace AnimationsModule;

/// <summary>The role of an animation bundle's clips in a controller.</summary>
public enum AnimatorLayerHolderType
{
    Undefined = 0,
    Actual = 1,
    Common = 2,
    Default = 3,

    /// <summary>The only kind of which a controller holds several, and which is evicted when the slots run out.</summary>
    Supplement = 4,
}

/// <summary>The clips of one animation bundle. A tag matches every state whose name contains it, and the first match wins.</summary>
public sealed class AnimatorLayerHolder(AnimatorLayerHolderType type)
{
    private const string NoMetadata = "Unable to get animator metadata";
    private const string NoAnimator = "Unable to get animator";

    /// <summary>One for each state that has a clip, in the order of the states.</summary>
    public readonly List<AnimatorClipData> clips = [];
    public readonly AnimatorLayerHolderType type = type;
    public FileHolder? file;

    /// <summary>True when clips were found in the bundle's controller. Lookups then use only those.</summary>
    public bool useDynamicController;

    private readonly List<AnimatorClipData> clipsInController_ = [];
    private readonly Dictionary<string, AnimatorClipData> clipCache_ = [];

    /// <summary>Caches the variants by tag, including the tags that have no clips.</summary>
    private readonly Dictionary<string, AnimatorClipData[]?> clipsCache_ = [];
    private readonly CachedMap<string, int, AnimatorClipData> indexedClipCache_ = new();
    private readonly Dictionary<string, string[]?> clipsByTag_ = [];
    private AnimatorData? data_;

    private List<AnimatorClipData> CurrentClips => useDynamicController ? clipsInController_ : clips;

    public static void ReadEvents(AnimatorClipData record)
    {
        foreach (var raised in record.events)
        {
            if (raised.name == AnimatorStateTag.CONTACT_EVENT)
                record.contactMoment = raised.moment;
            else if (raised.name == AnimatorStateTag.REST_EVENT)
                record.restMoment = raised.moment;
            else if (raised.name == AnimatorStateTag.START_EVENT)
                record.startMoment = raised.moment;
        }
    }

    /// <summary>Numbers the variants by position when their names don't tell them apart.</summary>
    public static void CheckIndexes(AnimatorClipData[] variants)
    {
        if (variants.Count(variant => variant.index == 0) < 2)
            return;
        for (var i = 0; i < variants.Length; i++)
            variants[i].index = i;
    }

    public void SetData(FileHolder? file) => TrySetData(file, silent: false, alternativeSource: null);

    /// <param name="alternativeSource">The animator whose controller is used if the bundle has none.</param>
    public bool TrySetData(FileHolder? file, bool silent, Animator? alternativeSource)
    {
        this.file = file;
        var bundle = file?.loadedAssetBundle.OrNone();
        var text = file?.animatorMeta;
        if (string.IsNullOrEmpty(text) && bundle is not null)
        {
            text = (bundle.Load<TextAsset>("meta") ?? bundle.Load<TextAsset>("animatorMeta"))?.Text;
            if (AnimationDeveloperSettings.cacheHierarchy)
                file!.animatorMeta = text;
        }

        if (string.IsNullOrEmpty(text))
            return Fail(NoMetadata, silent);

        // Of a controller that cannot be read, the engine has told why.
        if (bundle?.AssetNames.FirstOrDefault(name => name.Contains(ControllerFile.Extension)) is { } packed)
            return bundle.Load<AnimatorController>(Path.GetFileNameWithoutExtension(packed)) is { } own && TrySetData(own, text, silent);
        var controller = bundle is null ? file!.bundle as AnimatorController : alternativeSource.OrNone()?.Controller;
        return controller is null ? Fail(NoAnimator, silent) : TrySetData(controller, text, silent);
    }

    /// <param name="data">The text of an <see cref="AnimatorData"/>.</param>
    /// <returns>False when that cannot be read; the holder then stays as it was.</returns>
    public bool SetData(AnimatorController controller, string data) => TrySetData(controller, data, silent: false);

    /// <summary>Replaces all clips with those of the states in the first layer.</summary>
    public void AddClips(AnimatorData data)
    {
        var records = data.layers.FirstOrDefault()?.states.Where(state => state.clip >= 0).Select(state => NewRecord(state, data)).ToArray();
        data_ = data;
        useDynamicController = false;
        clips.Clear();
        clipsInController_.Clear();
        clipCache_.Clear();
        clipsCache_.Clear();
        indexedClipCache_.Clear();
        clipsByTag_.Clear();
        clips.AddRange(records ?? []);
    }

    public AnimatorClipData? GetClipByState(string stateTag)
    {
        if (clipCache_.TryGetValue(stateTag, out var found))
            return found;
        found = WithFallbacks(stateTag, tag => FindClip(tag, null));
        if (found is not null)
            clipCache_[stateTag] = found;
        return found;
    }

    /// <summary>Returns all variants for the tag, or null instead of an empty array.</summary>
    public AnimatorClipData[]? GetClipsByState(string stateTag)
    {
        if (clipsCache_.TryGetValue(stateTag, out var found))
            return found;
        found = WithFallbacks(stateTag, tag => FindClips(tag) is { Length: > 0 } variants ? variants : null);
        if (found is not null)
            CheckIndexes(found);
        return clipsCache_[stateTag] = found;
    }

    public AnimatorClipData? GetIndexedClipByState(string stateTag, int index)
    {
        if (indexedClipCache_.TryGetValue(stateTag, index, out var found))
            return found;
        found = WithFallbacks(stateTag, tag => Array.Find(FindClips(tag), variant => variant.index == index));
        if (found is not null)
            indexedClipCache_.Set(stateTag, index, found);
        return found;
    }

    /// <summary>Returns the names of the "flaunt" states, whatever name is passed, or null if there are none.</summary>
    public string[]? GetAllStates(string stateName)
    {
        if (clipsByTag_.TryGetValue(stateName, out var found))
            return found;
        if (data_?.layers is not [{ states: { } states }, ..])
        {
            Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, "Exception while handling animator", this);
            return null;
        }

        found = [.. states.Select(state => state.name ?? "").Where(name => name.Contains(AnimatorStateTag.FLAUNT, StringComparison.OrdinalIgnoreCase))];
        return clipsByTag_[stateName] = found.Length > 0 ? found : null;
    }

    /// <param name="except">States with one of these texts in their names don't count.</param>
    public AnimatorClipData? FindClip(string name, List<string>? except) =>
        CurrentClips.Find(record => record.stateName.Contains(name) && except?.Exists(record.stateName.Contains) != true);

    public AnimatorClipData[] FindClips(string name) => [.. CurrentClips.Where(record => record.stateName.Contains(name))];

    public override string ToString() => $"{type} animations of {file?.args.fileUrl ?? data_?.name}";

    private static T? WithFallbacks<T>(string stateTag, Func<string, T?> find) where T : class
    {
        var tag = stateTag.ToLowerInvariant();
        return find(tag) ?? (AnimatorLayerHolderUtils.TryGetFallback(tag, out var others) ? others.Select(find).OfType<T>().FirstOrDefault() : null);
    }

    private static AnimatorClipData NewRecord(AnimatorStateData state, AnimatorData data)
    {
        var entry = data.clips[state.clip];
        var stateName = state.name.ToLowerInvariant();
        return new AnimatorClipData
        {
            id = entry.id,
            name = entry.name,
            duration = entry.duration,
            events = entry.events ?? [],
            index = AnimatorLayerHolderUtils.GetIndex(entry.name),
            stateName = stateName,
            isIdle = stateName.Contains(AnimatorStateTag.IDLE),
        };
    }

    /// <summary>Parses and validates the metadata: the text was downloaded, and any field may be missing.</summary>
    private static AnimatorData Parse(string text)
    {
        var data = JsonRecords.Read<AnimatorData>(text);
        if (data.layers is not [{ states: { } states }, ..])
            throw new JsonSerializationException("It has no layer with states.");
        foreach (var state in states)
        {
            if (state?.name is null)
                throw new JsonSerializationException("A state has no name.");
            if (state.clip >= 0 && (data.clips.GetSafe(state.clip) is not { name: not null } clip || clip.events?.Any(raised => raised?.name is null) == true))
                throw new JsonSerializationException($"State \"{state.name}\" plays clip {state.clip}, which is missing or incomplete.");
        }

        return data;
    }

    /// <summary>Lets the clip's events go without a receiver: the game gets them from the play task's timers.</summary>
    private static void MakeReceiversOptional(AnimationClip clip)
    {
        foreach (ref var raised in clip.Events.AsSpan())
            raised.NeedsReceiver = false;
    }

    private bool TrySetData(AnimatorController controller, string text, bool silent)
    {
        try
        {
            AddClips(Parse(text));
        }
        catch (JsonException failure)
        {
            return Fail(NoMetadata, silent, failure);
        }

        foreach (var record in clips)
        {
            record.clip = controller.Clips.FirstOrDefault(clip => clip.Name == record.name);
            if (!record.clip.Exists())
            {
                Exc.Report(ExcMap.RUNTIME_WARNING, $"Unable to find clip {record.name} in controller \n{controller.Name}", record.name, text);
                continue;
            }

            clipsInController_.Add(record);
            useDynamicController = true;
            MakeReceiversOptional(record.clip);
            ReadEvents(record);
        }

        return true;
    }

    private bool Fail(string title, bool silent, Exception? cause = null)
    {
        if (!silent)
            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, title, this, exc: cause);
        return false;
    }
}
