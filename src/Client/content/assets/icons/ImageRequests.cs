namespace SpriteAtlasModule;

/// <summary>An image's pending request for an icon.</summary>
internal sealed class ImageRequest(Image image)
{
    public Image Image => image;

    /// <summary>True when the image was disabled while it waits.</summary>
    public bool HasHiddenImage { get; private set; }

    public void HideImage()
    {
        HasHiddenImage = image.Enabled;
        image.Enabled = false;
    }

    public void RestoreImage()
    {
        if (HasHiddenImage)
            image.Enabled = true;
    }
}

/// <summary>
/// Tracks the pending icon request of each image. Icons arrive in any order, from atlases and from bundles of their own; an image gets the
/// one that was requested last.
/// </summary>
internal sealed class ImageRequests
{
    private readonly Dictionary<Image, ImageRequest> latest_ = [];

    public ImageRequest Begin(Image image)
    {
        Cancel(image);
        return latest_[image] = new ImageRequest(image);
    }

    /// <summary>Cancels the image's pending request, if any.</summary>
    public void Cancel(Image image)
    {
        if (latest_.Remove(image, out var earlier))
            earlier.RestoreImage();
    }

    /// <summary>Finishes a request. Returns false when the image was destroyed, or has requested another icon since.</summary>
    public bool TryFinish(ImageRequest request)
    {
        if (latest_.GetValueOrDefault(request.Image) != request)
            return false;
        latest_.Remove(request.Image);
        return request.Image.Exists();
    }
}
