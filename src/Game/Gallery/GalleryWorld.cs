/*
 * Fills a stage with a repeatable crowd of models and lets two keys change how it is drawn. Build
 * makes the stage first, because the scattering needs its size and adds to it, and then the badge
 * with its overlay camera. The two cameras split the layers between them: the main one skips the
 * overlay layer and the other draws nothing else, so the badge is seen only while the overlay is
 * on.
 */
using System.Numerics;

namespace Quarn.Game.Gallery;

/// <summary>
/// As much as a full level: 400 things, two thirds of them in view. Space changes between firm and soft shadows,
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
        Scatter();

        badge = stage.Add(Models.EmberMiddle, new Vector3(0, 3, 4));
        badge.SceneObject.Layer = OverlayLayer;
        // The same target and distance as the main camera, so the badge appears where it stands in
        // the world.
        overlay = Stage.AddCamera(new Vector3(0, 0, 1), 55);
        // AddCamera marks each camera it makes as the main one.
        overlay.IsMain = false;
        overlay.Order = 1;
        overlay.CullingMask = 1 << OverlayLayer;
        overlay.Enabled = false;
    }

    protected override void Update()
    {
        // A quarter turn per second: after 5 seconds 450 degrees become 90.
        badge.Transform.EulerAngles = new Vector3(0, (float)Time.Elapsed * 90 % 360, 0);
        if (Input.KeyWentDown(KeyCode.Space))
            stage.Light.ShadowSoftness = stage.Light.ShadowSoftness > 0 ? 0 : 0.15f;
        if (Input.KeyWentDown(KeyCode.C))
            overlay.Enabled = !overlay.Enabled;
    }

    private void Scatter()
    {
        // The fixed seed gives the same crowd at each run. Changing a count, a radius or the order
        // of the calls below moves whatever is placed afterwards.
        var random = new RandomSource(4);
        // Stage.Add turns received shadows off, so the base and the towers turn them on again.
        stage.Add(Models.Base, default).ReceivesShadows = true;
        foreach (var place in new Vector3[] { new(-4.5f, 0, 4), new(4.5f, 0, 4), new(0, 0, -6) })
            stage.Add(Models.Tower, place).ReceivesShadows = true;
        // Seven posts on each side, 28 in all, stand 1.6 outside the stage's half size. With the
        // base, three towers and the 368 things scattered below they make 400.
        for (int i = -3; i <= 3; i++)
        {
            stage.Add(Models.Post, new Vector3(i * 6, 0, 25.6f));
            stage.Add(Models.Post, new Vector3(i * 6, 0, -25.6f));
            stage.Add(Models.Post, new Vector3(21.6f, 0, i * 6));
            stage.Add(Models.Post, new Vector3(-21.6f, 0, i * 6));
        }

        // Circles that are already occupied, starting with the base and the towers at the
        // positions used above; Y here is the world's Z.
        var taken = new List<(Vector2 Place, float Radius)> { (default, 3), (new(-4.5f, 4), 2), (new(4.5f, 4), 2), (new(0, -6), 2) };
        // The largest go first, while there is still room for them.
        Place([Models.MossLarge, Models.EmberLarge], 8, 2.2f, seeThrough: 2);
        Place([Models.MossMiddle, Models.EmberMiddle], 36, 1.5f, seeThrough: 3);
        Place([Models.Enemy], 40, 0.7f, seeThrough: 0);
        Place([Models.MossSmall, Models.EmberSmall], 284, 0.55f, seeThrough: 0);

        void Place(Mesh[] meshes, int count, float radius, int seeThrough)
        {
            // Rejected places count as tries too, so a crowded stage ends the loop with fewer
            // things instead of hanging.
            for (int tries = 0; count > 0 && tries < 20000; tries++)
            {
                var place = new Vector2(random.Range(-1, 1), random.Range(-1, 1)) * stage.HalfSize;
                // Circles may touch but not overlap: two small things of radius 0.55 need 1.1
                // between their centres.
                if (taken.Exists(other => Vector2.Distance(other.Place, place) < other.Radius + radius))
                    continue;
                taken.Add((place, radius));
                var thing = stage.Add(meshes[count % meshes.Length], new Vector3(place.X, 0, place.Y), random.Next(360));
                // Compares before it counts down, so with seeThrough 2 the things placed at counts
                // 2 and 1, the last two, become translucent.
                if (count-- <= seeThrough)
                    thing.Material.Color = thing.Material.Color with { A = 0.3f };
            }
        }
    }
}
