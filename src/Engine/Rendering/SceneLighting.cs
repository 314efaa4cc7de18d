namespace Quarn.Engine;

/// <summary>Gives its scene a sky and ambient light as soon as it wakes. They show while the scene is the active one.</summary>
public sealed class SceneLighting : Component
{
    [Stored] private Material? sky = null;
    [Stored] private Color ambientAbove = Color.White;
    [Stored] private Color ambientBelow = Color.White;

    public Material? Sky
    {
        get => sky.OrNone();
        set
        {
            sky = value;
            Apply();
        }
    }

    public Color AmbientAbove
    {
        get => ambientAbove;
        set
        {
            ambientAbove = value;
            Apply();
        }
    }

    public Color AmbientBelow
    {
        get => ambientBelow;
        set
        {
            ambientBelow = value;
            Apply();
        }
    }

    internal override void Entered() => Apply();

    private void Apply()
    {
        if (!IsRunning)
            return;
        var look = SceneObject.Scene.Look;
        (look.Sky, look.AmbientAbove, look.AmbientBelow) = (sky, ambientAbove, ambientBelow);
    }
}
