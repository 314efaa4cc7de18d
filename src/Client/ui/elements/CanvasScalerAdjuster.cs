namespace UIModule;

/// <summary>Makes the canvas scaler match the window's width or height, so that the canvas fits at any aspect ratio.</summary>
public sealed class CanvasScalerAdjuster : Component
{
    private (int Width, int Height) adjustedTo_;

    protected override void Awake() => Adjust();

    protected override void Update()
    {
        if (adjustedTo_ != (Screen.Width, Screen.Height))
            Adjust();
    }

    private void Adjust()
    {
        adjustedTo_ = (Screen.Width, Screen.Height);
        if (SceneObject.GetComponent<CanvasScaler>() is not { } scaler)
            return;
        var isFlatter = (float)Screen.Height / Screen.Width < scaler.ReferenceSize.Y / scaler.ReferenceSize.X;
        scaler.MatchHeight = isFlatter ? 1 : 0;
    }
}
