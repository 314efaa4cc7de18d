/*
 * Assembles the pit as a tree of scene objects and connects the components that run it. The bands,
 * the lining and the three cylinder triggers hang under the node "Scaled", whose transform is also
 * handed to the components that need it; the rim, warning, plates, progress, victory ring and
 * collector hang from the pit itself. PitRim is filled first, because PlayerQuarn then takes its
 * views and progress image from it. The camera rig is a second root in the scene, tied to the pit
 * only by reference. Meshes are fetched from the level's bundle by name.
 */
using System.Numerics;
using Quarn.ContentBuilder.Effects;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Builds the pit and the camera that follows it.</summary>
internal static class PitParts
{
    /// <summary>The client finds the pit by this name.</summary>
    private const string Name = "PlayerQuarn";

    private const float RimHeight = 0.02f;
    /// <summary>
    /// The collector's plate is 1 thick, so it spans 3.5 to 4.5 below the pit, under the releaser's
    /// lower end at -3 while the scale is 1.
    /// </summary>
    private const float CollectorDepth = 4;
    private const int VictoryPlates = 16;

    public static SceneObject Add(Level level, List<SceneObject> scene)
    {
        var pit = new SceneObject(Name);
        // The place is set before the camera is added, because the rig copies it.
        pit.Transform.LocalPosition = Level.OnGround(level.Source.Pit);
        scene.Add(pit);

        var scaled = new SceneObject("Scaled", pit.Transform);
        pit.AddComponent<FloorOpening>().Scaled = scaled.Transform;
        var rim = pit.AddComponent<PitRim>();
        rim.scaled = scaled.Transform;
        rim.bands = AddBands(level, scaled);
        rim.ring = AddView(level, "Rim", pit, "rim", () => PitShapes.Disc(Palette.Rim)).Transform;
        rim.warning = AddWarning(level, pit).Transform;
        // Needs the ring and the warning from the lines above. The lips stand in the same order:
        // the ring's first, then the warning's.
        rim.lips = [AddLip(level, rim.ring, Palette.Rim), AddLip(level, rim.warning, Palette.Enemy.Edge)];
        rim.counter = AddPlates(level, pit);
        // These are the transforms of the counter's own renderers, so an index means the same
        // plate in both arrays.
        rim.plates = Array.ConvertAll(rim.counter.plates, plate => plate.Transform);
        rim.progress = SceneObject.Create<RectTransform>("Progress", pit.Transform).AddComponent<Image>();
        rim.progress.FillAmount = 0;

        // Comes after the rim is filled: the views and the progress image read here would still be
        // null before that.
        pit.AddComponent<PlayerQuarn>(player =>
        {
            player._scaledContainer = scaled.Transform;
            player._baseView = rim.ring.SceneObject;
            player._blockView = rim.warning.SceneObject;
            player.victoryRing_ = AddVictoryRing(level, pit, scaled);
            player._enemyGraber = AddTrigger<EnemyGraber>("Grabber", scaled, 1, -0.2f, 2.2f);
            player._quarnCollisionChecker = AddTrigger<QuarnCollisionChecker>("Checker", scaled, 1, -0.2f, 2.2f);
            player._enemyReleaser = AddTrigger<EnemyReleaser>("Releaser", scaled, 1.6f, -3, 3);
            player._objectCollector = AddCollector(level, pit);
            player._progressBar = rim.progress.SceneObject.AddComponent<ProgressBar>(bar => bar.indicator = rim.progress);
            player._cameraDistanceAnchor = AddCamera(level, pit, scene);
        });
        return pit;
    }

    private static SceneObject[] AddBands(Level level, SceneObject scaled)
    {
        var meshes = PitShapes.Bands();
        var bands = new SceneObject[meshes.Length];
        for (int i = 0; i < bands.Length; i++)
        {
            // The function keeps this local instead of the loop's i, which all rounds share and
            // which would have moved on if the mesh were made later.
            var mesh = meshes[i];
            var band = Level.Add($"Band {i + 1}", scaled.Transform, default, level.Bundle.Get($"pit {i + 1}", () => mesh), level.Bundle.Glow);
            band.CastsShadows = false;
            bands[i] = band.SceneObject;
        }

        // The lining scales with the bands but is left out of the returned array, so PitRim does
        // not get it as a band.
        Level.Add("Lining", scaled.Transform, default, level.Bundle.Get("pit lining", PitShapes.Lining), level.Bundle.Glow).CastsShadows = false;
        return bands;
    }

    /// <summary>Adds a mesh around the opening. It is unlit, so no shadow falls on it.</summary>
    private static MeshRenderer AddView(Level level, string name, SceneObject parent, string mesh, Func<Mesh> make, float height = RimHeight)
    {
        var view = level.AddFlat(name, parent.Transform, new Vector3(0, height, 0), level.Bundle.Get(mesh, make));
        view.ReceivesShadows = false;
        return view;
    }

    private static Transform AddLip(Level level, Transform disc, Color32 color)
    {
        // The disc's name is part of the key, so "rim lip" and "warning lip" stay separate meshes
        // with their own colour and height. The height is built into the mesh, so the disc must be
        // in place before this call.
        var mesh = level.Bundle.Get($"{disc.Name.ToLowerInvariant()} lip", () => PitShapes.Lip(color, disc.LocalPosition.Y));
        var lip = Level.Add("Lip", disc, default, mesh, level.Bundle.Glow);
        lip.CastsShadows = false;
        return lip.Transform;
    }

    private static SceneObject AddWarning(Level level, SceneObject pit)
    {
        var warning = AddView(level, "Warning", pit, "warning", () => PitShapes.Disc(Palette.Enemy.Edge), RimHeight + GroundParts.LineHeight);
        // The height counts from the warning, which puts the teeth two line heights above the
        // rim's disc.
        AddView(level, "Teeth", warning.SceneObject, "teeth", PitShapes.Teeth, GroundParts.LineHeight);
        // Hiding the parent hides the teeth too, and the lip that is added to it later.
        warning.SceneObject.SetActive(false);
        return warning.SceneObject;
    }

    private static PlateCounter AddPlates(Level level, SceneObject pit)
    {
        var ring = new SceneObject("Plates", pit.Transform);
        return ring.AddComponent<PlateCounter>(counter =>
        {
            counter.full = level.Bundle.Get("full plate", () => PitShapes.Plate(Palette.FullPlate));
            // Has to be set before the loop, where the plates' mesh function returns it. They ask
            // for the same name, so they share one mesh.
            counter.empty = level.Bundle.Get("empty plate", () => PitShapes.Plate(Palette.GroundEdge));
            counter.plates = new MeshRenderer[PitShapes.PlateCount];
            for (int i = 0; i < counter.plates.Length; i++)
            {
                var plate = counter.plates[i] = AddView(level, $"Plate {i + 1}", ring, "empty plate", () => counter.empty, height: 0);
                // The half step puts the pit's forward direction between two plates. With eight
                // plates, for example, they would stand at 22.5, 67.5 degrees and so on.
                float turn = (i + 0.5f) * 360 / PitShapes.PlateCount;
                plate.Transform.EulerAngles = new Vector3(0, turn, 0);
                // Forward follows from the angles set just before, so the turn must come first;
                // otherwise the plates would all land on one spot.
                plate.Transform.LocalPosition = plate.Transform.Forward * PitShapes.PlateDistance;
            }

            // The plates are made at height 0 and get the rim's height from this node.
            ring.Transform.LocalPosition = new Vector3(0, RimHeight, 0);
        });
    }

    private static VictoryRing AddVictoryRing(Level level, SceneObject pit, SceneObject scaled)
    {
        var ring = new SceneObject("Victory", pit.Transform);
        ring.SetActive(false);
        var plates = new Transform[VictoryPlates];
        for (int i = 0; i < plates.Length; i++)
        {
            // The colours repeat every four plates: 0 to 3 take "pit 1" to "pit 4", and plate 4
            // takes "pit 1" again. The plates start at the ring's centre; VictoryRing receives
            // their transforms.
            var plate = Level.Add("Plate", ring.Transform, default, EffectBundles.Chip(level.Bundle, $"pit {i % 4 + 1}"), level.Bundle.Plates);
            plate.ReceivesShadows = false;
            plates[i] = plate.Transform;
        }

        return ring.AddComponent<VictoryRing>(made => (made.scaled, made.plates) = (scaled.Transform, plates));
    }

    /// <summary>
    /// Adds a cylinder that reaches between two heights relative to the parent, and the component
    /// that goes with it. From -0.2 to 2.2 gives a height of 2.4 around a centre at 1; from -3 to 3
    /// gives 6 around 0.
    /// </summary>
    private static T AddTrigger<T>(string name, SceneObject parent, float radius, float from, float to) where T : Component, new()
    {
        var trigger = new SceneObject(name, parent.Transform);
        var volume = trigger.AddComponent<CylinderCollider>();
        (volume.IsTrigger, volume.Radius, volume.Height, volume.Center) = (true, radius, to - from, new Vector3(0, (from + to) / 2, 0));
        return trigger.AddComponent<T>();
    }

    /// <summary>Adds the collector of fallen objects, which catches them wherever the pit stands.</summary>
    private static ObjectCollector AddCollector(Level level, SceneObject pit)
    {
        var collector = new SceneObject("Collector", pit.Transform);
        // The plate has twice the level's size because it moves with the pit. In a level 40 wide
        // it reaches 40 to each side, so it still covers the far edge when the pit stands at the
        // near one.
        var plate = collector.AddComponent<BoxCollider>();
        (plate.IsTrigger, plate.Center, plate.Size) = (true, new Vector3(0, -CollectorDepth, 0), new Vector3(2 * level.Area.Width, 1, 2 * level.Area.Height));
        return collector.AddComponent<ObjectCollector>();
    }

    /// <summary>Adds the camera, and returns the node whose distance grows with the pit.</summary>
    private static Transform AddCamera(Level level, SceneObject pit, List<SceneObject> scene)
    {
        // Reads the first row, so the settings table must not be empty.
        var settings = level.Sources.Tables.Rows("quarn_settings")[0];
        var rig = new SceneObject("Camera rig");
        rig.Transform.LocalPosition = pit.Transform.LocalPosition;
        // The rig is a root of its own and not the pit's child, so it does not inherit the pit's
        // transform; CameraMover gets the pit as its target instead.
        scene.Add(rig);
        var angle = new SceneObject("Angle", rig.Transform).Transform;
        var distance = new SceneObject("Distance", angle).Transform;
        // The anchors are assigned before the angle and the distance are set, so that the mover
        // already has its nodes by then.
        rig.AddComponent<CameraMover>(mover =>
        {
            (mover.target_, mover._cameraAngleAnchor, mover._cameraDistanceAnchor) = (pit.Transform, angle, distance);
            mover.SetAngle(settings.Float("camera_vertical_angle"));
            mover.SetDistance(settings.Float("camera_distance"));
        });

        var camera = new SceneObject("Camera", distance).AddComponent<Camera>();
        // The offset and tilt belong to the camera's own node, apart from the angle and distance
        // that the mover sets on the nodes above.
        camera.Transform.LocalPosition = new Vector3(0, 0, -CameraView.CameraOffset);
        camera.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -float.DegreesToRadians(CameraView.CameraTilt));
        (camera.IsMain, camera.FieldOfView, camera.NearClip, camera.FarClip, camera.Background) = (true, CameraView.FieldOfView, 1, 200, Palette.Deep);
        // PlayerQuarn receives the same node that CameraMover holds, so both act on one distance.
        return distance;
    }
}
