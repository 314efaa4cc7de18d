/// <summary>Shows and hides layers, given as a mask or by name.</summary>
public static class CameraExtensions
{
    /// <summary>
    /// Only adds bits, so layers that are already drawn stay drawn: 0b0101 with the mask 0b0010
    /// becomes 0b0111.
    /// </summary>
    public static void LayerCullingShow(this Camera camera, int layerMask) => camera.CullingMask |= layerMask;

    public static void LayerCullingShow(this Camera camera, string layer) => camera.LayerCullingShow(Layers.Mask(layer));

    /// <summary>
    /// The inverted mask keeps all other layers as they are: 0b0111 without 0b0010 becomes 0b0101.
    /// </summary>
    public static void LayerCullingHide(this Camera camera, int layerMask) => camera.CullingMask &= ~layerMask;

    public static void LayerCullingHide(this Camera camera, string layer) => camera.LayerCullingHide(Layers.Mask(layer));

    /// <summary>
    /// Flips each layer of the mask on its own, so a mixed mask swaps what is shown: 0b0101 with
    /// 0b0011 becomes 0b0110. A second call restores the first state.
    /// </summary>
    public static void LayerCullingToggle(this Camera camera, int layerMask) => camera.CullingMask ^= layerMask;

    public static void LayerCullingToggle(this Camera camera, string layer) => camera.LayerCullingToggle(Layers.Mask(layer));

    /// <summary>Whether any of the layers is drawn.</summary>
    public static bool LayerCullingIncludes(this Camera camera, int layerMask) => (camera.CullingMask & layerMask) != 0;

    public static bool LayerCullingIncludes(this Camera camera, string layer) => camera.LayerCullingIncludes(Layers.Mask(layer));

    public static void LayerCullingToggle(this Camera camera, int layerMask, bool isOn)
    {
        // Hiding needs no check first, since clearing a bit that is already clear changes nothing.
        if (!isOn)
            camera.LayerCullingHide(layerMask);
        else if (!camera.LayerCullingIncludes(layerMask))
            camera.LayerCullingShow(layerMask);
    }

    public static void LayerCullingToggle(this Camera camera, string layer, bool isOn) =>
        camera.LayerCullingToggle(Layers.Mask(layer), isOn);
}
