/*
 * Draws a graph for each ease and runs tweens along it, so that a curve and its motion can be
 * compared. Build makes the page, AddCell adds a cell with its looping sequence, AddRound adds the
 * coin and the moss, and Arrange places it all. The tweens list holds each sequence so that the
 * keys in Update can reach it. R clears the tweens, the page and the lists, then calls Build
 * again.
 */
using System.Numerics;
using SkiaSharp;

namespace Quarn.Gallery;

/// <summary>
/// All eases and one curve: a graph, a dot that runs along it, and a bar beside it with the value alone. Below them a
/// sequence that goes round for ever. Keys: Space pauses, C completes, K kills, R begins anew, 0 stops the game's time.
/// </summary>
public sealed class GalleryTweens : GalleryScene
{
    private const float PassSeconds = 1.5f;
    private const float RestSeconds = 0.5f;
    private const int GraphWidth = 120;
    private const int GraphHeight = 150;
    private const float Rise = 76;

    /// <summary>
    /// Used for the cell of Ease.Default. It climbs to 0.9, falls back to 0.2 and ends at 1, so the
    /// dot visibly turns round twice on its way.
    /// </summary>
    private static readonly Curve Own = Curve.Smooth(new(0, 0), new(0.3f, 0.9f), new(0.6f, 0.2f), new(1, 1));

    private readonly List<Tween> tweens = [];
    private readonly List<RectTransform> cells = [];
    private InterfacePage page = null!;
    private RectTransform strip = null!;
    private Label keys = null!;
    private bool isWide;
    private int rounds;

    /// <summary>
    /// 0.6 s, or 40% of a pass, so the dots are caught in mid-run at about x = -12.
    /// </summary>
    public override int PictureFrame => 36;

    protected override void Build()
    {
        AddGround();
        page = new InterfacePage("Canvas");
        foreach (Ease ease in Enum.GetValues<Ease>())
            AddCell(ease == Ease.Default ? "Curve" : $"{ease}", ease);
        strip = InterfacePage.Picture("Sequence", page.Root, page.Art.Sheet, default, ImageKind.Sliced);
        keys = page.Text("", strip, new(0, -58), 30, InterfaceArt.DeepViolet);
        AddRound();
        Arrange();
    }

    protected override void Update()
    {
        page.Arrange();
        // Lays the page out again only when the screen turns from upright to wide or back. Arrange
        // stores the new state.
        if (isWide != Screen.Width > Screen.Height)
            Arrange();
        if (Input.KeyWentDown(KeyCode.Alpha0))
            Time.Scale = Time.Scale > 0 ? 0 : 1;
        if (Input.KeyWentDown(KeyCode.R))
        {
            // The tweens are killed first, because they write to dots and bars that are about to
            // be destroyed. Both lists must be empty before Build, which appends to them.
            tweens.ForEach(tween => tween.Kill());
            EngineObject.Destroy(page.Root.SceneObject);
            tweens.Clear();
            cells.Clear();
            Build();
        }

        foreach (Tween tween in tweens)
        {
            if (Input.KeyWentDown(KeyCode.C))
                tween.Complete();
            if (Input.KeyWentDown(KeyCode.K))
                tween.Kill();
            // Each tween is switched by its own state. The else keeps one that was just paused
            // from being started again in the same frame.
            if (Input.KeyWentDown(KeyCode.Space) && tween.IsPlaying)
                tween.Pause();
            else if (Input.KeyWentDown(KeyCode.Space))
                tween.Play();
        }

        keys.Text = $"round {rounds}    Space pause    C complete    K kill    R anew    0 time scale {Time.Scale:0}";
    }

    private void AddCell(string name, Ease ease)
    {
        RectTransform cell = InterfacePage.Area(name, page.Root);
        cells.Add(cell);
        // The graph is drawn with the same function that moves the dot, so the dot stays on the
        // line.
        RectTransform graph = InterfacePage.Picture("Graph", cell, Draw(t => ease == Ease.Default ? Own.Evaluate(t) : ease.At(t)), new(-10, 10));
        page.Text(name, cell, new(0, -84), 22, InterfaceArt.DeepViolet);
        // The dot starts at (-60, -38) from the graph's centre, which is where Draw puts time 0
        // and value 0. It ends at (60, 38) for time 1 and value 1.
        RectTransform dot = InterfacePage.Picture("Dot", graph, page.Art.Disc, new(-GraphWidth / 2f, -Rise / 2), size: new(16));
        // The bar hangs on the cell and not on the graph, so it adds the graph's offset of 10 to
        // stay level with the dot.
        RectTransform bar = InterfacePage.Picture("Value", cell, page.Art.Bar, new(66, 10 - Rise / 2), ImageKind.Sliced, new(26, 14));
        (dot.SceneObject.GetComponent<Image>()!.Color, bar.SceneObject.GetComponent<Image>()!.Color) = (Palette.Ember.Edge, Palette.FullPlate);

        // Moves evenly, as x stands for time. This tween and the next share the dot, so each
        // replaces one coordinate and keeps the other.
        Tween across = Tween.To(dot, () => dot.AnchoredPosition.X, x => dot.AnchoredPosition = dot.AnchoredPosition with { X = x }, GraphWidth / 2f, PassSeconds).With(Ease.Linear);
        Tween up = Tween.To(dot, () => dot.AnchoredPosition.Y, y => dot.AnchoredPosition = dot.AnchoredPosition with { Y = y }, Rise / 2, PassSeconds);
        Tween alone = Tween.To(bar, () => bar.AnchoredPosition.Y, y => bar.AnchoredPosition = bar.AnchoredPosition with { Y = y }, 10 + Rise / 2, PassSeconds);
        foreach (Tween eased in new[] { up, alone })
            _ = ease == Ease.Default ? eased.With(Own) : eased.With(ease);
        // The three tweens run side by side for 1.5 s and then rest for 0.5 s, so all cells stay
        // in step with a round of 2 s.
        tweens.Add(new Sequence().Append(across).Join(up).Join(alone).AppendInterval(RestSeconds).Loops(-1));
    }

    /// <summary>Adds the looping sequence: it moves, turns over, grows and comes back; the counter rises in the middle.</summary>
    private void AddRound()
    {
        RectTransform coin = InterfacePage.Picture("Coin", strip, page.Art.Coin, new(-380, 30));
        RectTransform moss = InterfacePage.Picture("Moss", strip, page.Art.Moss, new(380, 30));
        // One way takes 2 s: 0.7 for the moves, 0.6 for the turn, which outlasts the growing, 0.4
        // for the fade and 0.3 of rest. Yoyo then plays it backwards, so no step has to undo
        // another. The turn is taken as given because -360 degrees end where they began, and the
        // shortest way would be no turn.
        tweens.Add(new Sequence()
            .Append(coin.MoveAnchoredTo(new(-120, 30), 0.7f).With(Ease.OutCubic))
            .Join(moss.MoveAnchoredTo(new(120, 30), 0.7f).With(Ease.OutBounce))
            .AppendCallback(() => rounds++)
            .Append(coin.ScaleTo(1.2f, 0.3f).With(Ease.OutBack))
            .Join(moss.LocalRotateTo(new(0, 0, -360), Turn.AsGiven, 0.6f))
            .Append(moss.SceneObject.GetComponent<Image>()!.FadeTo(0.2f, 0.4f))
            .AppendInterval(0.3f)
            .Loops(-1, yoyo: true));
    }

    private void Arrange()
    {
        isWide = Screen.Width > Screen.Height;
        int columns = isWide ? 9 : 6;
        Vector2 size = isWide ? new(200, 232) : new(174, 262);
        // Centres the rows: 9 columns of 200 run from -800 to 800, and 6 of 174 from -435 to 435.
        // A change of column count or width needs a new start here.
        Vector2 first = isWide ? new(-800, 520) : new(-435, 790);
        for (int i = 0; i < cells.Count; i++)
            cells[i].AnchoredPosition = first + new Vector2(i % columns * size.X, -(i / columns) * size.Y);
        (strip.AnchoredPosition, strip.SizeDelta) = (new(0, isWide ? -490 : -810), new(1040, 230));
    }

    private static Sprite Draw(Func<float, float> height)
    {
        using var bitmap = new SKBitmap(GraphWidth, GraphHeight, SKColorType.Rgba8888, SKAlphaType.Premul);
        // The canvas is disposed at the end of this block, so the drawing is finished before the
        // bitmap is encoded.
        using (var canvas = new SKCanvas(bitmap))
        using (var builder = new SKPathBuilder())
        using (var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = new SKColor(0xCF, 0xC5, 0xEC) })
        {
            canvas.DrawLine(0, Y(0), GraphWidth, Y(0), paint);
            canvas.DrawLine(0, Y(1), GraphWidth, Y(1), paint);
            builder.MoveTo(0, Y(height(0)));
            // Runs up to and including GraphWidth, so the last point is at time 1 exactly. The
            // cast keeps the division from being cut to 0.
            for (int x = 1; x <= GraphWidth; x++)
                builder.LineTo(x, Y(height((float)x / GraphWidth)));
            using SKPath line = builder.Detach();
            (paint.StrokeWidth, paint.Color) = (4, new SKColor(0x24, 0x50, 0xD8));
            canvas.DrawPath(line, paint);
        }

        using SKData file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var texture = new Texture(GraphWidth, GraphHeight);
        texture.LoadImage(file.AsSpan());
        return new Sprite(texture, new Rect(0, 0, GraphWidth, GraphHeight), new Vector2(0.5f));

        // Pixels count downwards, so the value is subtracted: 0 lies at 113 and 1 at 37. The 37
        // pixels left on either side give room to eases that overshoot, from about -0.49 to 1.49.
        static float Y(float value) => GraphHeight / 2f + Rise / 2 - value * Rise;
    }
}
