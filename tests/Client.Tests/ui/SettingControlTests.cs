/*
 * Tests the controls that tie a settings screen to its values: a button pair, a toggle, a slider
 * and the language list, and also the recolouring of a graphic. The manager finds its settings
 * through the Settings scanner, which names the small in-memory classes at the end. A control
 * writes to its setting and hears of changes through ChangedEvent until it is disposed. Two tests
 * do without the manager and use LangGameSetting and ColorableGraphics directly.
 */
using GameSettingsCommon;
using UIModule;

namespace Quarn.Client.Tests.Ui;

public sealed class SettingControlTests : IDisposable
{
    private readonly InterfaceGame game = new(scanner: new Settings());

    private GameSettingsManager Manager => game.Context.GetSharedObject<GameSettingsManager>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void TwoControlsOfOneSettingFollowEachOtherUntilTheyEnd()
    {
        var title = game.OnCanvas("Title").AddComponent<Label>();
        var buttons = game.OnCanvas("Buttons").AddComponent<ToggledButtonsGameSettingHierarchy>();
        (buttons.title, buttons.activeButton, buttons.inactiveButton) = (title, game.AddButton("On"), game.AddButton("Off"));
        var check = game.OnCanvas("Check").AddComponent<ToggleGameSettingHierarchy>();
        (check.title, check.toggle) = (title, InterfaceGame.Element("Toggle").AddComponent<Toggle>());
        using var pair = new ToggledButtonsGameSettingController(buttons, "music", game.Context);
        var single = new ToggleGameSettingController(check, "music", game.Context);
        // The setting starts as true, and a control takes over the present value when it is made.
        Assert.True(check.toggle.IsOn);

        // "On" is the button seen while the setting is true. A click on it turns the setting off,
        // which hides it, and Scenes.Find then returns null for it.
        game.Host.Click("On");
        Assert.False(Manager.GetValue("music", true) || check.toggle.IsOn);
        Assert.Null(Scenes.Find("On"));
        // The other direction: the toggle writes true, and the pair swaps its buttons back.
        check.toggle.IsOn = true;
        Assert.Null(Scenes.Find("Off"));

        // From here on the pair still turns the setting off, but the ended toggle keeps its true.
        single.Dispose();
        game.Host.Click("On");
        Assert.True(check.toggle.IsOn);
    }

    [Fact]
    public void AChosenLanguageWaitsForTheNextStart()
    {
        var setting = new Localisations.Settings.LangGameSetting();
        setting.Init(game.Context);
        // Read before the change, because the language in use must stay the same while the
        // preference becomes "fr".
        var inUse = Localisation.Lang;
        Assert.Equal(Localisation.GetDefaultLanguage(), setting.Value);
        setting.Value = "fr";
        Assert.Equal(("fr", "fr", inUse), (setting.Value, Localisation.userPreferredLang, Localisation.Lang));
    }

    [Fact]
    public void AGraphicGetsItsOwnColourBackWhenActiveAgain()
    {
        var image = game.OnCanvas("Icon").AddComponent<Image>();
        // Red is what has to come back: with useDefaultAsActive the active colour is the graphic's
        // own and not a configured one.
        var own = image.Color = new Color(1, 0, 0);
        var colours = new Shop.ColorableGraphics { graphic = image, useDefaultAsActive = true };
        colours.SetActive(false);
        Assert.Equal(colours.inactiveColor, image.Color);
        colours.SetActive(true);
        Assert.Equal(own, image.Color);
    }

    [Fact]
    public void ASliderAndItsSettingFollowEachOtherUntilTheControlEnds()
    {
        var view = game.OnCanvas("Volume").AddComponent<SliderGameSettingHierarchy>();
        (view.title, view.slider) = (game.OnCanvas("Title").AddComponent<Label>(), view.SceneObject.AddComponent<Slider>());
        var setting = Manager.GetSetting<IGameSetting<float>>("volume")!;
        // The end of the block disposes the control. The 0.25 set inside it is the last value to
        // reach the slider, so the 1 set afterwards does not show.
        using (new SliderGameSettingController(view, "volume", game.Context))
        {
            Assert.Equal(0.5f, view.slider.Value);
            view.slider.Value = 0.75f;
            Assert.Equal(0.75f, setting.Value);
            setting.Value = 0.25f;
        }

        setting.Value = 1;
        Assert.Equal(0.25f, view.slider.Value);
    }

    [Fact]
    public void TheLanguageListShowsThePresentOneAndWritesOnlyAChoice()
    {
        // The sort column orders the list: English with 1 comes before Русский with 2, so the
        // present language "ru" sits at index 1.
        game.content.Load(new()
        {
            ["lang_settings"] =
            [
                new() { ["id"] = 1, ["sort"] = 2, ["tech_title"] = "ru", ["tilte"] = "Русский" },
                new() { ["id"] = 2, ["sort"] = 1, ["tech_title"] = "en", ["tilte"] = "English" },
            ],
        });
        var written = new List<string>();
        // Subscribed before the list exists, so a write made while it is filled or selects the
        // present language would be caught as well.
        Manager.GetSetting<IGameSetting<string>>("lang")!.ChangedEvent += written.Add;
        var view = game.OnCanvas("Language").AddComponent<UILanguageSelectionDropdownHierarchy>();
        view.dropdown = view.SceneObject.AddComponent<Dropdown>();

        using var list = new UILanguageSelectionDropdown(view, game.Context);
        Assert.Equal(["English", "Русский"], view.dropdown.Options.Select(option => option.Text));
        Assert.Equal(1, view.dropdown.Value);
        view.dropdown.Value = 0;
        Assert.Equal(["en"], written);
    }

    /// <summary>
    /// Equal values are not filtered out, so a subscriber also hears of an assignment that changes
    /// nothing.
    /// </summary>
    private abstract class Setting<T>(string id, T first) : IGameSetting<T>
    {
        public event Action<T>? ChangedEvent;

        public string Id => id;

        public int Type => 0;

        public GameSettingsEntry? Entry => null;

        public T Value
        {
            get;
            set => ChangedEvent?.Invoke(field = value);
        } = first;

        public void Init(Context context)
        {
        }

        public void Dispose()
        {
        }
    }

    /// <summary>
    /// Takes no constructor arguments, since the manager is handed just the type; the id and the
    /// first value are therefore fixed here.
    /// </summary>
    private sealed class Music() : Setting<bool>("music", true);

    private sealed class Volume() : Setting<float>("volume", 0.5f);

    private sealed class Language() : Setting<string>("lang", "ru");

    private sealed class Settings : FixedScanner
    {
        /// <summary>
        /// T is ignored, so the same three types come back whatever is asked for. The keys have to
        /// match the ids that the tests pass to the controls and the manager.
        /// </summary>
        public override Dictionary<string, Type> GetTypesMapByNameSafe<T>() =>
            new() { ["music"] = typeof(Music), ["volume"] = typeof(Volume), ["lang"] = typeof(Language) };
    }
}
