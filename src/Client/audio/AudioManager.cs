namespace AudioModule;

[Placeholder("audio")]
public sealed class AudioManager : SharedObjectWithDisposeFlagCheck;
