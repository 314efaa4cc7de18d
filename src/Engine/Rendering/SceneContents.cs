namespace Quarn.Engine;

/// <summary>What is active and takes part in the picture, in the order of activation. Components enter and leave by themselves.</summary>
internal static class SceneContents
{
    public static List<Camera> Cameras { get; } = [];

    public static List<Renderer> Renderers { get; } = [];

    public static List<Light> Lights { get; } = [];

    public static List<FloorOpening> Openings { get; } = [];

    public static List<Constraint> Constraints { get; } = [];

    public static Camera? MainCamera
    {
        get
        {
            foreach (var camera in Cameras)
            {
                if (camera.IsMain)
                    return camera;
            }

            return null;
        }
    }
}
