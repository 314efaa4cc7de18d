/*
 * Checks that the camera controller stops drawing by clearing the culling mask and later puts the
 * old mask back. The controller is not handed a camera; it has to find the one that MakeCamera
 * marks as main. What it remembers belongs to one camera and must not pass to the next.
 */
namespace Quarn.Client.Tests.Core;

public sealed class CameraControllerTests : IDisposable
{
    private readonly Playground playground = new();

    public void Dispose() => playground.Dispose();

    [Fact]
    public void DrawingIsSwitchedOffAndOnWithTheSameLayers()
    {
        var camera = MakeCamera(0b101);
        var controller = playground.permanent.shared.AddAlias<CameraController, ICameraController>();
        controller.ToggleRenderer(true);
        Assert.Equal(0b101, camera.CullingMask);
        controller.ToggleRenderer(false);
        // A second switch-off must not remember the mask 0, or drawing could not come back.
        controller.ToggleRenderer(false);
        Assert.Equal(0, camera.CullingMask);
        // A mask set while drawing is off is overwritten by the remembered one.
        camera.CullingMask = 0b1000;
        controller.ToggleRenderer(true);
        Assert.Equal(0b101, camera.CullingMask);
    }

    [Fact]
    public void ANewLevelsCameraKeepsItsOwnLayers()
    {
        var controller = playground.permanent.shared.AddAlias<CameraController, ICameraController>();
        controller.ToggleRenderer(false);
        Assert.Null(controller.Camera);

        var first = MakeCamera(0b1);
        controller.ToggleRenderer(false);
        Assert.Equal(0, first.CullingMask);
        // The first camera was switched off with 0b1 remembered. The second one must keep 0b10
        // when drawing is switched on, although the controller is the same.
        EngineObject.DestroyNow(first.SceneObject);

        var second = MakeCamera(0b10);
        controller.ToggleRenderer(true);
        Assert.Same(second, controller.Camera);
        Assert.Equal(0b10, second.CullingMask);
    }

    private static Camera MakeCamera(int layers)
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.IsMain = true;
        camera.CullingMask = layers;
        return camera;
    }
}
