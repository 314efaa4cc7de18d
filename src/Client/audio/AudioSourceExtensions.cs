namespace AudioModule;

internal static class AudioSourceExtensions
{
    /// <summary>Stops the source, at once or after a fade-out, and resets its fade for the next use. Returns the fade's tween, or null.</summary>
    public static Tween? FadeOut(this AudioSource source, float seconds)
    {
        if (seconds > 0)
            return source.FadeTo(0, seconds).With(Ease.Linear).Unscaled().OnComplete(Stop);
        Stop();
        return null;

        void Stop()
        {
            source.Stop();
            source.Fade = 1;
        }
    }

    public static void DestroyObject(this AudioSource? source)
    {
        if (source.Exists())
            EngineObject.Destroy(source.SceneObject);
    }
}
