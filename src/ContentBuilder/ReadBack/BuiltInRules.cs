/*
 * Runs once the file of built-in resources is made, and looks at configuration, damage preset,
 * first scene and templates in turn. The order matters at the end: labels are measured on copies
 * of the templates, so that happens only if the templates have passed.
 */
using DynamicTweenAnimations;
using Newtonsoft.Json;
using SystemUI;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Validates the built-in resources, which the game has before it has loaded anything.</summary>
internal static class BuiltInRules
{
    public static void Check(Inspection inspection)
    {
        // Without its theme there is no interface for the configuration to refer to, and the theme's reader has said why.
        if (inspection.Product.Problems.Count > 0)
            return;
        // The result is dropped: as with an opened bundle, loading everything brings load errors
        // to light.
        Resources.LoadAll<EngineObject>();
        ConfigurationIsThere(inspection);
        DamagePresetCanBePlayed(inspection.Sources);
        BootSceneRules.Check(new ObjectTree(Scenes.Read("Awake")), inspection);
        if (TemplateRules.Check(Resources.LoadAll<SceneObject>(), inspection))
            LabelRules.Check(inspection.Sources);
    }

    private static void DamagePresetCanBePlayed(Sources sources)
    {
        const string file = $"resources/{DamageLabel.PresetName}.json";
        try
        {
            // A missing preset passes. One whose list of tweens is absent or empty only earns
            // advice, while unreadable JSON is an error.
            if (Resources.LoadText(DamageLabel.PresetName) is { } text && DynamicTweenConstructor.Read(text).tweens is not { Length: > 0 })
                sources.Problems.Advise(file, 1, "It has no tweens, so damage numbers ignore it. Add some.");
        }
        catch (JsonException exception)
        {
            int line = exception switch { JsonReaderException reader => reader.LineNumber, JsonSerializationException value => value.LineNumber, _ => 0 };
            sources.Problems.Add(file, line, $"{exception.Message} Mend the file.");
        }
    }

    private static void ConfigurationIsThere(Inspection inspection)
    {
        // A missing configuration and a missing entry both end in null, and so give the same
        // message.
        inspection.Need(ProjectConfigs.Get<ServerConfig>()?.GetData() != null,
            $"{nameof(ServerConfig)} has no entry \"{CompileConstants.CONTENT_TYPE}\". Add it; its addresses may stay empty.");
        inspection.Need(ProjectConfigs.Get<ProjectSettingsConfig>() != null, $"There is no {nameof(ProjectSettingsConfig)}. Add it.");
        inspection.Need(ProjectConfigs.Get<UISystemConfig>() != null, $"There is no {nameof(UISystemConfig)}. Add it.");
    }
}
