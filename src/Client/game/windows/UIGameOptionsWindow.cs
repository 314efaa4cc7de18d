/*
 * Connects the options panel to the game settings, the store and the localisation. OnInstantiate
 * looks up the shared objects and sets up the controls that the layout contains. OnShown and
 * OnHidden form a pair: the pause and the two setting subscriptions are taken in the one and given
 * back in the other, so a change to either must be mirrored. Toggles and the language list are
 * handed to controllers, while this class listens to the vibration and language settings itself
 * and answers a change with a vibration or a message.
 */
using AbTestsSharedModule;
using GameSettingsCommon;
using ObrelEngine.Utils;
using Purchasing;
using QuarnGameBase;
using SharedModel;
using SystemUI;
using UIModule;
using Uimodule;

namespace QuarnGameUI;

/// <summary>The options window. The level is paused while it is open.</summary>
[Id(QuarnGameUiWindows.QuarnSettings)]
public sealed class UIGameOptionsWindow : GameWindow<UIGameOptionsWindowHierarchy>
{
    private GamePause pause_ = null!;
    private IGameSetting<bool>? vibrationSetting_;
    private IGameSetting<string>? languageSetting_;

    protected override WidgetLayer Layer => WidgetLayer.BottomWidget;

    /// <summary>
    /// Looked up anew on every access, and null when there is no such config.
    /// </summary>
    private static string? PrivacyPolicyUrl => ProjectConfigs.Get<ProjectSettingsConfig>()?.privacyPolicyUrl;

    protected override void OnInstantiate()
    {
        pause_ = context.GetSharedObject<GamePause>();
        ConnectSwitches();
        if (hierarchy_.languages.Exists())
            AddDisposable(new UILanguageSelectionDropdown(hierarchy_.languages, context));
        // Fetched even if the layout has no language list, since OnShown subscribes to the setting
        // and not to the widget.
        languageSetting_ = context.GetSharedObject<GameSettingsManager>().GetSetting<IGameSetting<string>>(GameSettings.Lang);
        AddDisposable(new CloseButtonController(context, CloseButtonHandler, hierarchy_.closeButton));
        AddButton(hierarchy_.privacyPolicyButton.Button, PrivacyPolicyButtonHandler);
        if (hierarchy_.restorePurchasesButton.Exists())
            AddButton(hierarchy_.restorePurchasesButton.Button, RestorePurchasesButtonHandler);
        SetLocalization();
    }

    protected override void OnShown()
    {
        // The window passes itself, and OnHidden must resume with the same object.
        pause_.Pause(this);
        SetVersion();
        hierarchy_.privacyPolicyButton.SetActive(!string.IsNullOrEmpty(PrivacyPolicyUrl));
        hierarchy_.restorePurchasesButton.OrNone()?.SetActive(CompileConstants.IOS);
        // Subscribed here and not in OnInstantiate, so that changes made while the window is
        // hidden cause no vibration or message. Without the removal in OnHidden, a second showing
        // would attach the handler twice and one change would be answered twice.
        vibrationSetting_?.ChangedEvent += VibrationChangedHandler;
        languageSetting_?.ChangedEvent += LanguageChangedHandler;
    }

    protected override void OnHidden()
    {
        pause_.Resume(this);
        vibrationSetting_?.ChangedEvent -= VibrationChangedHandler;
        languageSetting_?.ChangedEvent -= LanguageChangedHandler;
    }

    /// <summary>Tells that the choice waits for the next start, in the chosen language: the player may not read the present one.</summary>
    private static void LanguageChangedHandler(string language)
    {
        // Returning to the running language needs no message: with "en" running, choosing "de" and
        // then "en" again reports only the "de" choice.
        if (language != Localisation.Lang)
            MessageBroadcaster.ReportInfo(Localisation.GetEmbedded("Quarn_LanguageChosen", language));
    }

    private static void PrivacyPolicyButtonHandler()
    {
        // The pattern rejects only null. An empty address is dealt with in OnShown, which hides
        // the button.
        if (PrivacyPolicyUrl is { } address)
            Application.OpenUrl(address);
    }

    private void RestorePurchasesButtonHandler() => context.GetSharedObject<IStoreMediator>().RestorePurchases(
        () => MessageBroadcaster.ReportInfo(Localisation.Get("Quarn_RestorePurchaseSuccess")),
        () => MessageBroadcaster.ReportInfo(Localisation.Get("Quarn_RestorePurchaseFailure")));

    private void ConnectSwitches()
    {
        Connect(hierarchy_.vibrationToggle, VibrationGameSettings.Vibration);
        Connect(hierarchy_.soundToggle, AudioGameSettings.SoundMusic);
        Connect(hierarchy_.musicToggle, AudioGameSettings.MusicToggle);
        Connect(hierarchy_.soundOnlyToggle, AudioGameSettings.SoundToggle);
        // The same id as the vibration toggle above, but here for this window's own reaction to
        // the change.
        vibrationSetting_ = context.GetSharedObject<GameSettingsManager>().GetSetting<IGameSetting<bool>>(VibrationGameSettings.Vibration);
    }

    private void Connect(ToggledButtonsGameSettingHierarchy? toggle, string settingId)
    {
        // A layout may leave out any of the toggles; its setting then simply gets no controller
        // here.
        if (toggle.Exists())
            AddDisposable(new ToggledButtonsGameSettingController(toggle, settingId, context));
    }

    private void VibrationChangedHandler(bool state)
    {
        // Switching vibration on gives a sample of it, switching it off stays silent.
        if (state)
            context.GetSharedObject<IHapticController>().Vibrate(PresetType.Soft1, 0);
    }

    private void SetLocalization()
    {
        // When the button is missing, the conditional assignment skips the right side too, so the
        // text is not even looked up.
        hierarchy_.backButton.OrNone()?.Label.Text = Localisation.Get("Quarn_Back");
        hierarchy_.title.Text = Localisation.Get("Quarn_Options");
        hierarchy_.privacyPolicyButton.Label.Text = Localisation.Get("Quarn_PrivacyPolicy");
        hierarchy_.restorePurchasesButton.OrNone()?.Label.Text = Localisation.Get("Quarn_RestorePurchases");
    }

    /// <summary>Shows the version in retail builds. Other builds show it on the system canvas.</summary>
    private void SetVersion()
    {
        hierarchy_.version.SceneObject.SetActive(CompileConstants.RETAIL);
        if (!CompileConstants.RETAIL)
            return;

        // Each placeholder is replaced only if its provider returns true. A text of "%version%
        // (%deploy%)" with build 1.4, deploy 77 and test id 3 ends up as "1.4 (77)-3".
        var text = Localisation.Get("Quarn_OptionsVersion");
        if (new DeployVersionInfoProvider().GetInfo(out var deploy))
            text = text.Replace("%deploy%", deploy);
        if (new CurrentBuildVersionInfoProvider().GetInfo(out var build))
            text = text.Replace("%version%", build);
        // A missing node or an id of 0 adds no suffix.
        if (context.GetSharedObject<ISharedModelManager>().GetNode<AbTestSharedModel>() is { AbTestId: not 0 } player)
            text += $"-{player.AbTestId}";
        hierarchy_.version.Text = text;
    }

    private void CloseButtonHandler() => context.GetSharedObject<WindowsManager>().CloseWindow(QuarnGameUiWindows.QuarnSettings);
}
