using System.Globalization;
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Shapes;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Builds the plots, where the player pays for buildings. Their prices stay in the tables: the game reads them there.</summary>
internal static class PlotParts
{
    /// <summary>The height of a plot's disc. The disc and its marks lie above the ground's lines, and below the pit's rim.</summary>
    public const float DiscHeight = GroundParts.LineHeight + MarkHeight;

    private const float MarkHeight = 0.003f;

    public static void Add(Level level, List<SceneObject> scene, Dictionary<string, BuildingParts.Building> buildings, List<MeshRenderer> excluded)
    {
        var plots = new Dictionary<string, ObjectInteractionComponent>();
        foreach (var (id, place) in level.Source.Plots)
        {
            if (!int.TryParse(id, CultureInfo.InvariantCulture, out int entryId) || !buildings.TryGetValue(place.Building, out var building))
                continue;
            var plot = new SceneObject($"Plot {id}") { Layer = SceneLayers.InteractiveObject };
            plot.Transform.LocalPosition = Level.OnGround(place.Place);
            scene.Add(plot);

            // What is seen comes first: the tutorial points at it. The zone stays outside, or a plot that opens under the pit would take money at once.
            var view = new SceneObject("View", plot.Transform) { Layer = SceneLayers.InteractiveObject };
            var disc = AddView(level, view, level.Source.Buildings[place.Building].Kind);
            excluded.Add(disc);
            var blocker = place.After == null ? null : plots.GetValueOrDefault(place.After);
            view.SetActive(blocker == null);
            plots.Add(id, plot.AddComponent<ObjectInteractionComponent>(component =>
            {
                component.Object = view;
                component.EntryId = entryId;
                component.PriceRing = AddPriceRing(level, view, disc);
                component.MarkerAnchor = Level.AddPoint("Marker", plot.Transform, new Vector3(0, 0, -MarkShapes.PlotRadius));
                component.Building = building.Component;
                component.BlockerObjects = blocker == null ? [] : [blocker];
                component.InteractiveZones = [AddZone(plot, component)];
            }));
        }
    }

    private static MeshRenderer AddView(Level level, SceneObject view, string kind)
    {
        var disc = level.AddFlat("Disc", view.Transform, new Vector3(0, DiscHeight, 0), level.Bundle.Get("plot " + kind, () => MarkShapes.Plot(OutlineOf(level, kind), MarkHeight)));
        disc.SceneObject.Layer = SceneLayers.InteractiveObject;
        return disc;
    }

    private static PriceRing AddPriceRing(Level level, SceneObject view, MeshRenderer disc)
    {
        var plates = level.AddFlat("Price", view.Transform, new Vector3(0, DiscHeight + MarkHeight, 0), null);
        plates.SceneObject.Layer = SceneLayers.InteractiveObject;
        return plates.SceneObject.AddComponent<PriceRing>(ring =>
        {
            (ring.view, ring.ground) = (plates, disc);
            ring.moneyIds = [GameIds.Moss, GameIds.Ember, GameIds.Keystone];
            ring.paidColors = [Palette.Moss.Edge, Palette.Ember.Edge, Palette.Keystone.Edge];

            // A keystone plot is never half paid, so its ring has the strong colour from the start.
            ring.openColors = [Palette.Moss.Top, Palette.Ember.Top, Palette.Keystone.Edge];
            ring.groundColors = [Color.White, Color.White, Palette.Keystone.Top];
        });
    }

    /// <summary>The building's own outline, as it looks from above; round parts would not tell one from the other.</summary>
    private static Func<float, Vector2[]> OutlineOf(Level level, string kind)
    {
        string shape = level.Models.Find(kind)?.Piles.Select(pile => pile.Shape).FirstOrDefault(shape => shape != "disc") ?? "disc";
        return radius => Plate.OutlineOf(shape, radius, 0)!;
    }

    private static InteractiveZone AddZone(SceneObject plot, ObjectInteractionComponent component)
    {
        var zone = new SceneObject("Zone", plot.Transform) { Layer = SceneLayers.InteractiveObject };
        var volume = zone.AddComponent<CylinderCollider>();
        (volume.IsTrigger, volume.Radius, volume.Height) = (true, MarkShapes.PlotRadius, 1);
        return zone.AddComponent<InteractiveZone>(added => added.InteractionComponent = component);
    }
}
