using GameSettingsCommon;
using ObrelEngine.Utils;

namespace Localisations.Settings;

/// <summary>The player's language. Only stored: the texts change at the next start.</summary>
[Id(GameSettings.Lang)]
public sealed class LangGameSetting : GameSettingBase<string>
{
    public override string Id => GameSettings.Lang;

    public override string DefaultValue => Localisation.GetDefaultLanguage();

    protected override string GetValue() => Localisation.userPreferredLang ?? DefaultValue;

    protected override void Apply(string value) => Localisation.userPreferredLang = value;
}
