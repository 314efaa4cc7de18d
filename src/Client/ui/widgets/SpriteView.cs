/*
 * Builds a scene object with an Image from one content entry. The constructor sets name, colour
 * and transform, then passes ApplySlice to IconsManager as a callback, which adds the border and
 * the final size. Dispose goes through the SceneObjectActivator.
 */
using System.Numerics;
using SpriteAtlasModule;
using UimoduleContent;

namespace UIModule;

/// <summary>An image whose picture and place come from a row of content.</summary>
public sealed class SpriteView : IDisposable
{
    public readonly SceneObjectActivator sceneObject;
    public readonly RectTransform transform;
    public readonly Image image;
    public readonly ISpriteRectEntry entry;
    public Vector2 size;

    public SpriteView(Context context, Transform container, ISpriteRectEntry entry)
    {
        this.entry = entry;
        // An entry without a title is named by its id: 7 gives "InteractiveSprite7".
        var name = string.IsNullOrEmpty(entry.AdminTitle) ? $"InteractiveSprite{entry.Id}" : entry.AdminTitle;
        var created = SceneObject.Create<RectTransform>(name, container);
        sceneObject = new SceneObjectActivator(created, true);
        image = created.AddComponent<Image>();
        image.Color = ColorUtils.HexToColorOrWhite(entry.Color);

        transform = (RectTransform)created.Transform;
        transform.LocalEulerAngles = Vector3Utils.SafeParse3(entry.Rotation);
        transform.LocalPosition = Vector3Utils.SafeParse3(entry.Position);
        transform.LocalScale = Vector3Utils.SafeParse3(entry.Scale);
        transform.Pivot = Vector3Utils.SafeParse2(entry.Pivot);
        // Comes last because ApplySlice reads the pivot set above.
        context.GetSharedObject<IconsManager>().AssignIcon(entry.Sprite, image, ApplySlice);
    }

    public void Dispose() => sceneObject.Dispose();

    private void ApplySlice()
    {
        // The image may be gone by the time the callback runs.
        if (!image.Exists())
            return;
        // A border belongs to a sprite, so slicing needs a new one over the same texture and rect.
        // Without a sprite or a valid slice, the image stays as assigned.
        if (image.Sprite is { } whole && Vector3Utils.TryParse4(entry.Slice, out var border))
        {
            image.Sprite = new Sprite(whole.Texture, whole.Rect, transform.Pivot, border);
            image.Kind = ImageKind.Sliced;
        }

        if (string.IsNullOrEmpty(entry.Size))
        {
            // In this case the size field keeps its value, zero unless set elsewhere.
            image.SetNativeSize();
            return;
        }

        size = Vector3Utils.SafeParse2(entry.Size);
        transform.SetWidth(size.X);
        transform.SetHeight(size.Y);
    }
}
