using System.Numerics;

namespace Quarn.Gallery;

/// <summary>Bars, labels, icons and a canvas over moving things; on the screen, markers that follow them.</summary>
public sealed class GalleryLabels : GalleryScene
{
    private const int Enemies = 5;
    private const float NumberSeconds = 1.2f;

    private readonly List<Walker> walkers = [];
    private readonly List<(Label Label, float Age)> numbers = [];
    private InterfacePage page = null!;
    private InterfaceArt art = null!;
    private Camera camera = null!;
    private Pit pit = null!;
    private RectTransform pitBoard = null!;
    private Image pitBar = null!;
    private RectTransform marker = null!;
    private Label distance = null!;
    private int hits;

    public override int PictureFrame => 150;

    protected override void Build()
    {
        var stage = new Stage(new Vector2(16, 20));
        camera = Stage.AddCamera(new Vector3(0, 0, 1), 40);
        page = new InterfacePage("Canvas");
        art = page.Art;

        stage.Add(Models.Base, default);
        AddSign(new Vector3(0, 0.4f, -2.4f), art.Base, "Base");
        foreach (float x in new[] { -3.4f, 3.4f })
        {
            stage.Add(Models.Tower, new Vector3(x, 0, 4));
            AddSign(new Vector3(x, 0.4f, 2.2f), x < 0 ? art.Moss : art.Ember, x < 0 ? "5/12" : "0/8");
        }

        pit = new Pit(stage, default) { Radius = 1.1f };
        pitBoard = AddCanvas(default);
        InterfacePage.Picture("Empty plates", pitBoard, art.EmptyPlates, default, size: new(300, 33));
        pitBar = InterfacePage.Picture("Plates", pitBoard, art.Plates, default, ImageKind.Filled, new(300, 33)).SceneObject.GetComponent<Image>()!;
        for (int i = 0; i < Enemies; i++)
            walkers.Add(new Walker(stage.Add(Models.Enemy, default, scale: 1.6f).Transform, AddBars(), i));
        AddMarker();
    }

    protected override void Update()
    {
        page.Arrange();
        float time = (float)Time.Elapsed;
        pit.Position = new Vector3(MathF.Sin(time * 0.8f) * 3, 0, -6 + MathF.Cos(time * 0.8f));
        pitBoard.Position = pit.Position + new Vector3(0, 0.4f, -2);
        pitBar.FillAmount = time * 0.25f % 1;
        foreach (Walker walker in walkers)
            walker.Move(time);
        if (time * 2.5f > hits)
            Hit(walkers[hits++ % Enemies]);
        MoveNumbers();
        MoveMarker(new Vector3(-14, 0, 30));
    }

    private void AddSign(Vector3 place, Sprite icon, string text)
    {
        RectTransform board = AddCanvas(place);
        RectTransform row = InterfacePage.Picture("Sign", board, art.Card, default, ImageKind.Sliced, new(100, 80));
        HorizontalLayout layout = row.SceneObject.AddComponent<HorizontalLayout>();
        (layout.FitsContent, layout.Spacing, layout.Alignment, layout.Padding) = (true, 10, Alignment.Center, new(16, 0, 22, 0));
        InterfacePage.Picture("Icon", row, icon, default, size: new(58));
        page.Text(text, row, default, 46, Palette.Ink, isHeavy: true);
    }

    /// <summary>Adds a world-space canvas, with 100 canvas units to one world unit.</summary>
    private RectTransform AddCanvas(Vector3 place)
    {
        var board = (RectTransform)SceneObject.Create<RectTransform>("Board").Transform;
        board.SceneObject.AddComponent<Canvas>(canvas => (canvas.Space, canvas.SortingOrder) = (CanvasSpace.World, 1));
        (board.Position, board.LocalScale) = (place, new Vector3(0.01f));
        FaceCamera(board.SceneObject);
        return board;
    }

    private SpriteRenderer[] AddBars()
    {
        var bars = new SceneObject("Health");
        FaceCamera(bars);
        return
        [
            AddBar("Background", Palette.Ink, new(1.84f, 0.36f), 1),
            AddBar("Midground", new Color(1, 1, 1, 0.8f), new(1.7f, 0.22f), 2),
            AddBar("Foreground", InterfaceArt.Lime, new(1.7f, 0.22f), 3),
        ];

        SpriteRenderer AddBar(string name, Color color, Vector2 size, int order)
        {
            SpriteRenderer bar = new SceneObject(name, bars.Transform).AddComponent<SpriteRenderer>();
            (bar.Sprite, bar.Color, bar.Size, bar.SortingOrder) = (art.Bar, color, size, order);
            return bar;
        }
    }

    private void FaceCamera(SceneObject node) => node.AddComponent<RotationConstraint>().AddSource(new ConstraintSource(camera.Transform, 1));

    private void Hit(Walker walker)
    {
        int damage = 7 + hits * 5 % 13;
        walker.Health = walker.Health > damage * 0.03f ? walker.Health - damage * 0.03f : 1;
        Label number = new SceneObject("Damage").AddComponent<Label>();
        (number.Text, number.FontSize, number.Alignment, number.Font) = ($"+{damage}", 9, Alignment.Center, page.Heavy);
        number.Color = Palette.Rim;
        Outline outline = number.SceneObject.AddComponent<Outline>();
        (outline.Color, outline.Width) = (Palette.Ink, 0.12f);
        number.Transform.Position = walker.Body.Position + new Vector3(0, 4.4f, 0);
        FaceCamera(number.SceneObject);
        number.SceneObject.GetComponent<Renderer>()!.SortingOrder = 10 + hits;
        numbers.Add((number, 0));
    }

    private void MoveNumbers()
    {
        for (int i = numbers.Count - 1; i >= 0; i--)
        {
            (Label label, float age) = numbers[i];
            age += Time.DeltaTime;
            label.Transform.Position += new Vector3(0, Time.DeltaTime * 1.4f, 0);
            label.Color = label.Color with { A = Math.Clamp((NumberSeconds - age) * 3, 0, 1) };
            numbers[i] = (label, age);
            if (age < NumberSeconds)
                continue;
            Destroy(label.SceneObject);
            numbers.RemoveAt(i);
        }
    }

    private void AddMarker()
    {
        marker = InterfacePage.Picture("Marker", page.Root, art.Card, default, ImageKind.Sliced, new(150, 150));
        InterfacePage.Picture("Icon", marker, art.Base, new(0, 16), size: new(84));
        distance = page.Text("", marker, new(0, -48), 32, Palette.Ink);
    }

    /// <summary>Moves the marker to its target, clamped to the screen's edge while the target is off screen.</summary>
    private void MoveMarker(Vector3 target)
    {
        Vector3 seen = camera.WorldToScreen(target);
        Vector2 half = marker.PixelRect.Size / 2 + new Vector2(12);
        Vector2 place = Vector2.Clamp(new Vector2(seen.X, seen.Y), half, new Vector2(Screen.Width, Screen.Height) - half);
        marker.Position = new Vector3(place, 0);
        distance.Text = $"{Vector3.Distance(target, pit.Position):F1}m";
    }

    /// <summary>Walks around the base with its health above its head.</summary>
    private sealed class Walker(Transform body, SpriteRenderer[] bars, int number)
    {
        public Transform Body => body;

        public float Health { get; set; } = 1 - number * 0.15f;

        public void Move(float time)
        {
            float angle = time * 0.35f + number * 2 * MathF.PI / Enemies;
            (float sine, float cosine) = MathF.SinCos(angle);
            body.Position = new Vector3(sine * 5.8f, 0, cosine * 9.5f + 1);
            body.EulerAngles = new Vector3(0, angle * 180 / MathF.PI, 0);
            bars[0].Transform.Parent!.Position = body.Position + new Vector3(0, 3.1f, 0);
            SpriteRenderer shown = bars[2];
            shown.Size = new Vector2(1.7f * Health, 0.22f);
            shown.Transform.LocalPosition = new Vector3(-0.85f * (1 - Health), 0, 0);
        }
    }
}
