[Placeholder("content pack reports")]
public sealed class ContentLoaderObserver : SharedObjectWithDisposeFlagCheck;
