using SystemUI;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>What the game has before it has loaded anything.</summary>
internal static class BuiltInRules
{
    public static void Check(Inspection inspection)
    {
        // Without its theme there is no interface for the configuration to refer to, and the theme's reader has said why.
        if (inspection.Product.Problems.Count > 0)
            return;
        Resources.LoadAll<EngineObject>();
        ConfigurationIsThere(inspection);
        BootSceneRules.Check(new ObjectTree(Scenes.Read("Awake")), inspection);
        if (TemplateRules.Check(Resources.LoadAll<SceneObject>(), inspection))
            LabelRules.Check(inspection.Sources);
    }

    private static void ConfigurationIsThere(Inspection inspection)
    {
        inspection.Need(ProjectConfigs.Get<ServerConfig>()?.GetData() != null, $"{nameof(ServerConfig)} has no entry \"{CompileConstants.CONTENT_TYPE}\". Add it; its addresses may stay empty.");
        inspection.Need(ProjectConfigs.Get<ProjectSettingsConfig>() != null, $"There is no {nameof(ProjectSettingsConfig)}. Add it.");
        inspection.Need(ProjectConfigs.Get<UISystemConfig>() != null, $"There is no {nameof(UISystemConfig)}. Add it.");
    }
}
