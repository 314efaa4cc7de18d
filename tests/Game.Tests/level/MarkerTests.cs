/*
 * Checks the signs that hang at plots and the markers that point to targets such as the base.
 * Tests take the markers of the level or add their own through MarkersManager, then place the pit,
 * let frames run and compare the widgets' pixel rectangles with the picture, the HUD and one
 * another. Building markers belong to a place in the picture and vanish when it is behind the
 * camera, while target markers move to the picture's edge and show direction and distance. Layout
 * tests run at a portrait and a landscape size.
 */
using System.Numerics;
using MoneyContent;
using QuarnBuildingModule;
using UIModule;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class MarkerTests
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void APlotsMarkerHangsBelowItTakesNoClickAndIsNotDrawnUnderAWindow(int width, int height)
    {
        using var game = AtStartOf(level: 1);
        var marker = game.Plot(201).BaseMarkerController!;
        // The marker exists as soon as the level is loaded, but is not drawn before play begins.
        Assert.False(marker.IsDrawn());

        // Those of its neighbours would push it aside.
        foreach (var other in game.Plots().Where(plot => plot.Id != 201))
            other.BaseMarkerController?.Release();
        game.Click("Play");
        game.Host.Input.Resize(width, height);
        game.PutPitAt(game.Plot(201).Position + new Vector3(4, 0, -8));
        game.Wait(0.5f);

        var plot = Camera.Main!.WorldToScreen(game.Plot(201).Position);
        var sign = ((RectTransform)marker.Widget.Content.Transform).PixelRect;
        Assert.True(marker.IsDrawn());
        Assert.Equal(plot.X, sign.Center.X, 8f);
        // Screen Y grows upwards, so a positive difference puts the sign's top 20 to 70 pixels
        // below the plot's centre.
        Assert.InRange(plot.Y - sign.Top, 20, 70);
        // Finding no element at all also counts as leaving the click alone.
        Assert.False(Canvas.ElementAt(sign.Center)?.Transform.IsChildOf(marker.Widget.Transform) ?? false);

        game.Click("Settings");
        Assert.False(marker.IsDrawn());
        game.Click("Close");
        game.Wait(0.5f);
        Assert.True(marker.IsDrawn());
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void AMarkerPointsTheWayFromThePicturesEdgeBesideTheHud(int width, int height)
    {
        using var game = In(level: 1);
        game.Host.Input.Resize(width, height);
        // With the pit 4 from the base, the base's own marker is not drawn and cannot get in the
        // way of those added below.
        game.PutPitAt(game.Base.Transform.Position - new Vector3(0, 0, 4));
        game.Wait(0.5f);
        var markers = game.Service<MarkersManager>();
        Assert.False(markers.targetMarkers.Values.Single().IsDrawn());
        var hud = Scenes.FindFirst<MainCanvas>()!.GetParent(WidgetLayer.MiddleWidget);

        // The last lies behind the camera.
        foreach (var way in (Vector3[])[new(60, 0, 0), new(-60, 0, 0), new(0, 0, 60), new(0, 0, -14), new(0, 0, -200)])
        {
            // The same id serves for each way, which works only because the marker is released at
            // the end of the round: an id in use yields null.
            var marker = markers.AddTargetMarker(1, game.Pit.Transform.Position + way, null, "FFFFFF", "FFCF02", false, 6)!;
            game.Host.Step();
            var square = marker.Square;
            // World X and Z correspond to screen X and Y. For (0, 0, -200) the direction is (0,
            // -1), so marker and arrow must point down although the target is behind the camera.
            var direction = Vector2.Normalize(new Vector2(way.X, way.Z));
            var arrow = marker.Widget.SpinningIcon!.Transform.Up;
            Assert.True(marker.IsDrawn());
            // Half a pixel is allowed for rounding, and the top 164 pixels stay free: at a height
            // of 1280 the marker may reach up to 1115.5.
            Assert.True(square.X >= -0.5f && square.Right <= width + 0.5f && square.Y >= -0.5f && square.Top <= height - 164.5f, $"{way}: {square}");
            // A dot product above 0.9 allows about 25 degrees to either side.
            Assert.True(Vector2.Dot(Vector2.Normalize(square.Center - new Vector2(width, height) / 2), direction) > 0.9f, $"{way}: {square}");
            Assert.True(Vector2.Dot(new Vector2(arrow.X, arrow.Y), direction) > 0.9f, $"{way}: {arrow}");
            Assert.Equal($"{way.Length():0}.0{Localisation.Get("Quarn_Metres")}", marker.Widget.Text.Text);
            for (var i = 0; i < hud.ChildCount; i++)
                Assert.False(hud.GetChild(i) is RectTransform { SceneObject.ActiveSelf: true } widget && marker.Overlaps(widget.PixelRect));
            marker.Release();
        }
    }

    [Fact]
    public void TheBasesMarkerShowsItsHealthAndAPlotBehindTheCameraShowsNothing()
    {
        using var game = In(level: 1);
        // A quarter of the durability is lost, so the slider must read 0.75.
        game.Base.SetDamage(game.Base.MaxDurability / 4);
        var place = game.Base.Transform.Position;
        game.PutPitAt(place with { Z = place.Z > 0 ? -99 : 99 }); // the level ends earlier
        // The distance is worked out after the pit has moved, as the sign shows the present one.
        var metres = $"{Vector3.Distance(game.Pit.Transform.Position, place):0.0}{Localisation.Get("Quarn_Metres")}";
        var markers = game.Service<MarkersManager>();
        var (id, marker) = markers.targetMarkers.Single();
        Assert.Equal((true, metres, 0.75f), (marker.IsDrawn(), marker.Widget.Text.Text, ((TargetMarkerHierarchy)marker.Widget).Slider!.Value));
        // The id belongs to the base's marker already, so no second marker is made.
        Assert.Null(markers.AddTargetMarker(id, Vector3.Zero, null, "", "", false, 0));

        var behind = markers.AddBuildingMarker(0, 1, new Vector3(0, 0, -200), null, "");
        game.Host.Step();
        Assert.False(behind.IsDrawn());
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void ThePricesOfARowOfPlotsStayApartWhenTheCameraHasDrawnBack(int width, int height)
    {
        using var game = In(level: 1);
        game.Host.Input.Resize(width, height);
        game.PutPitAt(Vector3.Zero);
        // The growth makes the camera draw back, which brings the three places closer together in
        // the picture. The text is set before the wait, so the signs are laid out at the width it
        // needs.
        for (var growth = 0; growth < 5; growth++)
            game.Pit.AddPoints(1000);
        var markers = ((int[])[-4, 0, 4]).Select(x => game.Service<MarkersManager>().AddBuildingMarker(0, x, new Vector3(x, 0, 12), null, "")).ToList();
        markers.ForEach(marker => marker.SetText("10/14"));
        game.Wait(1.5f);

        var signs = markers.ConvertAll(marker => ((RectTransform)marker.Widget.Content.Transform).PixelRect);
        // A sign overlaps itself, so a single match means that it touches no other.
        Assert.All(signs, sign => Assert.Single(signs, sign.Overlaps));
    }

    [Theory]
    [InlineData(720, 1280, 0)]
    [InlineData(720, 1280, 4)]
    [InlineData(1600, 900, 4)]
    public void WhereverThePitStandsNoPriceLiesOnAPanelOrTheRimOrUnderTheBasesMarker(int width, int height, int growths)
    {
        using var game = In(level: 2);
        game.Host.Input.Resize(width, height);
        for (var growth = 0; growth < growths; growth++)
            game.Pit.AddPoints(1000);
        game.Wait(1.5f);
        var markers = game.Service<MarkersManager>();
        var baseMarker = markers.targetMarkers.Values.Single();
        var plot = game.Plots().First(plot => plot.IsActive).Position;
        // Takes the pit past the plot in 13 places, from 12 before it to 12 beyond it.
        for (var ahead = -12; ahead <= 12; ahead += 2)
        {
            game.PutPitAt(plot + new Vector3(0, 0, ahead));
            game.Wait(0.35f);
            // Sixteen points of the pit's rim, 22.5 degrees apart; i = 4 gives sine 1 and cosine
            // 0, the point at the right.
            var rim = Enumerable.Range(0, 16).Select(i => Camera.Main!.WorldToScreen(
                game.Pit.Transform.Position + new Vector3(MathF.Sin(i * MathF.PI / 8), 0, MathF.Cos(i * MathF.PI / 8)) * game.Pit.QuarnScale).AsVector2());
            // A sign that has faded out completely may lie anywhere, so only visible ones are
            // checked.
            var shown = markers.buildingMarkers.Values.Where(marker => marker.IsDrawn() && marker.Widget.Fade!.Alpha > 0).ToList();
            // With the pit on the plot itself some sign must be visible, or hiding them all would
            // pass.
            Assert.True(ahead != 0 || shown.Count > 0);
            foreach (var sign in shown.Select(marker => ((RectTransform)marker.Widget.Content.Transform).PixelRect))
            {
                Assert.True(sign.X >= 0 && sign.Right <= width, $"{ahead}: {sign}");
                Assert.DoesNotContain(Screens.Seen.Hud(), panel => panel.PixelRect.Overlaps(sign));
                Assert.DoesNotContain(rim, sign.Contains);
                Assert.False(baseMarker.IsVisible && baseMarker.Overlaps(sign), $"{ahead}: {sign}");
            }
        }
    }

    [Fact]
    public void TheBasesMarkerLiesOverThatOfAPlotWhichOpensLater()
    {
        using var game = In(level: 1);
        var markers = game.Service<MarkersManager>();
        var late = markers.AddBuildingMarker(0, 1, Vector3.Zero, null, "");
        // Siblings are drawn in order, so the lower index lies underneath, even though this marker
        // was added after the base's.
        Assert.True(late.Widget.Transform.SiblingIndex < markers.targetMarkers.Values.Single().Widget.Transform.SiblingIndex);
    }

    [Fact]
    public void MarkersForOneDirectionStandAboveEachOther()
    {
        using var game = In(level: 1);
        // The targets are 41, 42 and 43 back on one line, so all three markers want the same spot
        // at the edge.
        var markers = Enumerable.Range(1, 3)
            .Select(id => game.Service<MarkersManager>().AddTargetMarker(id, new Vector3(0, 0, -40 - id), null, "", "", false, 0)!).ToArray();
        game.Host.Step(frames: 3);
        foreach (var marker in markers)
            Assert.Single(markers, other => Vector2.Distance(marker.Square.Center, other.Square.Center) < marker.Square.Height - 1);
    }

    [Fact]
    public void AMarkerKeepsNothingOfThePlotThatHadItBefore()
    {
        using var game = In(level: 1);
        var markers = game.Service<MarkersManager>();
        // The colour is read before another one is applied, as the one the marker has to return
        // to.
        var own = Add(icon: 0, "").Widget.Text.Color;
        var coloured = Add(icon: 6, "FF0000");
        Assert.Equal((new Color(1, 0, 0), true), (coloured.Widget.Text.Color, coloured.Widget.StaticIcon!.SceneObject.ActiveSelf));
        var plain = Add(icon: 0, "");
        // The later call hands out the same controller again, so the colour and the icon set by
        // the call before have to be taken back.
        Assert.Same(coloured, plain);
        Assert.Equal((own, false), (plain.Widget.Text.Color, plain.Widget.StaticIcon!.SceneObject.ActiveSelf));

        BuildingMarkerController Add(int icon, string color) => markers.AddBuildingMarker(icon, 1, Vector3.Zero, null, color);
    }

    [Fact]
    public void AColourThatCannotBeReadIsWhiteAndCostsNoPlotAndNoWidget()
    {
        using var game = AtStartOf();
        // Changed before the jump, because the signs take their colour while the level is set up.
        // Plot 202 must still get its sign after the colour of 201 has failed.
        game.Permanent.content!.Get<MoneyEntry>(Moss)!.TextColor = "green";
        var reports = LevelSteps.Reports();
        game.JumpTo(1);
        Assert.Equal((Color.White, "0/8"), (game.Plot(201).BaseMarkerController!.Widget.Text.Color, game.Plot(202).Sign()));
        Assert.NotEmpty(reports);

        game.Click("Play");
        game.WaitFor("Settings");
    }
}
