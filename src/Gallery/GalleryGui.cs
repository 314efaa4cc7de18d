using System.Globalization;
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>Every control of the developer GUI, at two scales.</summary>
public sealed class GalleryGui : GalleryScene
{
    private const int Margin = 24;

    private readonly GuiPanel small = new(0.75f);
    private readonly GuiPanel large = new(1.25f);

    protected override void Build() => AddGround();

    protected override void OnGui()
    {
        bool isWide = Screen.Width > Screen.Height;
        float width = (isWide ? Screen.Width / 2 : Screen.Width) - 2 * Margin;
        float height = (isWide ? Screen.Height : Screen.Height / 2) - 2 * Margin;
        small.Draw(new Rect(Margin, Margin, width, height));
        large.Draw(new Rect(isWide ? Screen.Width / 2 + Margin : Margin, isWide ? Margin : Screen.Height / 2 + Margin, width, height));
    }

    private sealed class GuiPanel(float scale)
    {
        private static readonly string[] Tabs = ["favorites", "Common", "Content", "Levels", "Profiling"];

        private readonly bool[] starred = [true, false, false, true, false, false, false, true, false, false, false, false];
        private string filter = "wave";
        private float speed = -2.5f;
        private bool isOn = true;
        private int tab = 1;
        private int presses;
        private Vector2 scrolled;

        public void Draw(Rect place)
        {
            var button = Scaled(Gui.ButtonStyle);
            var chosen = new GuiStyle(button) { Bold = true, TextColor = Color.Black, Background = Gui.TextFieldStyle.PressedBackground };
            var label = Scaled(Gui.LabelStyle);
            var field = Scaled(Gui.TextFieldStyle);
            using var area = Gui.Area(place);
            using (Gui.Row())
            {
                for (int i = 0; i < Tabs.Length; i++)
                {
                    if (Gui.Button(Tabs[i], i == tab ? chosen : button))
                        tab = i;
                }
            }

            using (Gui.Row())
            {
                if (Gui.Button("Refresh", button))
                    presses++;
                Gui.Label($"pressed {presses} times", label);
                Gui.FlexibleSpace();
                isOn = Gui.Toggle(isOn, "toggle", Scaled(Gui.ToggleStyle));
            }

            using (Gui.Row())
            {
                Gui.Label("filter", label);
                filter = Gui.TextArea(filter, field, 180 * scale);
                Gui.Label("speed", label);
                string typed = Gui.TextArea(speed.ToString(CultureInfo.InvariantCulture), field, 70 * scale);
                speed = float.TryParse(typed, NumberStyles.Float, CultureInfo.InvariantCulture, out float parsed) ? parsed : 0;
            }

            Gui.Space(8);
            Gui.ScrollbarStyle.FixedWidth = (int)(20 * scale);
            using var list = Gui.Scroll(ref scrolled);
            for (int i = 0; i < starred.Length; i++)
            {
                using var id = Gui.Id(i);
                using var row = Gui.Row();
                if (Gui.Button(starred[i] ? "★" : "☆", label, 40 * scale))
                    starred[i] = !starred[i];
                Gui.Button(i % 4 == 3 ? "Показать <b>wave</b>" : $"Start <b>wave</b> {i + 1}", button);
                Gui.Label("count", label);
                Gui.TextArea((i * 5).ToString(CultureInfo.InvariantCulture), field, 60 * scale);
            }

            Gui.TextArea("A tooltip may have\nmore than one line.", field);
        }

        private GuiStyle Scaled(GuiStyle source) => new(source) { FixedHeight = (int)(40 * scale), FontSize = (int)(20 * scale) };
    }
}
