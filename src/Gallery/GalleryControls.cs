using System.Numerics;

namespace Quarn.Gallery;

/// <summary>Every control in every state, the stick with its value, and a log of their events.</summary>
public sealed class GalleryControls : GalleryScene
{
    private const int LogLines = 9;

    private readonly Queue<string> told = [];
    private InterfacePage page = null!;
    private InterfaceArt art = null!;
    private Joystick stick = null!;
    private RectTransform shownKnob = null!;
    private Label stickValue = null!;
    private Label log = null!;

    protected override void Build()
    {
        AddGround();
        page = new InterfacePage("Canvas");
        art = page.Art;
        AddStick();
        ShowButtons(page.AddSheet("Buttons"));
        ShowSwitches(page.AddSheet("Switches and sliders"));
        ShowScrolling(page.AddSheet("Scroll view"));
        ShowDropdown(page.AddSheet("Drop-down and panel"));
        ShowStick(page.AddSheet("Stick: hold the open ground", isPaper: false));
        log = page.Text("", page.AddSheet("Events"), default, 32, InterfaceArt.DeepViolet, Alignment.UpperLeft);
        var lines = (RectTransform)log.Transform;
        (lines.AnchorMin, lines.AnchorMax, lines.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        Tell("Nothing was touched yet");
    }

    protected override void Update()
    {
        page.Arrange();
        Vector2 value = stick.Value;
        shownKnob.AnchoredPosition = value * 74 - new Vector2(0, 4);
        stickValue.Text = $"{value.X:0.00}  {value.Y:0.00}";
    }

    private void Tell(string line)
    {
        told.Enqueue(line);
        if (told.Count > LogLines)
            told.Dequeue();
        log.Text = string.Join('\n', told);
    }

    private void AddStick()
    {
        RectTransform everywhere = InterfacePage.Area("Stick", page.Root);
        (everywhere.AnchorMin, everywhere.AnchorMax, everywhere.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        stick = everywhere.SceneObject.AddComponent<Joystick>();
        stick.Ring = InterfacePage.Picture("Ring", everywhere, art.Ring, default);
        stick.Knob = InterfacePage.Picture("Knob", stick.Ring, art.Knob, default);
        stick.Ring.SceneObject.SetActive(false);
    }

    private void ShowButtons(RectTransform area)
    {
        page.Button("Play", area, new(0, 145), new(400, 150), isMain: true).Clicked += () => Tell("Play clicked");
        page.Button("Shop", area, new(-105, -2), new(220, 140)).Clicked += () => Tell("Shop clicked");
        Button pressed = page.Button("Held", area, new(105, -2), new(220, 140));
        (pressed.Normal.Sprite, pressed.Normal.Shift) = (art.PressedButton, new(0, -8));
        page.Button("Off", area, new(-105, -145), new(220, 140)).Interactable = false;

        RectTransform holding = InterfacePage.Picture("Hold", area, art.Button, new(105, -145), ImageKind.Sliced, new(220, 140));
        var hold = holding.SceneObject.AddComponent<HoldListener>();
        hold.Target = holding.SceneObject.GetComponent<Image>();
        (hold.Pressed.Sprite, hold.Pressed.Shift, hold.Told) = (art.PressedButton, new(0, -8), Tell);
        page.Text("Hold", holding, new(0, 5), 44, Palette.Ink);
    }

    private void ShowSwitches(RectTransform area)
    {
        for (int i = 0; i < 3; i++)
        {
            Toggle toggle = page.Switch($"Switch {i}", area, new((i - 1) * 150, 150));
            toggle.IsOn = i == 0;
            string name = toggle.Name;
            toggle.Changed += isOn => Tell($"{name} {(isOn ? "on" : "off")}");
            if (i == 2)
            {
                toggle.Interactable = false;
                toggle.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.4f;
            }
        }

        page.Text("on", area, new(-150, 88), 32, InterfaceArt.DeepViolet);
        page.Text("off", area, new(0, 88), 32, InterfaceArt.DeepViolet);
        page.Text("disabled", area, new(150, 88), 32, InterfaceArt.DeepViolet);

        Slider slider = page.Slider("Slider", area, default, width: 380);
        Slider progress = page.Progress("Progress", area, new(0, -105));
        Label percent = page.Text("", area, new(0, -165), 38, Palette.Ink, isHeavy: true);
        slider.Changed += value =>
        {
            progress.Value = value;
            percent.Text = $"{value:P0}";
        };
        slider.Value = 0.6f;
    }

    private void ShowScrolling(RectTransform area)
    {
        area.SceneObject.AddComponent<ClipArea>();
        RectTransform content = InterfacePage.Area("Rows", area);
        (content.AnchorMin, content.AnchorMax, content.Pivot, content.SizeDelta) = (new(0, 1), Vector2.One, new(0.5f, 1), Vector2.Zero);
        VerticalLayout rows = content.SceneObject.AddComponent<VerticalLayout>();
        (rows.FitsContent, rows.Spacing) = (true, 12);
        Sprite[] icons = [art.Moss, art.Ember, art.Coin, art.Base];
        for (int i = 0; i < 14; i++)
        {
            RectTransform row = InterfacePage.Picture($"Row {i + 1}", content, art.Card, default, ImageKind.Sliced, new(0, 104));
            (row.AnchorMin, row.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
            HorizontalLayout parts = row.SceneObject.AddComponent<HorizontalLayout>();
            (parts.Spacing, parts.Alignment, parts.Padding) = (16, Alignment.Left, new(20, 0, 20, 0));
            InterfacePage.Picture("Icon", row, icons[i % icons.Length], default, size: new(72));
            page.Text($"Row {i + 1}", row, default, 40, Palette.Ink);
            Button button = row.SceneObject.AddComponent<Button>();
            button.Target = row.SceneObject.GetComponent<Image>();
            button.Pressed.Color = InterfaceArt.Sky;
            string name = row.Name;
            button.Clicked += () => Tell($"{name} clicked");
        }

        ScrollView view = area.SceneObject.AddComponent<ScrollView>();
        view.Content = content;
        view.NormalizedPosition = new(0, 0.9f);
    }

    private void ShowDropdown(RectTransform area)
    {
        RectTransform node = InterfacePage.Picture("Language", area, art.Card, new(0, 150), ImageKind.Sliced, new(380, 96));
        InterfacePage.Picture("Arrow", node, art.Arrow, new(140, 0));
        Dropdown dropdown = node.SceneObject.AddComponent<Dropdown>();
        dropdown.Target = node.SceneObject.GetComponent<Image>();
        dropdown.Pressed.Color = InterfaceArt.Sky;
        dropdown.Caption = page.Text("", node, new(-20, 0), 40, Palette.Ink);
        RectTransform item = InterfacePage.Picture("Item", node, art.Bar, default, ImageKind.Sliced, new(380, 80));
        item.SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Paper;
        Button choice = item.SceneObject.AddComponent<Button>();
        choice.Target = item.SceneObject.GetComponent<Image>();
        choice.Hovered.Color = choice.Pressed.Color = InterfaceArt.Sky;
        page.Text("", item, default, 40, Palette.Ink);
        dropdown.ItemTemplate = item;
        foreach (string language in new[] { "English", "Русский", "Deutsch", "Français" })
            dropdown.Options.Add(new DropdownOption { Text = language });
        dropdown.Changed += value => Tell($"{dropdown.Options[value].Text} chosen");

        page.Button("Open panel", area, new(0, -60), new(380, 150)).Clicked += OpenPanel;
        page.Text("A panel stops the stick.", area, new(0, -170), 32, InterfaceArt.DeepViolet);
    }

    private void ShowStick(RectTransform area)
    {
        RectTransform ring = InterfacePage.Picture("Shown ring", area, art.Ring, new(0, 40));
        shownKnob = InterfacePage.Picture("Shown knob", ring, art.Knob, default);
        stickValue = page.Text("", area, new(0, -150), 44, Palette.Ink, isHeavy: true);
    }

    private void OpenPanel()
    {
        RectTransform panel = InterfacePage.Picture("Panel", page.Root, null, default);
        (panel.AnchorMin, panel.AnchorMax, panel.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        Image shade = panel.SceneObject.GetComponent<Image>()!;
        (shade.Color, shade.TakesPointer) = (new Color(0.24f, 0.19f, 0.5f, 0.5f), true);
        RectTransform sheet = InterfacePage.Picture("Sheet", panel, art.Sheet, default, ImageKind.Sliced, new(760, 460));
        page.Text("The stick rests", sheet, new(0, 90), 64, Palette.Ink, isHeavy: true);
        page.Button("Close", sheet, new(0, -70), new(360, 150), isMain: true).Clicked += () => Destroy(panel.SceneObject);
        Tell("Panel opened");
    }

    /// <summary>Logs press, release and exit as separate events.</summary>
    private sealed class HoldListener : Control
    {
        public Action<string> Told { get; set; } = _ => { };

        protected override void OnPressed(PointerEvent e) => Told($"Hold pressed, button {e.Button}");

        protected override void OnReleased(PointerEvent e) => Told("Hold released");

        protected override void OnExited(PointerEvent e) => Told("Hold left");
    }
}
