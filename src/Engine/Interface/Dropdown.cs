using System.Numerics;

namespace Quarn.Engine;

public class DropdownOption
{
    [Stored] private string text = "";

    public string Text { get => text; set => text = value; }
}

/// <summary>Shows one of several options; a click opens the list of all. A press beside the list closes it, and so does Escape or the gamepad's Start.</summary>
public sealed class Dropdown : Button
{
    [Stored] private List<DropdownOption> options = [];
    [Stored] private int value = 0;
    [Stored] private Label? caption = null;
    [Stored] private RectTransform? itemTemplate = null;

    private SceneObject? list;
    private RectTransform? frame;
    private float fullHeight;

    /// <summary>Raised whenever the value really changes, by a choice or by code.</summary>
    public event Action<int>? Changed;

    public List<DropdownOption> Options => options;

    /// <summary>The index of the selected option. Fill the options first: it is clamped to them.</summary>
    public int Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(options.Count - 1, 0));
            if (this.value == value)
                return;
            this.value = value;
            ShowCaption();
            Changed?.Invoke(value);
        }
    }

    public Label? Caption
    {
        get => caption.OrNone();
        set
        {
            caption = value;
            ShowCaption();
        }
    }

    /// <summary>The template that is copied for each option: an element with a label and, for hovered and pressed looks, a button.</summary>
    public RectTransform? ItemTemplate
    {
        get => itemTemplate.OrNone();
        set
        {
            itemTemplate = value;
            ItemTemplate?.SceneObject.SetActive(false);
        }
    }

    internal bool IsOpen => list.Exists();

    public void ClearChanged() => Changed = null;

    protected internal override void Update()
    {
        if (!IsOpen)
            return;

        // Until the frame ends the list covers what lies behind, so the same key closes nothing else.
        if (Input.KeyWentDown(KeyCode.Escape) || Input.KeyWentDown(KeyCode.GamepadStart))
            Close();
        else
            PlaceList();
    }

    protected override void OnClicked(PointerEvent e)
    {
        base.OnClicked(e);
        if (IsOpen)
            Close();
        else
            Open();
    }

    internal override void Entered()
    {
        base.Entered();
        ItemTemplate?.SceneObject.SetActive(false);
    }

    internal override void Left()
    {
        base.Left();
        Close();
    }

    // The list of options changes without notice.
    internal override void UpdateLook()
    {
        base.UpdateLook();
        ShowCaption();
    }

    private void ShowCaption()
    {
        if (Caption is { } label)
            label.Text = value < options.Count ? options[value].Text : "";
    }

    private void Close()
    {
        Destroy(list);
        list = null;
    }

    private void Open()
    {
        if (options.Count == 0 || ItemTemplate is not { } template || Transform is not RectTransform node || node.RootCanvas is not { Space: CanvasSpace.Screen } canvas)
            return;

        // A canvas of its own lies over everything, and whatever is pressed beside the list meets it first.
        list = SceneObject.Create<RectTransform>($"{Name} list", canvas.Transform);
        Stretch(list, Vector2.Zero, Vector2.One);
        list.AddComponent<Canvas>(layer => layer.SortingOrder = int.MaxValue);
        list.AddComponent<OutsidePress>().Happened += Close;

        frame = (RectTransform)SceneObject.Create<RectTransform>("Frame", list.Transform).Transform;
        float margin = DrawFrame(frame.SceneObject);
        SceneObject window = SceneObject.Create<RectTransform>("Window", frame);
        Stretch(window, Vector2.Zero, Vector2.One).SizeDelta = new Vector2(-2 * margin);
        window.AddComponent<ClipArea>();
        SceneObject content = SceneObject.Create<RectTransform>("Items", window.Transform);
        Stretch(content, new Vector2(0, 1), Vector2.One).Pivot = new Vector2(0.5f, 1);
        content.AddComponent<VerticalLayout>().FitsContent = true;
        for (int i = 0; i < options.Count; i++)
            AddItem(template, content.Transform, i);

        fullHeight = ((RectTransform)content.Transform).Rect.Height + 2 * margin;
        PlaceList();
        ScrollView view = window.AddComponent<ScrollView>();
        view.Content = (RectTransform)content.Transform;
        view.NormalizedPosition = new Vector2(0, 1 - (float)value / Math.Max(options.Count - 1, 1));
    }

    /// <summary>Gives the list the background of the control itself. Returns the margin between its edge and its items.</summary>
    private float DrawFrame(SceneObject frame)
    {
        if (Target is not Image own)
            return 0;
        Image image = frame.AddComponent<Image>();
        (image.Sprite, image.Kind, image.Color, image.Material) = (own.Sprite, own.Kind, own.Color, own.Material);
        return own.Kind == ImageKind.Sliced ? (own.Sprite?.Border.Y ?? 0) / 3 : 0;
    }

    private void AddItem(RectTransform template, Transform parent, int index)
    {
        SceneObject item = Instantiate(template.SceneObject, parent);
        item.Name = options[index].Text;
        var node = (RectTransform)item.Transform;
        float height = template.Size.Y;
        Stretch(item, new Vector2(0, 1), Vector2.One);
        node.SetHeight(height);
        item.SetActive(true);
        if (item.GetComponentInChildren<Label>() is { } label)
            label.Text = options[index].Text;
        Button button = item.GetComponentInChildren<Button>() ?? item.AddComponent<Button>();

        // The present choice stands out.
        if (index == value)
            button.Normal = button.Pressed;
        button.Clicked += () =>
        {
            Close();
            Value = index;
        };
    }

    /// <summary>
    /// Places the list below the control, or above it when it doesn't fit and there is more room. It follows the control, whose window may be resized or
    /// slide in.
    /// </summary>
    private void PlaceList()
    {
        var node = (RectTransform)Transform;
        if (frame is null || node.RootCanvas is not { } canvas)
            return;
        Rect control = node.PixelRect;
        float scale = canvas.ScaleFactor;
        float below = control.Y / scale;
        float above = canvas.ScreenSize.Y - control.Top / scale;
        bool goesUp = fullHeight > below && above > below;
        float height = MathF.Min(fullHeight, goesUp ? above : below);
        (frame.AnchorMin, frame.AnchorMax, frame.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        frame.SizeDelta = new Vector2(control.Width / scale, height);
        frame.AnchoredPosition = new Vector2(control.X / scale, goesUp ? control.Top / scale : below - height);
    }

    private static RectTransform Stretch(SceneObject element, Vector2 from, Vector2 to)
    {
        var node = (RectTransform)element.Transform;
        (node.AnchorMin, node.AnchorMax, node.SizeDelta, node.AnchoredPosition) = (from, to, Vector2.Zero, Vector2.Zero);
        return node;
    }

    private sealed class OutsidePress : Control
    {
        public event Action? Happened;

        protected override void OnPressed(PointerEvent e) => Happened?.Invoke();
    }
}
