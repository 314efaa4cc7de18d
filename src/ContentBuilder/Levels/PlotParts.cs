using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Shapes;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Places where the player pays for buildings.</summary>
internal static class PlotParts
{
    private const float DiscHeight = 0.02f;

    public static void Add(Level level, List<SceneObject> scene, Dictionary<string, BuildingParts.Building> buildings, List<MeshRenderer> excluded)
    {
        var plots = new Dictionary<string, ObjectInteractionComponent>();
        foreach (var (id, place) in level.Source.Plots)
        {
            if (level.Sources.Tables.Find("interactive_objects", id) is not { } row || !buildings.TryGetValue(place.Building, out var building))
                continue;
            var plot = new SceneObject($"Plot {id}") { Layer = SceneLayers.InteractiveObject };
            plot.Transform.LocalPosition = Level.OnGround(place.Place);
            scene.Add(plot);

            // What is seen comes first: the tutorial points at it. The zone stays outside, or a plot that opens under the pit would take money at once.
            var view = new SceneObject("View", plot.Transform) { Layer = SceneLayers.InteractiveObject };
            excluded.Add(AddView(level, view, row, level.Source.Buildings[place.Building].Kind));
            var blocker = place.After == null ? null : plots.GetValueOrDefault(place.After);
            view.SetActive(blocker == null);
            plots.Add(id, plot.AddComponent<ObjectInteractionComponent>(component =>
            {
                component.Object = view;
                component.EntryId = row.Id;
                component.Building = building.Component;
                component.BlockerObjects = blocker == null ? [] : [blocker];
                component.InteractiveZones = [AddZone(plot, component)];
            }));
        }
    }

    private static MeshRenderer AddView(Level level, SceneObject view, SourceRow row, string kind)
    {
        var disc = level.AddFlat("Disc", view.Transform, new Vector3(0, DiscHeight, 0), level.Bundle.Get("plot " + kind, () => MarkShapes.Plot(OutlineOf(level, kind), GroundParts.LineHeight)));
        disc.SceneObject.Layer = SceneLayers.InteractiveObject;

        int price = Math.Max(row.Int("price"), 1);
        string money = row["money_type"];
        var look = money is "RedSphere" or "2" ? Palette.Ember : Palette.Moss;
        var ring = new SceneObject("Price", view.Transform) { Layer = SceneLayers.InteractiveObject };
        ring.Transform.LocalPosition = new Vector3(0, DiscHeight + GroundParts.LineHeight, 0);
        ring.AddComponent<PlateCounter>(counter =>
        {
            counter.full = level.Bundle.Get($"paid {money} {price}", () => MarkShapes.PricePlate(price, look.Edge));
            counter.empty = level.Bundle.Get($"price {money} {price}", () => MarkShapes.PricePlate(price, look.Top));
            counter.plates = new MeshRenderer[price];
            for (int i = 0; i < price; i++)
            {
                var plate = counter.plates[i] = level.AddFlat($"Plate {i + 1}", ring.Transform, default, counter.empty);
                plate.SceneObject.Layer = SceneLayers.InteractiveObject;
                plate.Transform.EulerAngles = new Vector3(0, (i + 0.5f) * 360 / price, 0);
            }
        });
        return disc;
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
