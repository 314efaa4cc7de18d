using System.Numerics;

namespace Quarn.Gallery;

/// <summary>
/// Particle emitters, from left to right: point, ring, ball, upwards. Plates in the first row, blended quads in the second,
/// additive ones in the third. In front, one effect that is switched on again and again at other places.
/// </summary>
public sealed class GalleryParticles : GalleryScene
{
    private const float Spacing = 2.6f;

    private readonly List<SceneObject> effects = [];
    private int next;
    private float waited;

    public override int PictureFrame => 130;

    protected override void Build()
    {
        var stage = new Stage(new Vector2(14, 14));
        Stage.AddCamera(new Vector3(0, 0, -0.6f), 30);
        var chip = new PlateMesh().Add(PlateMesh.Polygon(4, 0.7f), -0.15f, 0.15f, new PlateColors(new Color32(255, 255, 255), new Color32(190, 190, 190)), hasBottom: true).ToMesh("Chip");
        var dark = new PlateMesh().AddFace(PlateMesh.Disc(1.15f), 0.012f, Palette.Ink, Vector3.UnitY).ToMesh("Dark ground");
        var pale = new PlateMesh().AddFace(PlateMesh.Disc(1.15f), 0.012f, Palette.Own.Top, Vector3.UnitY).ToMesh("Pale ground");
        Color32[] colors = [Palette.Moss.Edge, Palette.Ember.Edge, Palette.FullPlate, Palette.Own.Edge];
        foreach (var source in Enum.GetValues<ParticleSource>())
        {
            float x = ((int)source - 1.5f) * Spacing;
            var color = colors[(int)source];
            stage.AddFlat(pale, new Vector3(x, 0, 5));
            stage.AddFlat(pale, new Vector3(x, 0, 5 - Spacing * 1.35f));
            stage.AddFlat(dark, new Vector3(x, 0, 5 - Spacing * 2.7f));
            Add(source, new Vector3(x, 0.5f, 5), color, new Material(Shader.Find("Mobile/Diffuse")!), chip);
            Add(source, new Vector3(x, 0.5f, 5 - Spacing * 1.35f), color, new Material(Shader.Find("Quarn/Particles")!), null).AlphaOverLife = Fade();
            Add(source, new Vector3(x, 0.5f, 5 - Spacing * 2.7f), color, new Material(Shader.Find("Legacy Shaders/Particles/Additive")!), null).AlphaOverLife = Fade();
        }

        for (int i = 0; i < 3; i++)
            effects.Add(MakeGrowth(chip));
    }

    protected override void Update()
    {
        waited += Time.DeltaTime;
        if (waited < 0.25f)
            return;
        waited = 0;

        // As a pool does it: switched on first, put to its place afterwards.
        var effect = effects[next % effects.Count];
        effect.SetActive(false);
        effect.SetActive(true);
        effect.Transform.Position = new Vector3((next * 2 % 5 - 2) * 2, 0.4f, -6);
        next++;
    }

    private static Curve Fade() => Curve.Linear(new Vector2(0, 1), new Vector2(1, 0));

    private static ParticleSystem Add(ParticleSource source, Vector3 position, Color color, Material material, Mesh? mesh)
    {
        var particles = new SceneObject($"{source}").AddComponent<ParticleSystem>();
        particles.Transform.Position = position;
        particles.Loops = true;
        particles.Rate = 24;
        particles.Source = source;
        particles.SourceSize = source == ParticleSource.Cone ? 0.4f : 0.5f;
        particles.Life = new Vector2(0.5f, 0.9f);
        particles.Speed = source == ParticleSource.Cone ? new Vector2(3, 4) : new Vector2(0.8f, 1.4f);
        particles.Gravity = source == ParticleSource.Cone ? 6 : 1;
        particles.Size = new Vector2(0.14f, 0.24f);
        particles.Spin = new Vector2(-300, 300);
        particles.Color = color;
        Show(particles, material, mesh);
        return particles;
    }

    /// <summary>A ring of plates in the colours of the pit, for a moment of success.</summary>
    private static SceneObject MakeGrowth(Mesh chip)
    {
        var effect = new SceneObject("Growth");
        effect.SetActive(false);
        for (int i = 0; i < 4; i++)
        {
            var particles = new SceneObject("Plates", effect.Transform).AddComponent<ParticleSystem>();
            particles.Transform.LocalPosition = default;
            particles.Burst = 4;
            particles.Source = ParticleSource.Circle;
            particles.SourceSize = 0.4f;
            particles.Life = new Vector2(0.55f, 0.65f);
            particles.Speed = new Vector2(1.6f, 2);
            particles.Size = new Vector2(0.2f, 0.26f);
            particles.Spin = new Vector2(200, 400);
            particles.Color = Palette.Pit[i];
            Show(particles, new Material(Shader.Find("Mobile/Diffuse")!), chip);
        }

        return effect;
    }

    private static void Show(ParticleSystem particles, Material material, Mesh? mesh)
    {
        var shown = particles.SceneObject.AddComponent<ParticleRenderer>();
        shown.SharedMaterials = [material];
        shown.Mesh = mesh;
    }
}
