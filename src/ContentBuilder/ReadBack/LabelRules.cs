/*
 * Puts a copy of each window or widget on a screen of the narrowest size, fills its label with
 * each matching text in each language, and advises where the text takes more room than there is.
 * Check pairs key patterns with labels, TextsFit goes through the texts, and Fullness does the
 * measuring. The templates must already be loadable from the resources, and overlong texts are
 * only advice, never errors.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Quarn.ContentBuilder.Texts;
using QuarnGameUI;
using Shop;
using SystemUI;
using UIModule;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Checks that each text fits the label that will show it, in the narrowest window.</summary>
internal static partial class LabelRules
{
    /// <summary>The narrowest window's size in interface units; wider windows only add room.</summary>
    private static readonly Vector2 Narrowest = new(1080, 1920);

    public static void Check(Sources sources)
    {
        var screen = SceneObject.Create<RectTransform>("Screen");
        ((RectTransform)screen.Transform).SizeDelta = Narrowest;
        screen.AddComponent<Canvas>().Space = CanvasSpace.World;

        // The first argument is a regular expression that has to match the whole shipped key, so
        // literal dots are escaped below and alternatives stand in parentheses.
        Try<UIGDPRHierarchy>("UI_GDPR_Title", dialog => dialog.title);
        Try<UIGDPRHierarchy>("UI_GDPR_AcceptButton", dialog => dialog.toggleLabel);
        Try<UIGDPRHierarchy>("UI_GDPR_ContinueButton", dialog => dialog.acceptButtonLabel);
        Try<UIStartWindowHierarchy>("Quarn_StartGame", window => window.Play.Label);
        Try<UIStartWindowHierarchy>("Quarns_Quarns", window => window.Shop.Label);
        Try<UIGameOptionsWindowHierarchy>("Quarn_Options", window => window.title);
        Try<UIGameOptionsWindowHierarchy>("Quarn_OptionsVersion", window => window.version);
        Try<UIGameOptionsWindowHierarchy>("Quarn_PrivacyPolicy", window => window.privacyPolicyButton?.Label);
        Try<UIGameOptionsWindowHierarchy>("Quarn_RestorePurchases", window => window.restorePurchasesButton?.Label);
        Try<UIGameOptionsWindowHierarchy>(@"game_settings\.title\.(2|4|5)", window => window.soundToggle?.title);
        Try<WinDefeatWindowHierarchy>("Quarn_(Win|Defeat)Header", window => window.HeaderLabel);
        Try<WinDefeatWindowHierarchy>("Quarn_RewardLabel", window => window.RewardLabel);
        Try<WinDefeatWindowHierarchy>("Quarn_NextButton", window => window.NextButton.Label);
        Try<UIShopHierarchy>("Quarns_Quarns", window => window.title);
        Try<UIShopHierarchy>("UI_Shop_TestStore", window => window.testStoreNote);
        // The first title below the window stands for all of them, so the template must contain at
        // least one.
        Try<UIShopHierarchy>(@"shop_titles\.text\..*", window => window.FindAllBelow<UIShopTitleHierarchy>()[0].title);
        Try<ShopWidgetHierarchy>(@"shop_item_label\.text\..*", card => card.FindAllBelow<ShopConstructorLabel>()[0].label);
        Try<ShopWidgetHierarchy>("UI_Shop_Free", card => card.FindAllBelow<UniversalPurchaseButtonHierarchy>()[0].freeLabel);
        Try<UIPurchaseCompleteHierarchy>("UI_PurchaseComplete_Title", window => window.title);
        Try<UIPurchaseCompleteHierarchy>("UI_PurchaseComplete_Text", window => window.text);
        Try<UIPurchaseCompleteHierarchy>("UI_PurchaseComplete_Button", window => window.button.Label);
        Try<QuestPanelHerarchy>("quest_panel_label", widget => widget.Label);
        // Uses a method instead of a plain field, because the room has to be narrowed before the
        // text is measured.
        Try<QuestPanelHerarchy>("quest_.*_description", BesideTheClock);
        Try<DefenceStageTimeLeftWidgetHierarchy>("quarn_attack_time_left", widget => widget.MessageLabel);
        Try<BuildingProgressBarHierarchy>("quarn_cargo", widget => widget.SliderLabel);
        Try<MessagesWidgetHierarchy>("tutorial_.*", widget => widget.MessageText);

        void Try<T>(string keys, Func<T, Label?> find) where T : Component
        {
            // Takes the first template that is found for the component, so there must be one. Each
            // call makes its own copy, so changes to size, type or activity do not reach the next
            // measurement.
            var template = Resources.Load<SceneObject>(Resources.FindTemplates(typeof(T))[0])!;
            // A label that the template does not have is skipped without a message.
            if (find(EngineObject.Instantiate(template, screen.Transform).GetComponent<T>()!) is { } label)
                TextsFit(sources, new Regex($"^{keys}$"), label);
        }
    }

    private static Label BesideTheClock(QuestPanelHerarchy widget)
    {
        // Leaves out the width that the clock takes, so that the description is measured in what
        // remains.
        widget.Sheet.SizeDelta -= new Vector2(widget.clockRoom, 0);
        return widget.Description;
    }

    private static void TextsFit(Sources sources, Regex keys, Label label)
    {
        // Labels below an inactive parent would not measure their text properly, so the whole line
        // upwards is switched on first.
        foreach (var node in ObjectTree.Upwards(label.Transform))
            node.SceneObject.SetActive(true);
        // Measures the smallest type that the label may shrink to. With a smallest size of 0 it
        // keeps its own.
        if (label.SmallestFontSize > 0)
            label.FontSize = label.SmallestFontSize;
        // Keys are matched in their shipped form, but the advice names the key as the source has
        // it.
        foreach (var line in sources.Texts.Csv.Lines.Where(line => !line.IsAskew && keys.IsMatch(sources.Texts.ShippedKey(SourceTexts.KeyOf(line)))))
        {
            foreach (string language in sources.Texts.Languages.Where(line.Cells.ContainsKey))
            {
                // Placeholders are measured as three digits: "%n% left" becomes "888 left".
                label.Text = Placeholder().Replace(line.Cells[language], "888");
                // One percent of tolerance absorbs rounding. A text of 360 units in a label of 300
                // gives 1.2 and is reported as "120 %".
                if (Fullness(label) is > 1.01f and var share)
                    sources.Problems.Advise(SourceTexts.File, line.Number,
                        $"{SourceTexts.KeyOf(line)}: {language} is \"{line.Cells[language]}\", which takes {share:0 %} of its label even in the smallest type. Shorten it.");
            }
        }
    }

    /// <summary>The fraction of its room that a label's text takes. A label that grows with its text is measured against its parent.</summary>
    private static float Fullness(Label label)
    {
        var (own, around) = (((RectTransform)label.Transform).Rect, ((RectTransform)label.Transform.Parent!).Rect);
        // Wrapped text is limited by height: 90 units in a label 60 high give 1.5. Text on one
        // line is limited by width.
        return label.Wraps ? label.PreferredHeight / own.Height : label.PreferredWidth / (IsInLayout(label) ? around.Width : own.Width);
    }

    /// <summary>
    /// Looks at the direct parent only, which must exist.
    /// </summary>
    private static bool IsInLayout(Label label) => label.Transform.Parent!.SceneObject.GetComponent<HorizontalLayout>() != null;

    /// <summary>
    /// Matches word characters between two percent signs, so "50 % off" stays as it is.
    /// </summary>
    [GeneratedRegex(@"%\w+%")]
    private static partial Regex Placeholder();
}
