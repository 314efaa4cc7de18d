using GameSettingsCommon;
using Localisations;
using UIActionsBusModule;

namespace UIModule;

public sealed class UILanguageSelectionDropdownOptionData : DropdownOption
{
    public LangSettingsEntry entry = null!;
}

/// <summary>Lists the languages of the content, and stores the player's choice.</summary>
public sealed class UILanguageSelectionDropdown : IDisposable
{
    private const string SettingId = "lang";

    private readonly UILanguageSelectionDropdownHierarchy hierarchy_;
    private readonly GameSettingsManager settingsManager_;
    private readonly List<UILanguageSelectionDropdownOptionData> options_;
    private readonly ActionsBusController actionsBus_;
    private readonly ActionsBusElement button_;

    public UILanguageSelectionDropdown(UILanguageSelectionDropdownHierarchy hierarchy, Context context)
    {
        hierarchy_ = hierarchy;
        settingsManager_ = context.GetSharedObject<GameSettingsManager>();
        var rows = context.FindContent()?.GetSorted<LangSettingsEntry>() ?? [];
        options_ = [.. rows.Select(row => new UILanguageSelectionDropdownOptionData { Text = row.Tilte ?? "", entry = row })];

        // A chosen language may have been taken out of the game since.
        var current = settingsManager_.GetValue<string?>(SettingId, null);
        if (!options_.Exists(option => option.entry.TechTitle == current))
            current = Localisation.Lang;
        var dropdown = hierarchy.dropdown;
        dropdown.Options.Clear();
        dropdown.Options.AddRange(options_);
        dropdown.Value = Math.Max(options_.FindLastIndex(option => option.entry.TechTitle == current), 0);

        // Only now: showing the present language is no choice.
        dropdown.Changed += OnDropdownValueChanged;

        // The list opens by itself; the bus lets it sound like all other buttons.
        actionsBus_ = context.GetSharedObject<ActionsBusController>();
        button_ = actionsBus_.CommonButton(dropdown, static () => { });
    }

    public void Dispose()
    {
        hierarchy_.dropdown.Changed -= OnDropdownValueChanged;
        button_.Dispose();
    }

    private void OnDropdownValueChanged(int key)
    {
        if (key < 0 || key >= options_.Count)
            return;
        settingsManager_.SetValue(SettingId, options_[key].entry.TechTitle);
        actionsBus_.InvokeElement(button_, alreadyChecked: true);
    }
}
