using ObrelEngine.Utils;

namespace RateApp;

[CachedType(CachedTypeMode.Normal)]
public interface IRateAppPlatform
{
    void RequestReview(Context context);
}

/// <summary>Asks the player to review the game in its store.</summary>
public sealed class RateAppManager : ContextInstance
{
    private IRateAppPlatform platform_ = null!;

    public void RequestReview()
    {
        Log.Info("Requesting app review");
        platform_.RequestReview(context);
    }

    protected override void OnInit() => platform_ = new AndroidRateAppPlatform();
}
