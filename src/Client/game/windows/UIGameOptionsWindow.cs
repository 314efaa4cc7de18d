using AbTestsSharedModule;
using GameSettingsCommon;
using ObrelEngine.Utils;
using QuarnGameBase;
using SharedModel;
using SystemUI;
using UIModule;
using Uimodule;

namespace QuarnGameUI;

/// <summary>The player's settings. The level stands still meanwhile.</summary>
[Id(QuarnGameUiWindows.QuarnSettings)]
public sealed class UIGameOptionsWindow : GameWindow<UIGameOptionsWindowHierarchy>
{
    private GamePause pause_ = null!;

    protected override WidgetLayer Layer => WidgetLayer.BottomWidget;

    private static string? PrivacyPolicyUrl => ProjectConfigs.Get<ProjectSettingsConfig>()?.privacyPolicyUrl;

    protected override void OnInstantiate()
    {
        pause_ = context.GetSharedObject<GamePause>();
        ConnectSwitches();
        AddDisposable(new CloseButtonController(context, CloseButtonHandler, hierarchy_.closeButton));
        AddButton(hierarchy_.privacyPolicyButton.Button, PrivacyPolicyButtonHandler);
        SetLocalization();
    }

    protected override void OnShown()
    {
        pause_.Pause(this);
        SetVersion();
        hierarchy_.privacyPolicyButton.SetActive(!string.IsNullOrEmpty(PrivacyPolicyUrl));
        hierarchy_.restorePurchasesButton.OrNone()?.SetActive(CompileConstants.IOS);
    }

    protected override void OnHidden() => pause_.Resume(this);

    private static void PrivacyPolicyButtonHandler()
    {
        if (PrivacyPolicyUrl is { } address)
            Application.OpenUrl(address);
    }

    [Placeholder("sound switches")]
    private void ConnectSwitches()
    {
        var isAnyShown = Connect(hierarchy_.vibrationToggle, "vibration");
        isAnyShown |= Connect(hierarchy_.soundToggle, "sound_music");
        isAnyShown |= Connect(hierarchy_.musicToggle, "music_toggle");
        isAnyShown |= Connect(hierarchy_.soundOnlyToggle, "sound_toggle");
        hierarchy_.toggles.OrNone()?.SetActive(isAnyShown);
    }

    /// <summary>Hides a switch whose setting this build lacks.</summary>
    private bool Connect(ToggledButtonsGameSettingHierarchy? toggle, string settingId)
    {
        if (!toggle.Exists())
            return false;
        var exists = context.GetSharedObject<GameSettingsManager>().GetSetting<IGameSetting<bool>>(settingId) is not null;
        toggle.SetActive(exists);
        if (exists)
            AddDisposable(new ToggledButtonsGameSettingController(toggle, settingId, context));
        return exists;
    }

    private void SetLocalization()
    {
        hierarchy_.backButton.OrNone()?.Label.Text = Localisation.Get("Quarn_Back");
        hierarchy_.title.Text = Localisation.Get("Quarn_Options");
        hierarchy_.privacyPolicyButton.Label.Text = Localisation.Get("Quarn_PrivacyPolicy");
        hierarchy_.restorePurchasesButton.OrNone()?.Label.Text = Localisation.Get("Quarn_RestorePurchases");
    }

    /// <summary>Other builds have their version on the system canvas.</summary>
    private void SetVersion()
    {
        hierarchy_.version.SceneObject.SetActive(CompileConstants.RETAIL);
        if (!CompileConstants.RETAIL)
            return;

        var text = Localisation.Get("Quarn_OptionsVersion");
        if (new DeployVersionInfoProvider().GetInfo(out var deploy))
            text = text.Replace("%deploy%", deploy);
        if (new CurrentBuildVersionInfoProvider().GetInfo(out var build))
            text = text.Replace("%version%", build);
        if (context.GetSharedObject<ISharedModelManager>().GetNode<AbTestSharedModel>() is { AbTestId: not 0 } player)
            text += $"-{player.AbTestId}";
        hierarchy_.version.Text = text;
    }

    private void CloseButtonHandler() => context.GetSharedObject<WindowsManager>().CloseWindow(QuarnGameUiWindows.QuarnSettings);
}
