using System.Numerics;

namespace Quarn.Gallery;

/// <summary>
/// A rendering load like a full level: 400 things, two thirds of them in view. Space toggles hard and soft shadows,
/// C switches a second camera on, which draws one thing over everything else.
/// </summary>
public sealed class GalleryWorld : GalleryScene
{
    private const int OverlayLayer = 31;

    private Stage stage = null!;
    private Camera main = null!;
    private Camera overlay = null!;
    private MeshRenderer badge = null!;

    protected override void Build()
    {
        stage = new Stage(new Vector2(20, 24));
        main = Stage.AddCamera(new Vector3(0, 0, 1), 55);
        main.CullingMask = ~(1 << OverlayLayer);
        RenderSettings.Sky = new Material(Shader.Find("Quarn/Sky")!) { Color = Palette.Land[3].Top };
        RenderSettings.Sky.SetColor("_HorizonColor", Palette.Land[4].Top);
        RenderSettings.Sky.SetColor("_LowerColor", Palette.Deep);
        FullLevel.Scatter(stage);

        badge = stage.Add(Models.EmberMiddle, new Vector3(0, 3, 4));
        badge.SceneObject.Layer = OverlayLayer;
        overlay = Stage.AddCamera(new Vector3(0, 0, 1), 55);
        overlay.IsMain = false;
        overlay.Order = 1;
        overlay.CullingMask = 1 << OverlayLayer;
        overlay.Enabled = false;
    }

    protected override void Update()
    {
        badge.Transform.EulerAngles = new Vector3(0, (float)Time.Elapsed * 90 % 360, 0);
        if (Input.KeyWentDown(KeyCode.Space))
            stage.Light.ShadowSoftness = stage.Light.ShadowSoftness > 0 ? 0 : 0.15f;
        if (Input.KeyWentDown(KeyCode.C))
            overlay.Enabled = !overlay.Enabled;
    }
}
