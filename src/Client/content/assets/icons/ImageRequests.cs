namespace SpriteAtlasModule;

/// <summary>An image's wait for its icon.</summary>
internal sealed class ImageRequest(Image image)
{
    public Image Image => image;

    /// <summary>The image was switched off for the time of the wait.</summary>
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

/// <summary>Icons arrive in any order, from atlases and from bundles of their own. An image gets the one that was asked for last.</summary>
internal sealed class ImageRequests
{
    private readonly Dictionary<Image, ImageRequest> latest_ = [];

    public ImageRequest Begin(Image image)
    {
        Cancel(image);
        return latest_[image] = new ImageRequest(image);
    }

    /// <summary>Whatever the image waits for, it will not get it.</summary>
    public void Cancel(Image image)
    {
        if (latest_.Remove(image, out var earlier))
            earlier.RestoreImage();
    }

    /// <summary>Ends the wait. False when the image has gone, or was promised another icon since.</summary>
    public bool TryFinish(ImageRequest request)
    {
        if (latest_.GetValueOrDefault(request.Image) != request)
            return false;
        latest_.Remove(request.Image);
        return request.Image.Exists();
    }
}
