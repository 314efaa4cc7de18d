/*
 * Checks the parts of a level's scene that have to fit together for the pit to work: the floor's
 * outline, the pit's triggers, the collector below and the camera rig. Each part is fetched with
 * ObjectTree.One, which reports a missing one, and the checks that depend on it are then skipped.
 * It has to run after ObjectRules.Check has succeeded, since it reads the components' stored
 * references without testing them for null.
 */
using System.Numerics;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Validates the pit, the floor that it opens, and the camera that follows it, in a level's scene.</summary>
internal static class PitSceneRules
{
    private const float FloorMargin = 0.5f;

    public static void Check(ObjectTree scene, LevelPlan plan, Inspection inspection)
    {
        scene.One<Light>(inspection);
        // The floor is checked before the pit is looked for, so a missing pit does not hide
        // problems with the floor.
        if (scene.One<LocationColliderGenerator>(inspection) is { } floor)
            FloorReachesBeyondThePit(floor, plan.Area, inspection);
        if (scene.One<PlayerQuarn>(inspection) is not { } pit)
            return;
        PitIsFound(pit, inspection);
        TriggersGrowWithThePit(pit, inspection);
        CollectorLiesUnderEverything(pit, plan.Area, inspection);
        if (scene.One<CameraMover>(inspection) is { } rig && scene.One<Camera>(inspection) is { } camera)
            CameraFollowsThePit(rig, camera, pit, inspection);
    }

    private static void FloorReachesBeyondThePit(LocationColliderGenerator floor, Rect area, Inspection inspection)
    {
        inspection.Need(floor._quarn2DCollider.PathCount > 0, "The floor's stamp has no outline.");
        // Without a path the outline is empty and fails the length test below, before DepthInside
        // would take the minimum of nothing.
        var outline = floor._floor2DCollider.PathCount > 0 ? floor._floor2DCollider.GetPath(0) : [];
        // DepthInside expects a convex outline that runs counter-clockwise. In a convex one, the
        // four corners speak for the whole rectangle. For a level of 20 × 20, GroundShapes.Outline
        // cuts its corners 1.41 away from the rectangle's, which is well above the margin.
        Vector2[] corners = [new(area.X, area.Y), new(area.Right, area.Y), new(area.Right, area.Top), new(area.X, area.Top)];
        inspection.Need(outline.Length >= 3 && Array.TrueForAll(corners, corner => GroundShapes.DepthInside(outline, corner) >= FloorMargin),
            $"The floor has to reach {FloorMargin} beyond the level's rectangle.");
    }

    private static void PitIsFound(PlayerQuarn pit, Inspection inspection)
    {
        inspection.Need(pit.SceneObject.Name == nameof(PlayerQuarn), $"The game finds the pit by the name \"{nameof(PlayerQuarn)}\".");
        // WorldScale includes the parents, so a scaled parent fails too. At scale 1, the trigger
        // sizes checked next are the ones that the pit starts with.
        inspection.Need(pit.Transform.WorldScale == Vector3.One && pit._scaledContainer.LocalScale == Vector3.One, "The pit has to start with scale 1.");
        inspection.Need(pit.SceneObject.GetComponentInChildren<FloorOpening>(includeInactive: true) != null, $"The pit lacks the {nameof(FloorOpening)}.");
    }

    private static void TriggersGrowWithThePit(PlayerQuarn pit, Inspection inspection)
    {
        // A cylinder with center 1 and height 2.4 meets these ends: 1 - 1.2 = -0.2 and 1 + 1.2 =
        // 2.2.
        NeedTrigger(pit._enemyGraber, radius: 1, from: -0.2f, to: 2.2f);
        NeedTrigger(pit._quarnCollisionChecker, radius: 1, from: -0.2f, to: 2.2f);
        // The releaser's volume is wider than the other two and goes beyond them at both ends.
        NeedTrigger(pit._enemyReleaser, radius: 1.6f, from: -3, to: 3);

        // Sizes are the collider's own, before scaling. Lying under the scaled container is what
        // makes the trigger grow along with the pit.
        void NeedTrigger(Component sensor, float radius, float from, float to) => inspection.Need(
            sensor.Transform.IsChildOf(pit._scaledContainer) && sensor.SceneObject.GetComponent<CylinderCollider>() is { IsTrigger: true } volume
                && IsNear(volume.Radius, radius) && IsNear(volume.Center.Y - volume.Height / 2, from) && IsNear(volume.Center.Y + volume.Height / 2, to),
            $"{sensor.GetType().Name} needs a trigger of radius {radius} from {from} to {to}, under the pit's scaled container.");
    }

    /// <summary>
    /// Lying directly on the pit's root keeps the plate out of the container's scaling. It spans
    /// -4.5 to -3.5, below the releaser's starting lower end of -3. The rectangle's height is
    /// measured along Z.
    /// </summary>
    private static void CollectorLiesUnderEverything(PlayerQuarn pit, Rect area, Inspection inspection) => inspection.Need(
        pit._objectCollector.Transform.Parent == pit.Transform && pit._objectCollector.SceneObject.GetComponent<BoxCollider>() is { IsTrigger: true } plate
            && IsNear(plate.Center.Y, -4) && IsNear(plate.Size.Y, 1) && plate.Size.X >= area.Width && plate.Size.Z >= area.Height,
        "The collector needs a trigger 1 thick at -4, as wide and deep as the level, on the pit's root.");

    private static void CameraFollowsThePit(CameraMover rig, Camera camera, PlayerQuarn pit, Inspection inspection)
    {
        var distance = rig._cameraDistanceAnchor;
        inspection.Need(camera.IsMain && rig.target_ == pit.Transform, "The main camera has to follow the pit.");
        // The required chain is angle anchor, distance anchor, camera. The pit must hold the same
        // distance anchor as the rig, or the two would work on different nodes.
        inspection.Need(distance.Parent == rig._cameraAngleAnchor && camera.Transform.Parent == distance && pit._cameraDistanceAnchor == distance,
            "The camera hangs on the distance anchor, which is also the pit's, and that on the angle anchor.");
        // Turns the forward axis by the camera's local rotation; the Y of that unit vector is the
        // sine of the upward tilt, so 0.5 would mean 30°.
        float tilt = float.RadiansToDegrees(MathF.Asin(Vector3.Transform(Vector3.UnitZ, camera.Transform.LocalRotation).Y));
        inspection.Need(camera.Transform.LocalPosition == new Vector3(0, 0, -CameraView.CameraOffset) && IsNear(tilt, CameraView.CameraTilt),
            $"The camera stands {CameraView.CameraOffset} behind its anchor, tilted up by {CameraView.CameraTilt}°.");
    }

    /// <summary>
    /// Absorbs rounding: 2.195 passes for 2.2, while 2.22 does not.
    /// </summary>
    private static bool IsNear(float value, float wanted) => MathF.Abs(value - wanted) < 0.01f;
}
