namespace AudioModule;

[Placeholder("audio")]
public sealed class AudioManager : SharedObjectWithDisposeFlagCheck
{
    public void PlaySound(SoundArgs args) => Log.Info("There is no sound {0}", args.id);

    public void StopAmbient()
    {
    }
}
